/*
 * Keeps an ordered list of children, where a later one lies on top, and sends the events that go
 * with joining and leaving. Calls that change the list pass to holder_ when one is set, while
 * addPart puts a child into this very container. Each child's parent_ must name the container
 * whose list it is in, since removal, index lookup and bubbling rely on it. Listeners run in the
 * middle of adding and removing and may change the tree, so the code copies lists and checks the
 * parent again afterwards.
 */
#include "platform/quorral/display/DisplayObjectContainer.h"

#include "platform/quorral/display/Stage.h"
#include "platform/quorral/rendering/Painter.h"

namespace quorral {

const runtime::ClassInfo& DisplayObjectContainer::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<DisplayObjectContainer>("quorral.display.DisplayObjectContainer",
                                                DisplayObject::classInfo())
          .property("touchGroup", &DisplayObjectContainer::touchGroup,
                    &DisplayObjectContainer::setTouchGroup);
  return info;
}

const runtime::ClassInfo& Sprite::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Sprite>("quorral.display.Sprite", DisplayObjectContainer::classInfo());
  return info;
}

// Children may be held elsewhere and live on, so their plain pointer to this container must go.
DisplayObjectContainer::~DisplayObjectContainer() {
  for (const auto& child : children_) child->parent_ = nullptr;
}

// Goes through a copy, because each child takes itself out of children_ while it is disposed. The
// base comes last, as it ends this object's life.
void DisplayObjectContainer::dispose() {
  if (isDisposed()) return;
  for (const auto& child : std::vector<Ptr<DisplayObject>>(children_)) child->dispose();
  DisplayObject::dispose();
}

namespace {
/// To the object and everything below it that listens.
void broadcast(DisplayObject& object, Event& event) {
  // Everyone is collected before the first listener runs, so changes to the tree can't upset the
  // walk; an object that is taken out meanwhile is still sent the event.
  std::vector<Ptr<DisplayObject>> listening;
  const std::function<void(DisplayObject&)> collect = [&](DisplayObject& from) {
    if (from.hasEventListener(event.type)) listening.push_back(from.self());
    if (const auto* container = dynamic_cast<const DisplayObjectContainer*>(&from)) {
      for (const auto& child : container->children()) collect(*child);
    }
  };
  collect(object);
  for (const auto& listener : listening) {
    event.target = listener.get();
    listener->dispatchEvent(event);
  }
}

void broadcastWith(DisplayObject& object, const char* type) {
  Event event(type);
  broadcast(object, event);
}
}  // namespace

void DisplayObjectContainer::addChildAt(const Ptr<DisplayObject>& child, int32_t index) {
  if (holder_) return holder_->addChildAt(child, index);
  addPart(child, index);
}

void DisplayObjectContainer::addPart(const Ptr<DisplayObject>& child, int32_t index) {
  if (!child) throw std::invalid_argument("no child to add");
  if (isDisposed() || child->isDisposed()) return;
  // For a child already here the index is clamped, not checked: with 3 children, index 9 moves it
  // to the end, whereas a new child at 4 throws.
  if (child->parent_ == this) return moveWithin(child, index);
  const auto count = [this] { return static_cast<int32_t>(children_.size()); };
  if (index < 0 || index > count()) throw std::out_of_range("no such child index");
  // Since contains counts the object itself, this also refuses adding a container to itself. A
  // circle would keep every walk along the parents from ending.
  if (const auto* inner = dynamic_cast<const DisplayObjectContainer*>(child.get());
      inner && inner->contains(this)) {
    throw std::invalid_argument("an object can't hold itself");
  }
  child->removeFromParent();
  // Removing it may have run listeners that changed this container.
  children_.insert(children_.begin() + std::min(index, count()), child);
  // Set before the events, because ADDED bubbles along parent_. A listener may take the child away
  // again, hence the second look before the stage event.
  child->parent_ = this;
  setRequiresRedraw();
  child->dispatchEventWith(Event::ADDED, true);
  if (child->parent_ == this && stage()) broadcastWith(*child, Event::ADDED_TO_STAGE);
}

void DisplayObjectContainer::removeChild(const Ptr<DisplayObject>& child, bool dispose) {
  if (!child) return;
  // A part held directly is taken out here, anything else is left to the holder. An object that is
  // in neither is ignored.
  if (child->parent_ == this) {
    takeOut(child, dispose);
  } else if (holder_) {
    holder_->removeChild(child, dispose);
  }
}

void DisplayObjectContainer::takeOut(const Ptr<DisplayObject>& taken, bool dispose) {
  const Ptr<DisplayObject> child = taken;  // The caller's may lie in the list that changes.
  // Both events go out while the child is still in place, so that REMOVED can bubble through its
  // parents.
  child->dispatchEventWith(Event::REMOVED, true);
  if (stage()) broadcastWith(*child, Event::REMOVED_FROM_STAGE);
  // Listeners may have removed it themselves.
  if (child->parent_ == this) {
    child->parent_ = nullptr;
    std::erase(children_, child);
    setRequiresRedraw();
  }
  // Happens even when a listener has moved the child elsewhere; its own dispose then takes it out
  // there.
  if (dispose) child->dispose();
  runtime::keepForNow(child);
}

// The end is included, and a negative one means the last child: with 5 children, 1 and 3 remove
// three, 2 and -1 remove the last three. The copy keeps the indices steady while the list shrinks.
void DisplayObjectContainer::removeChildren(int32_t begin, int32_t end, bool dispose) {
  if (end < 0 || end >= numChildren()) end = numChildren() - 1;
  const std::vector<Ptr<DisplayObject>> all(holder().children_);
  for (int32_t i = std::max(begin, 0); i <= end; ++i) removeChild(all[i], dispose);
}

Ptr<DisplayObject> DisplayObjectContainer::getChildAt(int32_t index) const {
  return index >= 0 && index < numChildren() ? holder().children_[index] : nullptr;
}

Ptr<DisplayObject> DisplayObjectContainer::getChildByName(std::string_view name) const {
  for (const auto& child : holder().children_) {
    if (child->name() == name) return child;
  }
  return nullptr;
}

void DisplayObjectContainer::missing(std::string_view name) const {
  throw std::runtime_error("\"" + this->name() + "\" has no fitting child \"" + std::string(name) +
                           "\"");
}

int32_t DisplayObjectContainer::getChildIndex(const DisplayObject* child) const {
  const auto& all = holder().children_;
  // With the parent checked first, the search below is sure to find the child.
  if (!child || child->parent_ != &holder()) return -1;
  const auto same = [&](const Ptr<DisplayObject>& other) { return other.get() == child; };
  return static_cast<int32_t>(std::find_if(all.begin(), all.end(), same) - all.begin());
}

void DisplayObjectContainer::setChildIndex(const Ptr<DisplayObject>& child, int32_t index) {
  if (holder_) return holder_->setChildIndex(child, index);
  if (getChildIndex(child.get()) < 0) throw std::invalid_argument("not a child of this container");
  moveWithin(child, index);
}

// The index counts after the child has been lifted out: in A, B, C, moving A to 1 gives B, A, C.
// The copy is needed as the caller's pointer may be the very entry that is erased. No events are
// sent.
void DisplayObjectContainer::moveWithin(const Ptr<DisplayObject>& child, int32_t index) {
  const Ptr<DisplayObject> kept = child;
  std::erase(children_, kept);
  children_.insert(children_.begin() + std::clamp(index, 0, static_cast<int32_t>(children_.size())),
                   kept);
  setRequiresRedraw();
}

void DisplayObjectContainer::sortChildren(
    const std::function<bool(const DisplayObject&, const DisplayObject&)>& before) {
  if (holder_) return holder_->sortChildren(before);
  // Stable, so children that neither come before the other keep their order and don't swap layers.
  std::stable_sort(children_.begin(), children_.end(),
                   [&](const auto& first, const auto& second) { return before(*first, *second); });
  setRequiresRedraw();
}

bool DisplayObjectContainer::contains(const DisplayObject* object) const {
  for (; object; object = object->parent_) {
    if (object == this) return true;
  }
  return false;
}

void DisplayObjectContainer::broadcastEventWith(const std::string& type, Value data) {
  // Doesn't bubble: each listener below is reached directly, and bubbling would bring the event to
  // listening parents again.
  Event event(type, false, std::move(data));
  broadcast(*this, event);
}

// Starts from the first child, not from an empty rectangle, which would pull in the point (0, 0).
// A container without children counts as a point at its origin, and that point does widen its
// parent's bounds. Hidden children count, too.
Rectangle DisplayObjectContainer::getBounds(const DisplayObject* targetSpace) const {
  if (children_.empty()) {
    const Point origin = getTransformationMatrix(targetSpace).transform(0, 0);
    return {origin.x, origin.y, 0, 0};
  }
  Rectangle all = children_.front()->getBounds(targetSpace);
  for (size_t i = 1; i < children_.size(); ++i) {
    const Rectangle one = children_[i]->getBounds(targetSpace);
    const double left = std::min(all.x, one.x), top = std::min(all.y, one.y);
    all = {left, top, std::max(all.right(), one.right()) - left,
           std::max(all.bottom(), one.bottom()) - top};
  }
  return all;
}

Ptr<DisplayObject> DisplayObjectContainer::hitTest(const Point& local) {
  if (!visible() || !touchable() || !hitTestMask(local)) return nullptr;
  // From the last child down, as the last one drawn lies on top. Each child gets the point in its
  // own space, and a touch group answers with itself, but only where some child is hit.
  for (size_t i = children_.size(); i-- > 0;) {
    const auto child = children_[i];
    if (child->maskee_) continue;
    if (auto hit = child->hitTest(child->transformationMatrix().inverted().transform(local))) {
      return touchGroup_ ? self() : hit;
    }
  }
  return nullptr;
}

void DisplayObjectContainer::render(Painter& painter) {
  // By index: drawing composes texts, which may add children.
  for (size_t i = 0; i < children_.size(); ++i) {
    if (children_[i]->hasVisibleArea()) painter.drawObject(*children_[i]);
  }
}

}  // namespace quorral
