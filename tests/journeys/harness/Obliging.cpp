#include "journeys/harness/Obliging.h"

#include "data/compati/GuideTalkDefs.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/harness/Sight.h"
#include "net/HttpConnector.h"
#include "scene/home/HomeScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;

namespace obliging {

namespace {

constexpr int32_t TAPS_AT_MOST = 300;
/// From the middle of the guide's arrow to a place that a finger would take it to mean.
constexpr double BEYOND_THE_TIP = 80;
/// Where no screen has a control, and a guide who talks takes the tap.
constexpr quorral::Point EDGE = {6, 500};

/// The first that is in reach is taken, so he declines what costs something.
constexpr const char* WAYS_ON[] = {"btn_yes",     "btn_cancel", "btnClose",     "closeBtn",
                                   "closeButton", "close",      "okButton",     "btn0",
                                   "btn_back",    "homeBtn",    "goBackButton", "backButton"};

Playthrough::Object inReach(const std::string& name) {
  const auto found = sight::all(sight::named(name));
  const auto first =
      std::ranges::find_if(found, [](const auto& object) { return sight::isInReach(*object); });
  return first == found.end() ? nullptr : *first;
}

/// It is there, and nothing lies over it.
bool takesTheEdge(const Playthrough::Object& scene) {
  const auto hit = sight::objectAt({EDGE.x + Engine::sceneX(), EDGE.y + Engine::sceneY()});
  return scene && sight::isWithin(hit.get(), *scene);
}

bool isHeard() {
  return Playthrough::canTouch() || MessageDialog::isShow();
}

std::string nameOfArrow() {
  const auto guide = Engine::getGuideTalkPanel();
  return StringUtil::format("%1-%2", guide->getGuideTalkDef()->id, guide->getCurrentIndex());
}

void followArrow(Playthrough& story) {
  const quorral::Point place =
      sight::find(sight::named("spGuideArrow"))->localToGlobal({0, -BEYOND_THE_TIP});
  story.tapAt(place.x - Engine::sceneX(), place.y - Engine::sceneY());
}

}  // namespace

void signUp(Playthrough& story) {
  const bool isJapanese = story.device.language == "ja";
  story.launch();
  story.tap(story.row("lang." + story.device.language), "button");
  story.tap("btn0");
  story.logIn();
  if (!isJapanese) story.tap("btnClose");  // the download of his language
  story.tap("btn_yes");
  story.tap("woman.btn");
  story.tap("btnName");
  story.type("nameInput", isJapanese ? "たまこ" : "Yolanda");
  story.tap("NameInputDialog.btn_back");
  story.tap("btnArea");
  story.tap(story.row("list", 2), "button");
  story.tap("btn_ok");
  story.tap("%dialog.button.yes");
}

void listen(Playthrough& story) {
  story.until("the guide waits or has gone", [&] {
    const auto guide = Playthrough::opened<GuideTalkPanel>();
    const bool talks = guide && !guide->isInterrupted();
    if (talks && Playthrough::canTouch()) story.tapAt(EDGE.x, EDGE.y);
    return !talks;
  });
}

void tapOnce(Playthrough& story) {
  if (takesTheEdge(Engine::getGuideTalkPanel())) return story.tapAt(EDGE.x, EDGE.y);
  // A message may lie over what the arrow means.
  if (isPointedAt() && !MessageDialog::isShow()) return followArrow(story);
  for (const char* name : WAYS_ON) {
    if (const auto button = inReach(name)) return story.tap(button);
  }
  // The creature, the wheel and whatever asks for a tap anywhere.
  story.tapAt(320, 760);
}

void until(Playthrough& story, const std::string& what, const std::function<bool()>& done,
           const std::function<void(const std::string&)>& seeingArrow) {
  std::string lastArrow;
  for (int32_t taps = 0; taps < TAPS_AT_MOST; ++taps) {
    story.until(what, [&] { return done() || isHeard(); });
    if (done()) return;
    // He takes a moment to look, in which a screen that has just come may go on by itself.
    story.run(isPointedAt() ? 0.4 : 0.1);
    if (done()) return;
    if (isFreeAtHome() || !isHeard()) continue;
    if (seeingArrow && isPointedAt() && std::exchange(lastArrow, nameOfArrow()) != nameOfArrow())
      seeingArrow(lastArrow);
    tapOnce(story);
  }
  story.fail("nothing leads to " + what);
}

bool canReach(const std::string& name) {
  return Playthrough::canTouch() && inReach(name) != nullptr;
}

bool isPointedAt() {
  const auto guide = Engine::getGuideTalkPanel();
  return guide && guide->isInterrupted() && Playthrough::shows("guideArrow");
}

bool isFreeAtHome() {
  const auto home = Playthrough::opened<HomeScene>();
  return takesTheEdge(home) && Engine::isTopScene(home.get()) && Playthrough::canTouch() &&
         player().isCompletedTutorial() && !Engine::getGuideTalkPanel() &&
         !HttpConnector::main().isResponseWaiting() && !MessageDialog::isShow() &&
         !Playthrough::shows("messageGroup");
}

}  // namespace obliging
