/*
 * Shows content in a pop-up beside another object and moves it again when the stage is resized. A
 * listener on the stage watches for touches that begin elsewhere and calls close(), which
 * announces the end and then disposes the callout. That listener is taken off the stage in
 * dispose(), so both ways of ending it clean up alike.
 */
#include "platform/tolvane/controls/Callout.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/Touch.h"
#include "platform/tolvane/core/PopUpManager.h"

namespace tolvane {

const runtime::ClassInfo& Callout::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Callout>("tolvane.controls.Callout", LayoutGroup::classInfo());
  return info;
}

Ptr<Callout> Callout::show(const Ptr<DisplayObject>& content, DisplayObject& origin) {
  const auto callout = std::make_shared<Callout>();
  callout->addChild(content);
  callout->setBackgroundSkin(std::make_shared<quorral::Quad>(10, 10, 0xFFFFFF));
  // placeBeside() needs the final size.
  callout->validate();
  PopUpManager::addPopUp(callout, {.isModal = false, .isCentered = false});
  callout->placeBeside(origin);
  callout->addEventListener(
      PopUpManager::STAGE_RESIZED,
      [callout = callout.get(), beside = runtime::Weak<DisplayObject>(origin.self())] {
        // If the origin is gone, the callout stays where it is.
        if (const auto origin = beside.lock()) callout->placeBeside(*origin);
      });
  callout->closeWhenTouchedOutside();
  return callout;
}

void Callout::placeBeside(const DisplayObject& origin) {
  const auto& stage = quorral::Display::current().stage();
  const Rectangle beside = origin.getBounds(nullptr);
  const double left = stagePaddingLeft, top = stagePaddingTop,
               right = stage.stageWidth() - stagePaddingRight - size().width,
               bottom = stage.stageHeight() - stagePaddingBottom - size().height;
  const double x = beside.x + (beside.width - size().width) / 2;
  // The left padding wins over the right one if the callout is too wide for both; the top wins
  // likewise below.
  setX(std::max(std::min(x, right), left));
  const bool fitsBelow = beside.bottom() <= bottom;
  // On a stage 600 high without padding, a callout 100 high goes to 480 below an origin that ends
  // there. For an origin from 520 to 560 it goes above, to 420.
  setY(std::max(fitsBelow ? beside.bottom() : std::min(beside.y - size().height, bottom), top));
}

void Callout::closeWhenTouchedOutside() {
  touchListener_ = stage()->addEventListener(
      quorral::TouchEvent::TOUCH, runtime::guard(this, [this](Event& event) {
        const auto& touches = dynamic_cast<quorral::TouchEvent&>(event).touches;
        for (const quorral::Touch& touch : touches) {
          if (touch.phase == quorral::TouchPhase::BEGAN && !touch.isTouching(*this)) return close();
        }
      }));
}

void Callout::dispose() {
  if (isDisposed()) return;
  // Has to happen while the callout is still on the stage, through which the listener is reached.
  if (stage()) stage()->removeEventListener(quorral::TouchEvent::TOUCH, touchListener_);
  LayoutGroup::dispose();
}

void Callout::close() {
  if (isDisposed()) return;
  // A CLOSE listener may drop the last reference, so one is held until dispose() has returned.
  const auto kept = self();
  dispatchEventWith(Event::CLOSE);
  dispose();
}

}  // namespace tolvane
