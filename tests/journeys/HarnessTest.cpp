#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Inspection.h"
#include "platform/quorral/display/Quad.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"
#include "vorel/display/ContainerButton.h"

using namespace yolkmote;

namespace {

class SceneOfParts : public BaseScene {
 protected:
  SceneOfParts() : BaseScene(TYPE_COVER_ALL) {}

  template <class T>
  Ptr<T> put(Ptr<T> object, const std::string& name, const quorral::Rectangle& box) {
    object->setName(name);
    object->setX(box.x);
    object->setY(box.y);
    return addChild(object);
  }
  void block(const std::string& name, const quorral::Rectangle& box) {
    put(std::make_shared<quorral::Quad>(box.width, box.height, 0xFFF6E3), name, box);
  }
  Ptr<vorel::ColorTextField> text(const std::string& name, const std::string& text,
                                  const quorral::Rectangle& box) {
    return put(std::make_shared<vorel::ColorTextField>(box.width, box.height, text), name, box);
  }
  Ptr<vorel::ContainerButton> button(const std::string& name, const quorral::Rectangle& box) {
    const auto face = quorral::Texture::target(box.width, box.height, 1);
    return put(std::make_shared<vorel::ContainerButton>(face), name, box);
  }
};

/// One of each fault, and beside them what is sound.
class FaultyScene : public SceneOfParts {
 public:
  FaultyScene() {
    button("behindTheGround", {20, 200, 10, 10});
    block("ground", {0, 0, 640, 1136});
    text("sound", "Fried, boiled... or 100% raw? Two lines of it.", {20, 140, 400, 80});
    text("key", "%no.such.key", {20, 220, 400, 40});
    text("unfilled", "You have %1", {20, 260, 400, 40});
    text("japanese", "たべる", {20, 300, 400, 40});
    text("cut", "Far more words than find room in one line", {20, 340, 200, 40});
    text("shrunk", "Far more words than find room in one line", {20, 380, 160, 30})
        ->setAutoScale(true);
    text("lastWord", "Is this little dish ready?", {400, 220, 220, 80})
        ->format()
        ->setHorizontalAlign("center");
    text("lastWords", "Is this little dish all\u00A0ready?", {400, 300, 220, 80})
        ->format()
        ->setHorizontalAlign("center");
    button("fine", {20, 440, 80, 80});
    button("small", {140, 440, 200, 40});
    button("smallButOff", {400, 440, 40, 40})->setEnabled(false);
    button("covered", {20, 560, 200, 100});
    block("lid", {100, 590, 40, 40});
    button("edge", {300, 560, 200, 100});
    block("sticker", {260, 540, 80, 40});
    block("label", {400, 570, 80, 30});
    button("low", {200, 920, 200, 100});
    button("corner", {100, 880, 100, 100});
  }

 protected:
  void addedToContainer() override { showResidentMenuUI(ResidentMenuUI_Yolkmote::VISIBLE_ON_ALL); }
};

using Harness = Journey;

TEST_F(Harness, TheInspectionRefusesFaultByFault) {
  device.language = "en";
  startAtHome();
  Engine::switchScene(std::make_shared<FaultyScene>());
  arriveAt<FaultyScene>();
  // Over the corner of the menu's back button.
  const auto back = see("backButton");
  back->setY(back->y() + 884 - back->getBounds(Engine::getSceneContainer().get()).y);
  std::vector<std::string> found;
  for (const auto& faults : {inspection::ofTexts(), inspection::ofControls()}) {
    for (const std::string& fault : faults) {
      if (fault.find(": FaultyScene") != fault.npos)
        found.push_back(fault.substr(0, fault.find(" (")));
    }
  }
  const std::vector<std::string> expected = {"text key: FaultyScene.key",
                                             "text key: FaultyScene.unfilled",
                                             "Japanese: FaultyScene.japanese",
                                             "cut text: FaultyScene.cut",
                                             "tiny text: FaultyScene.shrunk",
                                             "bad line break: FaultyScene.lastWord",
                                             "small control: FaultyScene.small",
                                             "covered control: FaultyScene.covered",
                                             "partly covered: FaultyScene.edge",
                                             "partly covered: FaultyScene.low",
                                             "in the banners' strip: FaultyScene.low",
                                             "under the menu: FaultyScene.corner"};
  EXPECT_EQ(found, expected);
}

/// Six letters find room in a line.
class JapaneseLines : public SceneOfParts {
 public:
  JapaneseLines() {
    const std::pair<const char*, const char*> texts[] = {
        {"katakana", "ベーコンマフラー"},  {"hiragana", "もうおわりました。"},
        {"letter", "たべようよねえ。"},    {"afterMark", "たまごやきを、たべよう。"},
        {"newWord", "きょうのこのレシピ"}, {"afterParticle", "きみのともとあそぶ"},
        {"ownBreak", "たまご\nと"}};
    for (const auto& [name, words] : texts) text(name, words, {20, 200, 160, 100});
  }
};

TEST_F(Harness, AJapaneseLineEndsBetweenWords) {
  startAtHome();
  Engine::switchScene(std::make_shared<JapaneseLines>());
  arriveAt<JapaneseLines>();
  std::string found;
  for (const std::string& fault : inspection::ofTexts()) {
    const size_t name = fault.find("JapaneseLines.");
    if (name != fault.npos) found += fault.substr(name + 14) + "\n";
  }
  EXPECT_EQ(found,
            "katakana (\"ベーコンマフ/ラー\")\n"
            "hiragana (\"もうおわりま/した。\")\n"
            "letter (\"たべようよね/え。\")\n");
}

TEST_F(Harness, TheShortestWayHome) {
  startAtHome();
}

TEST_F(Harness, OnlyAnnouncedWarningsPass) {
  startAtTitle();
  announce("foreseen");
  Logger::warn("foreseen");
  frame();
  Engine::traceLog("a surprise");
  EXPECT_THROW(frame(), std::runtime_error);
}

}  // namespace
