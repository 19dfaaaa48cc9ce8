/*
 * Plays the game at random and fails when it locks up, stops hearing taps, leads nowhere or
 * disagrees with the server's record. Each step acts or lets something go wrong, and then usually
 * waits for free touches before it checks hearing, progress and the record, in that order. The
 * choices draw from chance_, which troubles and neighbours share, so an additional draw anywhere
 * changes all that follows for a given seed. A failure in a step is thrown on with the seed and
 * the latest deeds.
 */
#include "journeys/harness/RestlessFinger.h"

#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/harness/OnPhone.h"
#include "journeys/harness/Records.h"
#include "journeys/harness/Sight.h"
#include "net/HttpConnector.h"
#include "platform/phone/Screen.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "scene/home/HomeScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;
using quorral::Rectangle;
using runtime::toText;

namespace {

/// An answer may be 30 seconds late, and 18 after a lost one the game asks the player.
constexpr uint32_t LOCKED_MILLIS_AT_MOST = 60'000;
constexpr size_t STEPS_TOLD = 15;

bool isButton(DisplayObject& object) {
  return object.hasEventListener(Event::TRIGGERED);
}

/// The topmost one with a button that can be pressed; null for none.
Playthrough::Object topPopUp() {
  const auto popUps = tolvane::PopUpManager::popUps();
  const auto hasButton = [](const auto& popUp) {
    return popUp && std::ranges::any_of(sight::all(isButton, popUp.get()), [](const auto& button) {
             return sight::isControl(*button) && sight::isEnabled(*button);
           });
  };
  // Searches from the end of the list, where the topmost pop-up is. One without a usable button is
  // passed over, so a mere notice doesn't hide the dialog below it.
  const auto found = std::find_if(popUps.rbegin(), popUps.rend(), hasButton);
  return found == popUps.rend() ? nullptr : *found;
}

/// What lies on top can be touched, also above a curtain.
bool areTouchesFree() {
  // The order goes from top to bottom: a view of the phone covers the game, and a pop-up lies
  // above the scenes. For a pop-up the lock alone counts, while a scene also needs the transition
  // to be over and its own work done.
  if (onPhone::isCovered()) return true;
  if (topPopUp()) return !Engine::isTouchInputLocked();
  const auto front = Engine::frontScene();
  return Playthrough::canTouch() && front && !front->isBusy();
}

/// With no message or page above it.
bool isAtHome() {
  const auto middle = sight::objectAt(sight::middleOf(quorral::Display::current().stage()));
  return std::dynamic_pointer_cast<HomeScene>(Engine::frontScene()) && !MessageDialog::isShow() &&
         sight::isWithin(middle.get(), *Engine::getSceneContainer());
}

/// Enabled controls, and areas that listen for touches; most of those are transparent.
void collectListeners(const quorral::DisplayObjectContainer& holder,
                      std::vector<DisplayObject*>& found) {
  for (const auto& child : holder.children()) {
    // A hidden or untouchable child is left out with all that it holds.
    if (!child->visible() || !child->touchable()) continue;
    // A disabled control isn't collected, but the search still goes on inside it. Anything that is
    // no control has to listen for touches itself.
    if (sight::isControl(*child) ? sight::isEnabled(*child)
                                 : child->hasEventListener(quorral::TouchEvent::TOUCH)) {
      found.push_back(child.get());
    }
    if (const auto* inner = dynamic_cast<quorral::DisplayObjectContainer*>(child.get()))
      collectListeners(*inner, found);
  }
}

/// What is open, and how far the guide has come.
std::string situation() {
  // The text is just compared with the one of an earlier step, so any change in it counts as
  // progress: another view, another scene, or the guide's next talk within the same scene.
  std::string text = onPhone::isCovered() ? onPhone::views() : "";
  for (const auto& scene : Engine::sceneStack()) text += " " + sight::classNameOf(typeid(*scene));
  if (const auto guide = Engine::getGuideTalkPanel()) text += toText(guide->getCurrentIndex());
  return text;
}

}  // namespace

RestlessFinger::RestlessFinger(Playthrough& story, uint32_t seed, int32_t patience, int32_t luck)
    : story_(story),
      chance_(seed),
      troubles_(
          story, chance_, [this](const std::string& trouble) { note(trouble); }, [this] { act(); }),
      neighbours_(story),
      seed_(seed),
      patience_(patience),
      luck_(luck) {
  // The game's own random numbers get the same seed as the finger's, since a run could not be
  // repeated if the game drew others.
  runtime::seedRandom(seed);
  story.order({{"bannerads", "Imobile:20,Nend:40,Five:60,IronSource:80,Tallowfin:100"},
               {"interstitialads", "Imobile:5,Nend:10,IronSource:15,Tallowfin:20"}});
}

// One step of play, with checks after about two of three. Exceptions from any part of it come out
// as one runtime_error whose text holds the whole report.
void RestlessFinger::step() {
  ++steps_;
  try {
    if (chance_.oneIn(20)) meetNeighbour();
    troubles_.pass();
    // What is open has to outlast whatever comes. It isn't held meanwhile: the program may end.
    const int32_t luck = topPopUp() ? 2 : luck_;
    // With a pop-up open the chance of trouble is one in two, whatever luck_ says.
    chance_.oneIn(luck) ? suffer() : act();
    // An act such as the back key can end the program, and the checks below need a running one.
    if (quorral::Display::current().hasQuit()) story_.launch();
    // One step in three ends here after at most 0.4 seconds, so the next act can hit the game in
    // the middle of a transition or a request.
    if (chance_.oneIn(3)) return story_.run(chance_.between(0, 0.4));
    awaitFreeTouches();
    expectHearing();
    expectProgress();
    compareRecords();
  } catch (const std::exception& failure) {
    story_.freeDisk();  // whoever reads the report may write it to a file
    std::string report = std::string(failure.what()) + "\nseed " + toText(seed_) + ":";
    for (const std::string& step : lastSteps_) report += "\n  " + step;
    throw std::runtime_error(report);
  }
}

// Ends the troubles before the program is stopped and launched again. The empty situation_ makes
// the next check count the patience anew, while touches_ stays, so the new start still prefers
// what was rarely touched.
void RestlessFinger::startOver() {
  troubles_.end();
  if (story_.isRunning()) story_.kill();
  story_.launch();
  situation_.clear();
  isBackFromBrowser_ = false;
}

// ---- acting ----------------------------------------------------------------------------------

void RestlessFinger::act() {
  // With a text field in focus two of three acts are typing; the third falls through to the
  // others, so fields are also left half filled.
  if (tolvane::TextEditor::focused() && !chance_.oneIn(3)) return type();
  // The bounds below add up: 70 in 100 tap a target, 4 do two things, 8 tap anywhere, 2 hold, 8
  // sweep, 3 tap twice, 1 waits and the last 4 go back.
  const double roll = chance_.between(0, 100);
  if (roll < 70) return tap(leastTouched(), 0.05);
  if (roll < 74) return doTwoThings();
  if (roll < 82) return tap(anywhere(), 0.05);
  if (roll < 84) return tap(leastTouched(), chance_.between(0.5, 2));
  if (roll < 92) return sweep(chance_.oneIn(2) ? anywhere() : leastTouched());
  if (roll < 95) {
    // The target is kept for both taps. A second call of leastTouched would pick another one, or
    // another spot on the same one.
    const Target target = leastTouched();
    tap(target, 0.05);
    return tap(target, 0.05);
  }
  if (roll < 96) {
    note("wait");
    return story_.run(chance_.between(1, 8));
  }
  note("back");
  story_.pressBack();
}

void RestlessFinger::meetNeighbour() {
  const std::string deed = neighbours_.act(chance_);
  if (!deed.empty()) note(deed);
}

void RestlessFinger::suffer() {
  // Of 100 troubles 20 are absences and 8 new starts; the other 72 are left to troubles_.
  const double roll = chance_.between(0, 100);
  if (roll < 20) return stayAway();
  if (roll < 28) return startAnew();
  troubles_.come();
}

/// Meanwhile a beginner gains a rank, so that he meets the talks of all features.
void RestlessFinger::startAnew() {
  constexpr int32_t RANK_OF_THE_LAST_FEATURE = 6;
  note("start anew");
  // Has to be read before the program ends, as it asks the running game for its player.
  const bool playsFreely = UserDataWrapper::isInitialized() && player().isCompletedTutorial();
  chance_.oneIn(2) ? story_.quit() : story_.kill();
  const int32_t rank = story_.serverRecord()->rank;
  // Raises the rank by one for each new start, 3 to 4 for example, and stops at 6. A player still
  // in the tutorial keeps his rank.
  if (playsFreely && rank < RANK_OF_THE_LAST_FEATURE) story_.order({{"rank", rank + 1}});
  troubles_.restart();
}

void RestlessFinger::note(const std::string& deed) {
  lastSteps_.push_back("step " + toText(steps_) + ": " + deed);
  // Keeps the last 15 deeds for the report; the debug output below gets each of them.
  if (lastSteps_.size() > STEPS_TOLD) lastSteps_.pop_front();
  runtime::device::debugPrint(lastSteps_.back());
}

// Lists what could be touched now, each with a spot to touch. The spots are drawn at random, so
// two calls differ even if the screen doesn't.
std::vector<RestlessFinger::Target> RestlessFinger::targets() {
  std::vector<Target> found;
  auto views = onPhone::device().screen().views();
  // When the phone covers the game just the topmost view counts, and the game's own objects are
  // left out further down.
  if (onPhone::isCovered()) views = {views.back()};
  for (const auto& view : views) {
    for (const auto& button : sight::all(isButton, view.get()))
      found.push_back({sight::pathOf(*button), sight::middleOf(*button)});
  }
  if (onPhone::isCovered()) return found;
  std::vector<DisplayObject*> listeners;
  collectListeners(quorral::Display::current().stage(), listeners);
  for (const DisplayObject* object : listeners) {
    const Rectangle area = sight::areaOf(*object);
    if (area.isEmpty()) continue;
    // A spot in the middle 60 percent of the visible part, clear of the edges: an area from x 100
    // with width 50 gives 110 to 140.
    const quorral::Point place = {area.x + area.width * chance_.between(0.2, 0.8),
                                  area.y + area.height * chance_.between(0.2, 0.8)};
    // What lies at the spot must belong to the object, or the touch would go to something above
    // it. A partly covered object can be missed this time and found with another spot in a later
    // step.
    if (sight::isWithin(sight::objectAt(place).get(), *object))
      found.push_back({sight::pathOf(*object), place});
  }
  return found;
}

RestlessFinger::Target RestlessFinger::anywhere() {
  const quorral::Stage& stage = quorral::Display::current().stage();
  return {"anywhere",
          {chance_.between(0, stage.stageWidth()), chance_.between(0, stage.stageHeight())}};
}

// Prefers what was rarely touched, without shutting out the rest. With nothing to touch it falls
// back on any place of the stage.
RestlessFinger::Target RestlessFinger::leastTouched() {
  const std::vector<Target> all = targets();
  if (all.empty()) return anywhere();
  std::vector<double> weights;
  // The weight is 1 for an untouched target, 0.5 after one touch and 0.25 after three. Counts go
  // by path, so they outlast an object that is built anew with its screen.
  for (const Target& target : all) weights.push_back(1 / (1.0 + touches_[target.path]));
  return all[chance_.anyIndex(weights)];
}

void RestlessFinger::press(const std::string& deed, const Target& target) {
  ++touches_[target.path];
  note(deed + " " + target.path);
  // pressAt adds the scene's origin to what it gets, so it is subtracted here: a place at 120.4
  // with an origin of 20 is passed as 100 and lands at 120.
  story_.pressAt(std::round(target.place.x) - Engine::sceneX(),
                 std::round(target.place.y) - Engine::sceneY());
}

void RestlessFinger::tap(const Target& target, double seconds) {
  press(seconds < 0.5 ? "tap" : "hold", target);
  story_.run(seconds);
  story_.release();
  story_.frame();
}

/// A tap, and within the same frames a second finger or the back key.
void RestlessFinger::doTwoThings() {
  // Both are chosen before the first touch changes anything, and they may be the same target.
  const Target first = leastTouched(), second = leastTouched();
  const bool goesBack = chance_.oneIn(2);
  const double pixels = quorral::Display::current().pixelsPerPoint();
  // One event carries both a place and a key, and its type decides which of them matters. The
  // first finger goes through story_, so this one needs a pointer number of its own.
  const auto send = [&](runtime::InputEvent::Type type) {
    story_.window().push({.type = type,
                          .pointer = 1,
                          .x = second.place.x * pixels,
                          .y = second.place.y * pixels,
                          .key = runtime::keys::BACK});
  };
  press(goesBack ? "back, and tap" : "touch " + second.path + ", and tap", first);
  if (!goesBack) send(runtime::InputEvent::POINTER_DOWN);
  story_.frame();
  story_.release();
  // Sent in the same frame as the release, so the game has to deal with the tap and the second
  // input together.
  send(goesBack ? runtime::InputEvent::KEY_DOWN : runtime::InputEvent::POINTER_UP);
  story_.frame();
}

void RestlessFinger::sweep(const Target& target) {
  press("sweep from", target);
  story_.frame();
  // The way is divided among the frames, so fewer frames mean a faster finger: 400 points are 200
  // per frame in 2 frames, but 40 in 10.
  const int32_t frames = chance_.anyOf({2, 4, 10});
  const double way = chance_.between(-500, 500) / frames, drift = chance_.between(-40, 40) / frames;
  const bool isSideways = chance_.oneIn(2);
  for (int32_t i = 0; i < frames; ++i)
    isSideways ? story_.move(way, drift) : story_.move(drift, way);
  story_.release();
  story_.frame();
}

void RestlessFinger::type() {
  const char* text = chance_.anyOf(
      {"Ada", "たまご", "HELLO", "SUNNYSIDE", "a1b2c3d4e", " ", "<%1 #>", "🥚", "12345678"});
  note(std::string("type ") + text);
  const auto key = [this](uint32_t code) {
    story_.window().push({.type = runtime::InputEvent::KEY_DOWN, .key = code});
  };
  // Erases nothing, one character or up to 30, which is more than the texts above are long; 30
  // stands twice to make it likelier.
  for (int32_t erased = chance_.anyOf({0, 1, 30, 30}); erased > 0; --erased)
    key(runtime::keys::BACKSPACE);
  story_.window().push({.type = runtime::InputEvent::TEXT, .text = text});
  story_.frame();
}

void RestlessFinger::stayAway() {
  const double seconds =
      chance_.anyOf({0.0, 3.0, 40.0, minutes(4), minutes(30), hours(5), days(1), days(9)});
  // Zero seconds is among the choices: the focus is then lost and regained with no time between.
  note("stay away for " + toText(seconds) + " s");
  story_.loseFocus();
  story_.passTime(seconds);
  story_.regainFocus();
}

// ---- watching --------------------------------------------------------------------------------

void RestlessFinger::awaitFreeTouches() {
  for (uint32_t began = story_.clock.timer(); !areTouchesFree(); story_.frame()) {
    if (story_.clock.timer() - began <= LOCKED_MILLIS_AT_MOST) continue;
    // With prompt answers there is no excuse left for a lock of over 60 seconds. With slow ones
    // the delays are first set to zero and the time starts again, so it fails only if the lock
    // lasts another 60.
    if (story_.http.delay + story_.http.unrest == 0) story_.fail("touches stay locked");
    // It may be a screen that downloads much, with slow answers.
    story_.http.delay = story_.http.unrest = 0;
    began = story_.clock.timer();
  }
}

/// What lies on top has a button that hears a tap: a message at any time, and every pop-up.
void RestlessFinger::expectHearing() {
  if (onPhone::isCovered() || !chance_.oneIn(3)) return;
  const auto popUp = topPopUp();
  // Ends as soon as another pop-up or none is on top, because then there is nothing deaf left to
  // prove. Otherwise it tries a button per round, for a message may ignore taps while it opens.
  for (const uint32_t began = story_.clock.timer(); popUp && popUp == topPopUp();) {
    auto buttons = sight::all(isButton, popUp.get());
    std::erase_if(buttons, [](const auto& button) { return !sight::isInReach(*button); });
    // The tap is a real one, so this check also answers the message and moves the game on.
    if (onPhone::isCovered() || (!buttons.empty() && isHeardBy(chance_.anyOf(buttons)))) return;
    if (story_.clock.timer() - began > LOCKED_MILLIS_AT_MOST)
      story_.fail("what lies on top is deaf");
    story_.frame();
  }
}

// Listens along with the game's own listener and tells whether the tap arrived. The flag is
// shared, so the listener can still write to it if the tap throws and leaves it on the button.
bool RestlessFinger::isHeardBy(const Playthrough::Object& button) {
  note("answer " + sight::pathOf(*button));
  const auto isHeard = std::make_shared<bool>(false);
  const auto listener = button->addEventListener(Event::TRIGGERED, [isHeard] { *isHeard = true; });
  story_.tap(button);
  button->removeEventListener(Event::TRIGGERED, listener);
  return *isHeard;
}

void RestlessFinger::expectProgress() {
  // A refusal counts as a failure unless the troubles caused it themselves.
  if (!troubles_.areRefusalsForeign && Playthrough::says("message.error.response_mismatch"))
    story_.fail("a refusal leads to the title");
  if (const std::string now = situation(); now != situation_) {
    situation_ = now;
    situationSince_ = steps_;
  }
  // Patience is counted in steps and not in time: with a patience of 200 and a situation since
  // step 50, step 251 is the first that can fail.
  if (steps_ - situationSince_ > patience_) story_.fail("nothing leads on");
}

void RestlessFinger::compareRecords() {
  // Being away makes the comparison due, so each return home checks the record until it agrees
  // once. Elsewhere the game may be ahead of the server.
  if (!isAtHome()) {
    isRecordDue_ = true;
    return;
  }
  if (story_.http.foreignPage.empty()) troubles_.areRefusalsForeign = false;
  // The server hears of touches with the next request.
  if (!isRecordDue_ || HttpConnector::main().isResponseWaiting() ||
      DataStorage::getLocalData()->existsPendingNum()) {
    return;
  }
  const auto record = story_.serverRecord();
  // The account may have moved, which the game hears of with the next request.
  if (record->uid != player().getUid()) return;
  std::string lines;
  for (const auto& line : recordDifferences(*UserDataWrapper::data(), *record))
    lines += "\n  " + line;
  // A difference leaves the comparison due, so the next check at home looks again.
  isRecordDue_ = !lines.empty();
  if (lines.empty()) {
    isBackFromBrowser_ = false;
    return;
  }
  // The first difference just sets the flag and is met with a change of focus below. If the
  // records still differ at the next comparison, it fails; agreement clears the flag.
  if (std::exchange(isBackFromBrowser_, true))
    story_.fail("the record at home isn't the server's:" + lines);
  // The present for a page in the browser waits until he is back.
  note("come back from the browser");
  story_.loseFocus();
  story_.regainFocus();
}
