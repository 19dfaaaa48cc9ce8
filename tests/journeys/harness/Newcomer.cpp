/*
 * Plays like someone new to the game, who mostly follows the guide or an aim and at times just
 * taps about. Each act() is one turn: it goes to RestlessFinger, to the guide while his panel is
 * there, or to pursue(). An aim lasts over many turns, kept in aim_ and tapsLeft_, until its last
 * button is tapped or its turns run out. Chance comes from the seed.
 */
#include "journeys/harness/Newcomer.h"

#include "engine/Engine.h"
#include "journeys/harness/Obliging.h"
#include "journeys/harness/OnPhone.h"
#include "journeys/harness/Sight.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "scene/opening/OpeningScene.h"

using runtime::toText;
using yolkmote::Engine;

struct Newcomer::Aim {
  int32_t weight;  ///< how much more likely than others
  const char* wish;
  /// What leads there, the last step first.
  std::vector<const char*> way;
  void (Newcomer::*deed)() = &Newcomer::enjoy;
};

// Each way is searched from the front, so the button nearest to the goal wins when several are in
// reach. The weights add up to 35, so serving a dish is drawn 8 times in 35.
const std::vector<Newcomer::Aim> Newcomer::AIMS = {
    {4, "cook", {"btn_cooking", "recipe.button", "recipeNote.button", "kitchenwareGroup.button"}},
    {4,
     "cook and watch",
     {"btn_cooking", "recipe.button", "recipeNote.button", "kitchenwareGroup.button"},
     &Newcomer::wait},
    {8, "serve a dish", {"kitchenwareButton", "completedButton"}},
    {1, "look into the kitchen", {"kitchenwareGroup.button"}, &Newcomer::lookAround},
    {1, "take the presents", {"bulkButton", "InfoListDialog.btn_tab1", "infoButton"}},
    {1, "use something", {"useButton", "list.button", "usefulButton"}},
    {1, "buy something", {"buyButton", "itemContainer", "shopButton"}},
    {1, "turn the capsule machine", {"playButton0.button", "gachaButton"}, &Newcomer::lookAround},
    {1, "stroke the creature", {"yolkmoteButton"}, &Newcomer::lookAround},
    {1, "see the shop", {"shopButton"}, &Newcomer::lookAround},
    {1, "see the book", {"collectionButton"}, &Newcomer::lookAround},
    {1, "see his friends", {"friendButton"}, &Newcomer::lookAround},
    {1, "see the missions", {"challengeButton"}, &Newcomer::lookAround},
    {1, "see his page", {"profileButton"}, &Newcomer::lookAround},
    {1, "see the event", {"eventButton"}, &Newcomer::lookAround},
    {1, "see the menu", {"menuButton"}, &Newcomer::lookAround},
    {1, "take a photo", {"cameraButton"}, &Newcomer::lookAround},
    {1, "turn the room", {"ArrowButton"}},
    {1, "wait", {}, &Newcomer::wait},
    {1, "go back", {}, &Newcomer::goBack},
    {1, "do something else", {}, &Newcomer::stayAway},
    {1, "quit", {}, &Newcomer::startAnew},
};

Newcomer::Newcomer(Playthrough& story, uint32_t seed)
    : RestlessFinger(story, seed, 150, seed % 3 == 0 ? 12 : 60) {}

void Newcomer::act() {
  story_.run(chance_.between(0.1, 0.8));  // he looks first
  const bool signsUp = story_.opened<yolkmote::OpeningScene>() && !Engine::getGuideTalkPanel();
  if (curiosity_ > 0 || chance_.oneIn(12) || onPhone::isCovered() || signsUp ||
      tolvane::TextEditor::focused()) {
    // Covers, sign-up and chance lead here with no curiosity left, so the count must stop at 0.
    curiosity_ = std::max(curiosity_ - 1, 0);
    return RestlessFinger::act();
  }
  if (!Engine::getGuideTalkPanel()) return pursue();
  if (chance_.oneIn(20)) return goBack();
  note("oblige the guide");
  obliging::tapOnce(story_);
}

void Newcomer::pursue() {
  // The turn that chooses also taps, and 12 more follow before the count is found at 0: 13 turns
  // for one aim.
  if (!aim_ || tapsLeft_-- == 0) choose();
  // The search itself taps: it stops at the first name that could be tapped.
  const auto tapped =
      std::ranges::find_if(aim_->way, [this](const char* name) { return tapAny(name); });
  // This must come before the test for the end: an aim without a way has begin equal to end, and
  // its deed is done at once. The aim is cleared first, so the next turn chooses a new one.
  if (tapped == aim_->way.begin()) return (this->*std::exchange(aim_, nullptr)->deed)();
  if (tapped != aim_->way.end()) return;
  if (obliging::isFreeAtHome() && tapAny("ArrowButton")) {
    // It may be on home's other page, or not yet his at all.
    tapsLeft_ = std::min(tapsLeft_, 3);
    return;
  }
  note("go on");
  obliging::tapOnce(story_);
}

void Newcomer::choose() {
  constexpr int32_t TAPS_FOR_AN_AIM = 12;
  // The pointer stays good because AIMS is constant and never grows.
  aim_ = &chance_.anyOf(AIMS);
  tapsLeft_ = TAPS_FOR_AN_AIM;
  note("aim " + toText(++aims_) + ": " + aim_->wish);
}

// Answers false without a note or a tap when nothing of that name is in reach, so pursue() can try
// the next name.
bool Newcomer::tapAny(const std::string& name) {
  auto found = sight::all(sight::named(name));
  std::erase_if(found, [](const auto& object) { return !sight::isInReach(*object); });
  if (found.empty()) return false;
  note("tap " + name);
  story_.tap(chance_.anyOf(found));
  return true;
}

// ---- deeds -----------------------------------------------------------------------------------

void Newcomer::lookAround() {
  // That many of the next turns go to RestlessFinger before an aim or the guide counts again.
  curiosity_ = chance_.anyOf({2, 4, 8});
}

void Newcomer::wait() {
  for (int32_t seconds = chance_.anyOf({5, 30, 90, 300}); seconds > 0; --seconds)
    story_.passTime(1);
}

void Newcomer::goBack() {
  note("back");
  story_.pressBack();
}

void Newcomer::startAnew() {
  const double seconds =
      chance_.anyOf({0.0, 20.0, minutes(10), hours(3), hours(20), days(2), days(20)});
  note("quit for " + toText(seconds) + " s");
  chance_.oneIn(3) ? story_.kill() : story_.quit();
  // The time passes between the end of the game and its restart, so the game finds it gone by when
  // it comes back.
  story_.passTime(seconds);
  troubles_.restart();
}
