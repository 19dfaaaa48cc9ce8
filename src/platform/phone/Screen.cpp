/*
 * Lays views over a display and decides which input they keep from the program. attach registers
 * the screen as the display's overlay, and open puts views into root_, whose order of children is
 * the drawing order. Input comes through takes, where true means that the screen claims it. In
 * each frame advance places the views, runs their onFrame and last of all tells the program about
 * a change of focus.
 */
#include "platform/phone/Screen.h"

#include <ranges>

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/WindowEvent.h"

namespace phone {

using quorral::WindowEvent;
using runtime::InputEvent;

namespace {

/// Behind a modal view; larger than any stage.
Ptr<quorral::Quad> newShade() {
  constexpr double SIDE = 16000;
  const auto shade = std::make_shared<quorral::Quad>(SIDE, SIDE, 0x000000);
  shade->alignPivot();
  shade->setAlpha(0.7);
  return shade;
}

}  // namespace

Screen::~Screen() {
  if (display_) display_->setOverlay(nullptr);
}

void Screen::attach(quorral::Display& display) {
  display_ = &display;
  display.setOverlay(this);
  display.windowEvents().addEventListener(WindowEvent::CLOSED, runtime::guard(this, [this] {
                                            root_->removeChildren(0, -1, true);
                                            // The destructor and place check this pointer, so
                                            // neither touches a display that has closed.
                                            display_ = nullptr;
                                          }));
}

void Screen::open(const Ptr<View>& view) {
  // At index 0 the shade lies behind the view's own parts but over all the views beneath it.
  if (view->manner.isModal) view->addChildAt(newShade(), 0);
  // With F open and then a modal M, a further plain view G goes to index 0, which gives G, F, M
  // from back to front.
  root_->addChildAt(view, view->manner.isModal ? root_->numChildren() : 0);
  place(*view);
}

std::vector<Ptr<View>> Screen::views() const {
  std::vector<Ptr<View>> views;
  for (const auto& child : root_->children()) views.push_back(child->self<View>());
  return views;
}

Ptr<quorral::DisplayObject> Screen::find(std::string_view name) const {
  // Goes from front to back. A hidden view is passed over with its parts, and a hidden part lets
  // the search go on in the views behind.
  for (const auto& view : root_->children() | std::views::reverse) {
    if (!view->visible()) continue;
    if (view->name() == name) return view;
    const auto part = view->self<View>()->getChildByName(name);
    if (part && part->visible()) return part;
  }
  return nullptr;
}

double Screen::pointsPerPixel() const {
  return display_ ? 1 / display_->pixelsPerPoint() : 1;
}

bool Screen::hasView(bool View::Manner::*trait) const {
  return std::ranges::any_of(views(), [=](const auto& view) { return view->manner.*trait; });
}

// ---- input ---------------------------------------------------------------------------------

bool Screen::takes(const InputEvent& input) {
  switch (input.type) {
    case InputEvent::POINTER_DOWN:
    case InputEvent::POINTER_MOVE:
    case InputEvent::POINTER_UP:
      return takesPointer(input);
    case InputEvent::POINTER_HOVER:
    case InputEvent::WHEEL:
      return root_->hitTest({input.x, input.y}) != nullptr;
    case InputEvent::KEY_DOWN:
      // Apart from the back key, keys are kept from the program only while a modal view is open.
      return input.key == runtime::keys::BACK ? takesBackKey() : hasView(&View::Manner::isModal);
    case InputEvent::TEXT:
    case InputEvent::TEXT_EDIT:
      return hasView(&View::Manner::isModal);
    case InputEvent::ACTIVATED:
    case InputEvent::DEACTIVATED:
      isWindowActive_ = input.type == InputEvent::ACTIVATED;
      // With a focused view the program doesn't see the event; passFocus makes up for it later.
      // Otherwise the program gets it directly, and the flag is brought in line so that passFocus
      // doesn't announce it again.
      if (hasView(&View::Manner::takesFocus)) return true;
      isProgramActive_ = isWindowActive_;
      return false;
    default:
      return false;
  }
}

/// A touch belongs to whom it began on.
bool Screen::takesPointer(const InputEvent& input) {
  const auto hit = root_->hitTest({input.x, input.y});
  if (input.type == InputEvent::POINTER_DOWN && hit) pressed_[input.pointer] = hit;
  const auto press = pressed_.find(input.pointer);
  // A touch that began beside the views remains the program's, even when it slides onto one.
  if (press == pressed_.end()) return false;
  if (input.type != InputEvent::POINTER_UP) return true;
  // Down and up must meet the same object. Testing hit first keeps a vanished object, whose lock
  // is null, from matching a release over nothing.
  const bool isTap = hit && press->second.lock() == hit;
  pressed_.erase(press);
  if (isTap) hit->dispatchEventWith(quorral::Event::TRIGGERED);
  return true;
}

bool Screen::takesBackKey() {
  const auto all = views();
  for (const auto& view : all | std::views::reverse) {
    // The copies of list and action let the action close its view or change onBack. A modal view
    // without an action still swallows the key.
    const auto action = view->onBack;
    if (action) action();
    if (action || view->manner.isModal) return true;
  }
  return false;
}

// ---- frames --------------------------------------------------------------------------------

void Screen::advance() {
  // Iterates over a copy, since onFrame may open or close views.
  for (const auto& view : views()) {
    place(*view);
    if (const auto move = view->onFrame) move();
  }
  passFocus();
}

void Screen::place(View& view) const {
  if (!display_ || view.manner.place == View::FREE) return;
  // If the stage is 60 higher than a view, BOTTOM gives y = 60 and centring y = 30.
  const double spare = display_->stage().stageHeight() - View::HEIGHT;
  view.setX((display_->stage().stageWidth() - View::WIDTH) / 2);
  view.setY(view.manner.place == View::BOTTOM ? spare : spare / 2);
}

void Screen::passFocus() {
  const bool isActive = isWindowActive_ && !hasView(&View::Manner::takesFocus);
  // Stores the new state and compares it with the old one, so the program hears only of real
  // changes. Views that open and close between two frames cause none.
  if (std::exchange(isProgramActive_, isActive) == isActive) return;
  const InputEvent change{isActive ? InputEvent::ACTIVATED : InputEvent::DEACTIVATED};
  WindowEvent event(isActive ? WindowEvent::ACTIVATED : WindowEvent::DEACTIVATED, change);
  display_->windowEvents().dispatchEvent(event);
}

void Screen::render(quorral::Painter& painter) {
  // After the last view has gone this is still true from the previous picture, so needsPictures
  // asks for one more, which wipes the view off the window.
  isDrawn_ = root_->numChildren() > 0;
  root_->render(painter);
}

}  // namespace phone
