/*
 * Slides a content sideways to uncover a drawer beneath it: to the right for the left drawer, to
 * the left for the right one. slide() records the target in offset_, shows the drawer and starts a
 * tween, whose end sends OPEN or CLOSE.
 */
#include "platform/tolvane/controls/Drawers.h"

#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/core/Display.h"

namespace tolvane {

const runtime::ClassInfo& Drawers::classInfo() {
  using C = Drawers;
  static const runtime::ClassInfo info =
      runtime::Describe<Drawers>("tolvane.controls.Drawers", Control::classInfo())
          .property("content", &C::content, &C::setContent)
          .property("leftDrawer", &C::leftDrawer, &C::setLeftDrawer)
          .property("rightDrawer", &C::rightDrawer, &C::setRightDrawer);
  return info;
}

Drawers::Drawers(Ptr<DisplayObject> content) {
  setContent(std::move(content));
}

void Drawers::exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> part) {
  if (present) present->removeFromParent();
  present = std::move(part);
  // The content lies above its drawers.
  if (present) addChildAt(present, present == content_ ? numChildren() : 0);
  invalidate();
}

void Drawers::slide(double offset) {
  if (!content_ || offset == offset_) return;
  constexpr double SECONDS = 0.25;
  offset_ = offset;
  // Makes the drawer visible before the content starts to move off it.
  refresh();
  const auto tween = std::make_shared<quorral::Tween>(content_, SECONDS, "easeOut");
  tween->animate("x", offset);
  tween->onComplete = guard(this, [this, offset] {
    // If the target changed on the way, say from 200 back to 0, the older tween ends without an
    // event.
    if (offset != offset_) return;
    // Once the content rests at 0, this refresh hides the drawer.
    invalidate();
    dispatchEventWith(offset == 0 ? Event::CLOSE : Event::OPEN);
  });
  quorral::Display::current().juggler().add(tween);
}

void Drawers::refresh() {
  if (content_) resize({content_->width(), content_->height()});
  // While the content comes back, the drawer that it covers can still be seen.
  const double at = content_ ? content_->x() : 0;
  if (left_) left_->setVisible(offset_ > 0 || at > 0);
  if (right_) {
    right_->setVisible(offset_ < 0 || at < 0);
    // Flush with the right side: a drawer of 150 in a width of 400 stands at 250.
    right_->setX(size().width - right_->width());
  }
}

}  // namespace tolvane
