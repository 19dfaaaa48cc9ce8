#include <filesystem>

#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Inspection.h"
#include "journeys/harness/Sight.h"
#include "platform/runtime/Files.h"
#include "vorel/display/PressButton.h"

using namespace yolkmote;

namespace {

// clang-format off
/// Words in the paths of the buttons that have no sound of their own.
constexpr std::string_view WITHOUT_OWN_SOUND[] = {
    // Their screens choose one.
    ".yolkmoteButton", ".dropItemButton", ".eventButton", ".kitchenwareButton", ".gradeGroup.tab",
    ".captureBtn", "GachaLayout_Yolkmote.leftButton", "GachaLayout_Yolkmote.rightButton",
    "FriendLayout_Yolkmote.dialogSprite.tabGroup", "InventoryLayout.dialogSprite.tabGroup",
    // They play a voice.
    ".voiceButton", "UnlockVoiceDialog.dialogSprite.underGroup.playButton",
    // Advertisements are silent.
    "InterstitialDialogLayout."};

/// What the inspection can't judge before a screen has arranged its layout.
constexpr std::string_view LEFT_TO_THE_SCREENS[] = {
    "covered control", "partly covered",  // the parts of all states lie on each other
    // Before a language is chosen, both are shown.
    "Japanese: CautionLayout", "Japanese: CompanyLogoLayout", "Japanese: LanguageSelectDialog",
    "cut text: LicenseDialog",  // grows with its text
    "small control: _PageButton",  // gets a wider touch area
    "small control: _ARYolkmote"};  // as large as its creature
// clang-format on

bool hasAny(const std::string& line, const auto& words) {
  return std::ranges::any_of(words, [&](auto each) { return line.find(each) != line.npos; });
}

/// Whatever any state of the layout may show.
void reveal(quorral::DisplayObject& object) {
  object.setVisible(true);
  object.setAlpha(1);
  if (const auto* group = dynamic_cast<quorral::DisplayObjectContainer*>(&object)) {
    for (const auto& child : group->children()) reveal(*child);
  }
}

bool isMute(quorral::DisplayObject& object) {
  const auto* button = dynamic_cast<vorel::PressButton*>(&object);
  return button && button->buttonType() == "SILENT" &&
         !hasAny(sight::pathOf(object), WITHOUT_OWN_SOUND);
}

class Layouts : public Journeys {
 protected:
  Object build(const std::string& name) {
    const auto queue = std::make_shared<TaskQueue>();
    Object built;
    bool isLoaded = false;
    Engine::setupLayoutForTask(
        queue, name, always([&](const Engine::BuildResult& result) { built = result.sprite(); }));
    queue->startTask(always([&](double progress) { isLoaded = progress >= 1; }));
    until(name, [&] { return isLoaded; });
    built->setName(name);
    return built;
  }
};

/// The phones take turns.
std::vector<Device> forEachLanguage() {
  std::set<std::string> languages;
  for (const auto& folder : std::filesystem::directory_iterator("content/texts"))
    languages.insert(folder.path().filename());
  std::vector<Device> devices;
  for (const std::string& language : languages)
    devices.push_back({devices.size() % 2 == 0 ? "ios" : "android", language});
  return devices;
}
INSTANTIATE_TEST_SUITE_P(, Layouts, testing::ValuesIn(forEachLanguage()),
                         testing::PrintToStringParamName());

TEST_P(Layouts, EachIsFitToBeSeenAndItsButtonsSound) {
  startAtTitle();
  const auto files = runtime::folders().package.listAll("rsrc/json");
  ASSERT_FALSE(files.empty());
  for (const auto& scene : Engine::sceneStack()) scene->setVisible(false);
  for (const std::string& file : files) {
    const Object layout = build(std::filesystem::path(file).stem());
    Engine::getSceneContainer()->addChild(layout);
    reveal(*layout);
    frame();
    for (const auto& faults : {inspection::ofTexts(), inspection::ofControls()}) {
      for (const std::string& fault : faults) {
        if (!hasAny(fault, LEFT_TO_THE_SCREENS)) ADD_FAILURE() << fault;
      }
    }
    for (const auto& button : sight::all(isMute, layout.get()))
      ADD_FAILURE() << "no sound: " << sight::pathOf(*button);
    layout->removeFromParent(true);
  }
}

}  // namespace
