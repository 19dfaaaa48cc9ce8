// The player's eyes and fingers.
#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "journeys/harness/PlaythroughState.h"
#include "journeys/harness/Sight.h"
#include "platform/runtime/SoundMixer.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/TextInput.h"
#include "support/Input.h"

using quorral::DisplayObject;
using runtime::InputEvent;
using runtime::Ptr;
using yolkmote::Engine;
using Object = Playthrough::Object;

namespace {

/// The text of a key, or the words themselves.
std::string wordsOf(const std::string& words) {
  // Tries the key as it stands, then without its leading percent sign, since the bool from
  // starts_with serves as the start of substr: "%ok" asks for "%ok" and then for "ok". Without a
  // percent sign both rounds ask for the same key.
  for (const std::string& key : {words, words.substr(words.starts_with('%'))}) {
    const std::string text = yolkmote::GameSetting::getUIText(key);
    // A question mark before the key is taken as the answer for an unknown key. If both rounds get
    // one, the words are returned unchanged, percent sign included.
    if (text != "?" + key) return text;
  }
  return words;
}

sight::Fits meantBy(const std::string& name) {
  return name.starts_with('%') ? sight::saying(wordsOf(name)) : sight::named(name);
}

/// A label that is just the text comes before a message that only contains it.
std::vector<Object> bestLast(std::vector<Object> objects, const std::string& words) {
  // Exact labels move to the end and both groups keep their order, so callers take the best match
  // from the back. With "OK" wanted, {"OK", "OK, go on"} becomes {"OK, go on", "OK"}.
  std::ranges::stable_partition(
      objects, [&](const Object& object) { return sight::textOf(*object) != words; });
  return objects;
}

Object findWords(const std::string& words, DisplayObject* within = nullptr) {
  const std::string text = wordsOf(words);
  auto fields = bestLast(sight::all(sight::saying(text), within), text);
  // Whatever has no visible area goes before the last one is taken, or a hidden exact label would
  // win over a visible message that contains the text.
  std::erase_if(fields, [](const Object& field) { return sight::areaOf(*field).isEmpty(); });
  return fields.empty() ? nullptr : fields.back();
}

Object findNamed(const std::string& name, DisplayObject* within = nullptr) {
  return name.starts_with('%') ? findWords(name, within) : sight::find(sight::named(name), within);
}

/// Scrolls the column that holds it, unless it is in sight as a whole.
void bringIntoSight(DisplayObject& object) {
  const quorral::Rectangle bounds = object.getBounds(nullptr);
  // One point of tolerance, so that an object cut by a rounding error doesn't make the column
  // scroll again at each try.
  if (sight::areaOf(object).height >= bounds.height - 1) return;
  // Looks outwards for the nearest scroller that has something to scroll. One whose content fits
  // is passed over, as it couldn't bring the object any closer.
  for (DisplayObject* holder = object.parent(); holder; holder = holder->parent()) {
    auto* scroller = dynamic_cast<tolvane::Scroller*>(holder);
    if (!scroller || scroller->maxVerticalScrollPosition() <= 0) continue;
    // The distance from the scroller's middle to the object's. An object at y 900 with height 100
    // and a scroller whose middle is at 400 give 950 - 400 = 550, so a position of 120 becomes
    // 670.
    const double way = bounds.y + bounds.height / 2 - sight::middleOf(*scroller).y;
    return scroller->setVerticalScrollPosition(scroller->verticalScrollPosition() + way);
  }
}

/// What is no control only has to be in sight: a touch on it may be meant for what lies below.
bool isInReach(DisplayObject& object) {
  if (sight::areaOf(object).isEmpty()) return false;
  return !sight::controlOf(object) || sight::isInReach(object);
}

bool isList(DisplayObject& object) {
  return dynamic_cast<tolvane::List*>(&object) != nullptr;
}

// Gives the row only if at least half of its height and width can be seen; of a row 80 high, 40
// must show. Otherwise it scrolls there and gives null, so it has to be called from a wait that
// asks again after the list has moved.
Object rowAt(tolvane::List& list, int32_t index) {
  for (const auto& row : list.rows()) {
    if (row->index() == index && sight::areaOf(*row).height >= row->height() / 2 &&
        sight::areaOf(*row).width >= row->width() / 2) {
      return row;
    }
  }
  list.scrollToDisplayIndex(index);
  return nullptr;
}

}  // namespace

// ---- seeing ----------------------------------------------------------------------------------

const std::vector<Ptr<yolkmote::BaseScene>>& Playthrough::scenes() {
  return Engine::sceneStack();
}

bool Playthrough::canTouch() {
  return !Engine::isTouchInputLocked() && !sight::isInTransition();
}

// Asks find again and again until it gives an object that the player could use now. The find
// functions may scroll as a side effect, so they aren't called while touches are locked.
Object Playthrough::waitFor(const std::string& what, const std::function<Object()>& find) {
  Object found;
  until(what, [&] {
    if (Engine::isTouchInputLocked()) return false;
    found = find();
    // Messages lie above a curtain.
    return found && !(sight::isInTransition() && Engine::ifRunning()->contains(found.get()));
  });
  return found;
}

// The condition and the free touches have to hold in the same try, so that the next touch of a
// journey isn't lost in the transition.
void Playthrough::waitForScene(const std::type_info& type, const std::function<bool()>& condition) {
  until("the coming or going of " + sight::classNameOf(type),
        [&] { return condition() && canTouch(); });
}

Object Playthrough::see(const std::string& name) {
  return see(nullptr, name);
}

Object Playthrough::see(const Object& holder, const std::string& name) {
  return waitFor("\"" + name + "\"", [&] { return findNamed(name, holder.get()); });
}

Object Playthrough::read(const std::string& words) {
  return waitFor("the text \"" + words + "\"", [&] { return findWords(words); });
}

std::string Playthrough::textOf(const std::string& name) {
  return textOf(see(name));
}

// A field in which no text is found gives the empty string, the same as one whose text is empty.
std::string Playthrough::textOf(const Object& field) {
  const Object text = sight::find(sight::saying(""), field.get());
  return text ? sight::textOf(*text) : "";
}

Object Playthrough::row(const std::string& words) {
  int32_t next = 0;
  return waitFor("a row with \"" + words + "\"", [&]() -> Object {
    // The cast needs no check, since isList lets nothing but lists through; a null result stays
    // null.
    const auto list = std::static_pointer_cast<tolvane::List>(sight::find(isList));
    if (!list || list->rows().empty()) return nullptr;
    for (const auto& row : list->rows()) {
      // Looks through the rows that the list holds at the moment. Once one has the words, rowAt
      // takes over and the leafing stops, as next isn't advanced on this path.
      if (!sight::all(sight::saying(wordsOf(words)), row.get()).empty())
        return rowAt(*list, row->index());
    }
    // Leafs through the whole list, from its beginning.
    list->scrollToDisplayIndex(next);
    // Wraps around at the end, so a row that comes into the data later is still found: with 3
    // entries the tries go to 0, 1, 2 and 0 again.
    next = (next + 1) % list->dataProvider()->length();
    return nullptr;
  });
}

Object Playthrough::row(const std::string& list, int32_t index) {
  return waitFor("row " + runtime::toText(index) + " of \"" + list + "\"", [&]() -> Object {
    const Object holder = findNamed(list);
    const Object found = holder ? sight::find(isList, holder.get()) : nullptr;
    return found ? rowAt(*found->self<tolvane::List>(), index) : nullptr;
  });
}

void Playthrough::waitUntilGone(const std::string& name) {
  until("\"" + name + "\" to go", [&] { return !shows(name) && canTouch(); });
}

// Runs the game and gives the highest sample heard meanwhile. It starts at zero and negative
// samples don't count: -0.8 and 0.3 give 0.3, and silence gives 0.
float Playthrough::hear(double seconds) {
  // A failure leaves the listener behind, so that it owns what it writes to.
  const auto loudest = std::make_shared<float>(0);
  runtime::soundMixer().listen([loudest](const std::vector<float>& samples) {
    for (const float sample : samples) *loudest = std::max(*loudest, sample);
  });
  run(seconds);
  runtime::soundMixer().listen({});
  return *loudest;
}

bool Playthrough::shows(const std::string& name) {
  return shows(nullptr, name);
}

// Looks once and lets no frame pass, unlike see. Words with a percent sign must have a visible
// area to count; for a plain name the match of sight::named decides.
bool Playthrough::shows(const Object& holder, const std::string& name) {
  return findNamed(name, holder.get()) != nullptr;
}

bool Playthrough::says(const std::string& words) {
  return findWords(words) != nullptr;
}

// False also if there is no such object or if it belongs to no control, so a false answer doesn't
// prove that a disabled button is there.
bool Playthrough::isEnabled(const std::string& name) {
  const Object object = findNamed(name);
  const DisplayObject* control = object ? sight::controlOf(*object) : nullptr;
  return control && sight::isEnabled(*control);
}

// ---- doing -----------------------------------------------------------------------------------

Object Playthrough::reach(const std::string& name) {
  return waitFor("\"" + name + "\" in reach", [&]() -> Object {
    const auto candidates = bestLast(sight::all(meantBy(name)), wordsOf(name));
    // Searches from the back, where bestLast puts the exact labels, and takes the first that a
    // finger can get at.
    const auto found = std::find_if(candidates.rbegin(), candidates.rend(),
                                    [](const Object& object) { return isInReach(*object); });
    if (found != candidates.rend()) return *found;
    // Scrolls for the best candidate alone and reports nothing yet; the next try measures its
    // place anew after the scrolling.
    if (!candidates.empty()) bringIntoSight(*candidates.back());
    return nullptr;
  });
}

void Playthrough::tap(const Object& object) {
  press(object);
  run(0.1);
  release();
  run(0.1);
}

void Playthrough::tapAt(double x, double y) {
  pressAt(x, y);
  run(0.1);
  release();
  run(0.1);
}

// The second tap has to come before the answer to the first, to show what a hasty player sets off.
// Hence single frames between the events, where tap would run for 0.1 seconds.
void Playthrough::doubleTap(const std::string& name) {
  constexpr double BOTH_TAPS = 0.25;
  press(reach(name));
  // Raises the delay to at least 0.25 seconds and keeps the old one for later: 0.1 becomes 0.25,
  // while 1 stays 1. It is done after reach, which may itself wait for answers.
  const double delay = std::exchange(http.delay, std::max(http.delay, BOTH_TAPS));
  for (const auto type :
       {InputEvent::POINTER_UP, InputEvent::POINTER_DOWN, InputEvent::POINTER_UP}) {
    frame();
    touch(type);
  }
  frame();
  http.delay = delay;
}

void Playthrough::hold(const std::string& name, double seconds) {
  press(reach(name));
  run(seconds);
  release();
  run(0.1);
}

void Playthrough::swipe(const std::string& name, double dx, double dy) {
  sweep(name, dx, dy, 3, 0);
}

// Slower than a swipe and with a rest before the finger is lifted: 120 points are 12 moves of 10,
// where a swipe makes 3 moves of 40 and lets go while in motion.
void Playthrough::drag(const std::string& name, double dx, double dy) {
  sweep(name, dx, dy, 12, 0.5);
}

void Playthrough::sweep(const std::string& name, double dx, double dy, int32_t frames,
                        double rest) {
  // Uses see and not reach, as a sweep may begin on something that is no control or lies partly
  // out of reach.
  press(see(name));
  frame();
  for (int32_t i = 0; i < frames; ++i) move(dx / frames, dy / frames);
  run(rest);
  release();
  run(0.1);
}

// Remembers the place in impl_->finger, which move and release go on from. One of the two presses
// has to come before them.
void Playthrough::press(const Object& object) {
  note("touch " + sight::pathOf(*object));
  impl_->finger = sight::middleOf(*object);
  touch(InputEvent::POINTER_DOWN);
}

// Takes coordinates of the scene and adds its origin, because the finger is kept in those of the
// stage.
void Playthrough::pressAt(double x, double y) {
  note("touch " + runtime::toText(x) + ", " + runtime::toText(y));
  impl_->finger = {x + Engine::sceneX(), y + Engine::sceneY()};
  touch(InputEvent::POINTER_DOWN);
}

void Playthrough::move(double dx, double dy) {
  impl_->finger = {impl_->finger.x + dx, impl_->finger.y + dy};
  touch(InputEvent::POINTER_MOVE);
  frame();
}

void Playthrough::release() {
  touch(InputEvent::POINTER_UP);
}

// The window takes pixels while the finger is in points: at 2 pixels per point, (100, 50) is sent
// as (200, 100). This just queues the event, so callers let a frame pass afterwards.
void Playthrough::touch(int32_t type) {
  const double pixels = quorral::Display::current().pixelsPerPoint();
  window().push({.type = static_cast<InputEvent::Type>(type),
                 .x = impl_->finger.x * pixels,
                 .y = impl_->finger.y * pixels});
}

void Playthrough::type(const std::string& name, const std::string& text) {
  openEmptied(name);
  window().push({.type = InputEvent::TEXT, .text = text});
  pressBack();
}

// Sends text that is still being composed and presses no back key, unlike type, so the field stays
// open for a look at the unfinished input.
void Playthrough::compose(const std::string& name, const std::string& text) {
  openEmptied(name);
  window().push({.type = InputEvent::TEXT_EDIT, .text = text});
  frame();
}

// Waits for the focus before any key is sent, as keys pushed earlier would miss the field. The
// cursor goes to the end first, because Backspace erases what stands before it.
void Playthrough::openEmptied(const std::string& name) {
  tap(name);
  until("the keyboard", [] { return tolvane::TextEditor::focused() != nullptr; });
  pressKey(runtime::keys::END);
  const size_t length = tolvane::TextEditor::focused()->text().size();
  for (size_t i = 0; i < length; ++i) pressKey(runtime::keys::BACKSPACE);
}

void Playthrough::pressKey(uint32_t key) {
  for (const auto type : {InputEvent::KEY_DOWN, InputEvent::KEY_UP})
    window().push({.type = type, .key = key});
}

void Playthrough::pressBack() {
  note("back key");
  pressKey(runtime::keys::BACK);
  run(0.1);
}

void Playthrough::goBack() {
  until("free touches", canTouch);
  pressBack();
}

// The condition is asked before each press, so nothing is pressed if it holds at once, and no
// press goes beyond the screen that was wanted. While touches are locked neither happens.
void Playthrough::goBackUntil(const std::string& what, const std::function<bool()>& condition) {
  until(what, [&] {
    if (!canTouch()) return false;
    if (condition()) return true;
    pressBack();
    return false;
  });
}

void Playthrough::holdKey(uint32_t key, double seconds) {
  window().push({.type = InputEvent::KEY_DOWN, .key = key});
  run(seconds);
  window().push({.type = InputEvent::KEY_UP, .key = key});
  frame();
}

void Playthrough::loseFocus() {
  note("lose the focus");
  window().push({.type = InputEvent::DEACTIVATED});
  frame();
}

void Playthrough::regainFocus() {
  note("regain the focus");
  window().push({.type = InputEvent::ACTIVATED});
  frame();
}

void Playthrough::resize(int32_t width, int32_t height) {
  note("resize the window to " + runtime::toText(width) + " x " + runtime::toText(height));
  resizeWindow(width, height);
  frame();
}

void Playthrough::openUrl(const std::string& url) {
  window().push({.type = InputEvent::OPENED_URL, .text = url});
  frame();
}

std::string Playthrough::addressInBrowser() {
  // The browser is a process of its own: the game gets its time first, and then that one.
  run(2);
  // Each call takes the next address in the order in which the browser got them: the first call
  // reads number 0, the second number 1. A journey has to fetch them one by one, or a later call
  // gets an earlier address.
  const std::string address = impl_->browser.address(impl_->addressesTaken++);
  if (address.empty()) fail("the browser was given no address");
  return address;
}
