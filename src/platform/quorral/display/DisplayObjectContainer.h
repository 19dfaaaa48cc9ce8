#pragma once

#include <functional>

#include "platform/quorral/display/DisplayObject.h"

namespace quorral {

/// Draws its children in order. Owns them.
class DisplayObjectContainer : public DisplayObject {
 public:
  ~DisplayObjectContainer() override;
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  void dispose() override;  ///< disposes the children too

  /// Takes the child from its old parent; a child that is already here moves. Answers the child.
  template <class T>
  Ptr<T> addChild(Ptr<T> child) {
    addChildAt(child, child && child->parent() == this ? numChildren() - 1 : numChildren());
    return child;
  }
  void addChildAt(const Ptr<DisplayObject>& child, int32_t index);
  void removeChild(const Ptr<DisplayObject>& child, bool dispose = false);
  /// From `begin` to `end`, both included; a negative end is the last child.
  void removeChildren(int32_t begin = 0, int32_t end = -1, bool dispose = false);

  int32_t numChildren() const { return static_cast<int32_t>(holder().children_.size()); }
  /// What is drawn here. For an object that keeps its children in a part of it, its parts.
  const std::vector<Ptr<DisplayObject>>& children() const { return children_; }
  /// Null for an index out of range.
  Ptr<DisplayObject> getChildAt(int32_t index) const;
  /// Null when there is no direct child of that name.
  Ptr<DisplayObject> getChildByName(std::string_view name) const;
  /// The direct child as a T; throws and names what is missing.
  template <class T>
  Ptr<T> child(std::string_view name) const {
    auto found = std::dynamic_pointer_cast<T>(getChildByName(name));
    if (!found) missing(name);
    return found;
  }
  int32_t getChildIndex(const DisplayObject* child) const;  ///< -1 when it is no child
  void setChildIndex(const Ptr<DisplayObject>& child, int32_t index);
  /// Stable; the function answers whether the first comes before the second.
  void sortChildren(const std::function<bool(const DisplayObject&, const DisplayObject&)>& before);
  bool contains(const DisplayObject* object) const;  ///< itself or anything below

  /// Sends an event that does not bubble to this object and everything below it.
  void broadcastEventWith(const std::string& type, Value data = {});

  /// Whether a touch on a child counts as a touch on this object.
  bool touchGroup() const { return touchGroup_; }
  void setTouchGroup(bool group) { touchGroup_ = group; }

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const Point& local) override;
  void render(Painter& painter) override;

 protected:
  /// Adds a part of the object itself, whether or not it keeps its children elsewhere.
  void addPart(const Ptr<DisplayObject>& part, int32_t index);
  /// From now on, the children that others add, ask for and remove are those of `part`: what a
  /// scroller moves.
  void keepChildrenIn(Ptr<DisplayObjectContainer> part) { holder_ = std::move(part); }

 private:
  const DisplayObjectContainer& holder() const { return holder_ ? *holder_ : *this; }
  [[noreturn]] void missing(std::string_view name) const;
  void moveWithin(const Ptr<DisplayObject>& child, int32_t index);
  void takeOut(const Ptr<DisplayObject>& child, bool dispose);

  std::vector<Ptr<DisplayObject>> children_;
  Ptr<DisplayObjectContainer> holder_;
  bool touchGroup_ = false;
};

/// The plain container.
class Sprite : public DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
};

/// The first object of type T below `container`, depth first, for which `accept` holds.
template <class T>
Ptr<T> findInDepth(
    const DisplayObjectContainer& container,
    const std::function<bool(const T&)>& accept = [](const T&) { return true; }) {
  for (const auto& child : container.children()) {
    if (const auto found = std::dynamic_pointer_cast<T>(child); found && accept(*found))
      return found;
    if (const auto* inner = dynamic_cast<const DisplayObjectContainer*>(child.get())) {
      if (auto found = findInDepth<T>(*inner, accept)) return found;
    }
  }
  return nullptr;
}

}  // namespace quorral
