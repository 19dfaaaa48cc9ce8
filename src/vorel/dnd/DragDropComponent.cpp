/*
 * Lets a component take drops of one format or hand them to the component around it. The
 * constructor routes enter, exit and drop events to three handlers, and each goes through
 * leavesToParent(), which calls the same handler on the parent when this component doesn't accept
 * drops. The one that accepts asks its listener, if there is one, and showSign() then plays a
 * tween or sets acceptingSign_, which render() draws. The avatar offset is static, so all
 * components share it.
 */
#include "vorel/dnd/DragDropComponent.h"

#include "platform/quorral/rendering/Painter.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/dnd/DragSourceComponent.h"
#include "vorel/util/QuorralUtil.h"

namespace vorel {

using tolvane::DragDropEvent;
using tolvane::DragDropManager;

const runtime::ClassInfo& DragDropComponent::classInfo() {
  using C = DragDropComponent;
  static const runtime::ClassInfo info =
      runtime::Describe<C>("vorel.dnd.DragDropComponent", LayoutGroup::classInfo())
          .property("avatarOffsetX", &C::avatarOffsetX, &C::setAvatarOffsetX)
          .property("avatarOffsetY", &C::avatarOffsetY, &C::setAvatarOffsetY)
          .property("dragFormat", &C::dragFormat, &C::setDragFormat)
          .property("acceptDrop", &C::acceptDrop, &C::setAcceptDrop)
          .property("dragEnteredSkin", &C::dragEnteredSkin, &C::setDragEnteredSkin)
          .property("alphaWhenDisabled", &C::alphaWhenDisabled)
          .property("documentData", &C::documentData);
  return info;
}

DragDropComponent::DragDropComponent()
    : signQuad_(std::make_shared<quorral::Quad>(1, 1, ACCEPTING_COLOR)) {
  setDynamic(true);
  // Drawn over the children, so half alpha lets them show through.
  signQuad_->setAlpha(0.5);
  addEventListener(CREATION_COMPLETE, [this] { complete(); });
  const auto on = [this](const char* type,
                         void (DragDropComponent::*handle)(const DragDropEvent&)) {
    addEventListener(type, [this, handle](quorral::Event& event) {
      if (enabled()) (this->*handle)(dynamic_cast<DragDropEvent&>(event));
    });
  };
  on(DragDropEvent::DRAG_ENTER, &DragDropComponent::enter);
  on(DragDropEvent::DRAG_EXIT, &DragDropComponent::exit);
  on(DragDropEvent::DRAG_DROP, &DragDropComponent::drop);
}

void DragDropComponent::dispose() {
  if (isDisposed()) return;
  listener_.reset();
  // Either may be what render() draws, so both go before signQuad_ is disposed. A skin is let go
  // here but not disposed.
  acceptingSign_ = dragEnteredSkin_ = nullptr;
  signQuad_->dispose();
  LayoutGroup::dispose();
}

DragDropComponent::Offset& DragDropComponent::avatarOffset() {
  static Offset offset;
  return offset;
}

void DragDropComponent::complete() {
  avatarOffset() = {};
  constexpr double USUAL_SIGN = 100;
  tolvane::Size sign = size();
  // Must be set before scroller() is asked, which returns null without it.
  looksForScroller_ = !hasOwnWidth() || !hasOwnHeight();
  // One missing measure replaces both: a 200 x 0 component in a scroller with a 400 x 300 view
  // port gets a 400 x 300 sign, or 100 x 100 when there is no scroller.
  if (looksForScroller_ && (sign.width == 0 || sign.height == 0)) {
    const auto around = scroller();
    sign = around ? around->viewPort()->size() : tolvane::Size{USUAL_SIGN, USUAL_SIGN};
  }
  signQuad_->readjustSize(sign.width, sign.height);
}

Ptr<tolvane::Scroller> DragDropComponent::scroller() const {
  if (!looksForScroller_) return nullptr;
  return std::dynamic_pointer_cast<tolvane::Scroller>(QuorralUtil::findParentScroller(parent()));
}

// Does nothing while the touch is inside the component. Outside, it stops the scroller found
// around it if that is moving, and otherwise asks the parent, which tests the touch against its
// own bounds.
void DragDropComponent::stopScrolling(const quorral::Touch& touch) {
  const quorral::Point at = touch.getLocation(this);
  if (getBounds(this).contains(at)) return;
  const auto around = scroller();
  if (around && around->isScrolling()) {
    around->stopScrolling();
  } else if (auto* target = parentTarget()) {
    target->stopScrolling(touch);
  }
}

// A component that accepts drops itself may go to any other enabled target. One that doesn't may
// go neither to its own parent nor to a sibling that leaves drops to that parent: an item in slot
// A can't go to slot A or to such an item in it, but can go to slot B.
bool DragDropComponent::canDropTo(const DragDropComponent* target) const {
  if (!target || !target->enabled() || target == this) return false;
  if (acceptDrop_) return true;
  const bool sameParent = !target->acceptDrop_ && target->parentTarget() == parentTarget();
  return target != parentTarget() && !sameParent;
}

namespace {
// Made once at the first call. hasEmptyTexture() compares pointers, so another blank texture of
// the same size doesn't count as empty.
const Ptr<quorral::Texture>& emptyTexture() {
  static const auto texture = quorral::Texture::empty(10, 10);
  return texture;
}
}  // namespace

void DragDropComponent::setEmptyTexture(quorral::Image& image) {
  image.setTexture(emptyTexture());
}

bool DragDropComponent::hasEmptyTexture(const quorral::Image& image) {
  return image.texture() == emptyTexture();
}

// Look and touches

Rectangle DragDropComponent::getBounds(const DisplayObject* targetSpace) const {
  // Never without a place to hit.
  return getTransformationMatrix(targetSpace)
      .transform({0, 0, std::max(size().width, 1.0), std::max(size().height, 1.0)});
}

// While disabled, a hit on a child counts as one on the component itself, and a miss stays null.
Ptr<DisplayObject> DragDropComponent::hitTest(const quorral::Point& local) {
  auto hit = LayoutGroup::hitTest(local);
  return hit && !enabled() ? self() : hit;
}

void DragDropComponent::render(quorral::Painter& painter) {
  LayoutGroup::render(painter);
  if (acceptingSign_) painter.drawObject(*acceptingSign_);
}

void DragDropComponent::showSign(bool visible) {
  auto* tweens = VorelGlobal::tweenAnimator();
  const bool plays =
      tweens && tweens->startItselfWithoutFinish(self(), visible ? "enter_drop" : "exit_drop");
  // Without a tween, the skin comes before the usual quad. It is read at each showing, so a skin
  // set during a drag counts from the next one.
  if (!plays) acceptingSign_ = !visible ? nullptr : dragEnteredSkin_ ? dragEnteredSkin_ : signQuad_;
  setRequiresRedraw();
}

// Drags

DragSourceComponent* DragDropComponent::sourceOf(const DragDropEvent& event) const {
  return event.dragData->getDataForFormat(dragFormat_).maybe<DragSourceComponent>().get();
}

// Returns true whenever this component doesn't accept drops, even if no parent took the event. The
// chain ends at a parent that is disabled or of another type.
bool DragDropComponent::leavesToParent(const DragDropEvent& event,
                                       void (DragDropComponent::*handle)(const DragDropEvent&)) {
  if (acceptDrop_) return false;
  if (auto* target = parentTarget(); target && target->enabled()) (target->*handle)(event);
  return true;
}

void DragDropComponent::enter(const DragDropEvent& event) {
  if (!event.dragData->hasDataForFormat(dragFormat_)) return;
  if (leavesToParent(event, &DragDropComponent::enter)) return;
  const auto listener = listener_.lock();
  // No listener, or one that is gone, means yes. A refusal leaves before the drag is accepted and
  // the sign is shown.
  if (listener && !listener->dragEnter(event, sourceOf(event))) return;
  // The target that the drag has entered, which may be one inside this.
  DragDropManager::acceptDrag(dynamic_cast<DisplayObject&>(*event.target));
  showSign(true);
}

void DragDropComponent::exit(const DragDropEvent& event) {
  if (leavesToParent(event, &DragDropComponent::exit)) return;
  if (const auto listener = listener_.lock()) listener->dragExit(event, sourceOf(event));
  showSign(false);
}

void DragDropComponent::drop(const DragDropEvent& event) {
  if (leavesToParent(event, &DragDropComponent::drop)) return;
  if (const auto listener = listener_.lock()) listener->dropped(event, sourceOf(event));
  showSign(false);
}

}  // namespace vorel
