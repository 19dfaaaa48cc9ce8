#include "scene/ar/EditUI.h"

#include <cmath>

#include "util/Logger.h"

namespace yolkmote {

namespace {

constexpr double PADDING = 60;

void put(DisplayObject& object, double x, double y) {
  object.setX(x);
  object.setY(y);
}

}  // namespace

EditUI::EditUI(const Screen& scene, Insets insets, std::function<void()> remove,
               std::function<void(const Pull&)> pulled)
    : UIBase(scene.part<quorral::Sprite>("editSprite")),
      scene_(scene),
      insets_(insets),
      frame_(part("frame")),
      remove_(part("removeBtn")),
      leftTop_(part("ctrlLeftTopBtn")),
      leftBottom_(part("ctrlLeftBottomBtn")),
      rightBottom_(part("ctrlRightBottomBtn")),
      pulled_(std::move(pulled)) {
  setVisible(false);
  onTap("removeBtn", std::move(remove));
  for (const auto& handle : {leftTop_, leftBottom_, rightBottom_}) {
    handle->addEventListener(
        quorral::TouchEvent::TOUCH,
        guard(this, [this, on = handle.get()](Event& event) { touchedCtrlBtn(*on, event); }));
  }
}

void EditUI::touchedCtrlBtn(const DisplayObject& handle, Event& event) const {
  event.stopPropagation();
  const auto* touch = static_cast<quorral::TouchEvent&>(event).getTouch(handle);
  if (!touch) return;
  try {
    pulled_(pullOf(*touch));
  } catch (const std::exception& error) {
    Logger::warn("EditUI.touchedCtrlBtn Error event:{} target:{} control:{} trace:{}", event.type,
                 framed_ ? framed_->name() : "", typeid(scene_).name(), error);
  }
}

EditUI::Pull EditUI::pullOf(const quorral::Touch& touch) const {
  const quorral::Sprite& sprite = *getDisplaySprite();
  const auto fromMiddle = [&](quorral::Point at) {
    return quorral::Point{at.x - sprite.x(), at.y - sprite.y()};
  };
  const auto now = fromMiddle(touch.getLocation(sprite.parent()));
  const auto before = fromMiddle(touch.getPreviousLocation(sprite.parent()));
  return {touch.phase, std::atan2(now.y, now.x) - std::atan2(before.y, before.x),
          std::hypot(now.x, now.y), std::hypot(before.x, before.y)};
}

void EditUI::update(const DisplayObject& framed, double width, double height) {
  framed_ = &framed.classOf();
  width += PADDING;
  height += PADDING;
  frame_->setWidth(width);
  frame_->setHeight(height);
  put(*remove_, width - insets_.remove, insets_.remove);
  put(*leftTop_, insets_.handles, insets_.handles);
  put(*leftBottom_, insets_.handles, height - insets_.handles);
  put(*rightBottom_, width - insets_.handles, height - insets_.handles);

  quorral::Sprite& sprite = *getDisplaySprite();
  put(sprite, framed.x(), framed.y());
  sprite.setPivotX(width / 2);
  sprite.setPivotY(height / 2);
  sprite.setRotation(framed.rotation());
}

}  // namespace yolkmote
