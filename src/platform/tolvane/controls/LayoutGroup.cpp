/*
 * Sizes a container from its children and places them if it has a layout. Changes only invalidate;
 * refresh then validates the children, lets arrange measure and place them and settle the group's
 * size, and fits the background to that size last. The background is a child too, but items()
 * leaves it out, so it counts neither in measuring nor in the layout.
 */
#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

const runtime::ClassInfo& LayoutGroup::classInfo() {
  using G = LayoutGroup;
  static const runtime::ClassInfo info =
      runtime::Describe<G>("tolvane.controls.LayoutGroup", Control::classInfo())
          .property("layout", &G::layout, &G::setLayout)
          .property("backgroundSkin", &G::backgroundSkin, &G::setBackgroundSkin);
  return info;
}

LayoutGroup::LayoutGroup() {
  const auto onChildren = [this](Event& event) {
    const auto* child = dynamic_cast<DisplayObject*>(event.target);
    // Only events about a direct child count, not those about objects further down. What changes
    // during the group's own validation does not ask for another one.
    if (child && child->parent() == this && !isValidating()) invalidate();
  };
  addEventListener(Event::ADDED, onChildren);
  addEventListener(Event::REMOVED, onChildren);
}

void LayoutGroup::setLayout(Ptr<Layout> layout) {
  if (layout_) layout_->removeEventListener(Event::CHANGE, layoutListener_);
  layout_ = std::move(layout);
  if (layout_) {
    layoutListener_ =
        layout_->addEventListener(Event::CHANGE, runtime::guard(this, [this] { invalidate(); }));
  }
  invalidate();
}

void LayoutGroup::setBackgroundSkin(Ptr<DisplayObject> skin) {
  if (backgroundSkin_) backgroundSkin_->removeFromParent();
  backgroundSkin_ = std::move(skin);
  if (backgroundSkin_) addPart(backgroundSkin_, 0);
  invalidate();
}

std::vector<Ptr<DisplayObject>> LayoutGroup::items() const {
  std::vector<Ptr<DisplayObject>> items;
  for (const auto& child : children()) {
    if (child != backgroundSkin_) items.push_back(child);
  }
  return items;
}

void LayoutGroup::refresh() {
  for (const auto& item : items()) {
    if (auto* control = dynamic_cast<Control*>(item.get())) control->validate();
  }
  arrange();
  if (backgroundSkin_) fit(*backgroundSkin_, size().width, size().height);
}

void LayoutGroup::arrange() {
  const auto all = items();
  if (!layout_) {
    // From the origin on, so that a margin before the first child counts.
    Size reach = {room_.width.value_or(0), room_.height.value_or(0)};
    for (const auto& item : all) {
      const Rectangle bounds = item->getBounds(this);
      reach = {std::max(reach.width, bounds.right()), std::max(reach.height, bounds.bottom())};
    }
    return resize(reach);
  }
  std::vector<Size> sizes;
  for (const auto& item : all) {
    const Rectangle bounds = item->getBounds(this);
    sizes.push_back({bounds.width, bounds.height});
  }
  // A size of its own goes before the room offered from outside; with neither, the side stays
  // without a value.
  const Layout::Box box = {ownWidth() ? ownWidth() : room_.width,
                           ownHeight() ? ownHeight() : room_.height};
  const auto arrangement = layout_->arrange(sizes, box);
  for (size_t i = 0; i < all.size(); ++i) {
    const Rectangle& place = arrangement.places[i];
    // An object that already has the size of its place is not resized. Where one is, fit validates
    // it at once, so that the bounds read next are the new ones.
    if (place.width != sizes[i].width || place.height != sizes[i].height)
      fit(*all[i], place.width, place.height);
    // Moves by a difference, because an object's bounds need not begin at its x: with x 50,
    // bounds.x 30 and place.x 0 it goes to 20, and its left edge lies at 0.
    const Rectangle bounds = all[i]->getBounds(this);
    all[i]->setX(all[i]->x() + place.x - bounds.x);
    all[i]->setY(all[i]->y() + place.y - bounds.y);
  }
  resize(arrangement.size);
}

void fit(DisplayObject& object, double width, double height) {
  object.setWidth(width);
  object.setHeight(height);
  if (auto* control = dynamic_cast<Control*>(&object)) control->validate();
}

}  // namespace tolvane
