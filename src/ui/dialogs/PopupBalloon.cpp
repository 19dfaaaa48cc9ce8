/*
 * Balloons live in a pool of two lists, idle and shown. A request takes an idle balloon, or has a
 * new layout built and shows it when that arrives. open() then fits the frame to the text, sets
 * the tip at the target and adds the sprite to the popup layer. A touch that begins on the stage
 * sends the shown balloons back to the idle list, where they wait with their sprites for the next
 * text.
 */
#include "ui/dialogs/PopupBalloon.h"

#include <algorithm>

#include "engine/Engine.h"
#include "platform/runtime/Shutdown.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {

constexpr double TIP_X = 52, TAIL = 46;  ///< the tail's tip from the left, and its height
constexpr double SIDE = 32, ABOVE = 22;  ///< room around the text
constexpr double WIDEST_TEXT = 400, LEAST_WIDTH = 170, LEAST_HEIGHT = 122;

}  // namespace

struct PopupBalloon::Pool {
  std::vector<Ptr<PopupBalloon>> idle, shown;

  static Pool& get() {
    static runtime::Lasting<Pool> pool;
    return *pool;
  }
  ~Pool() { clear(); }
  bool isShown(const std::string& text) const {
    return std::ranges::any_of(shown, [&](const auto& balloon) { return balloon->text_ == text; });
  }
  void show(const Ptr<PopupBalloon>& balloon, const std::string& text,
            const DisplayObject& target) {
    // Only the beginning of a touch closes, so the end of the touch that asked for a balloon
    // leaves it open.
    Engine::addTouchStageCallback("PopupBalloon", always([](const quorral::Touch& touch) {
                                    if (touch.phase == quorral::TouchPhase::BEGAN) get().closeAll();
                                  }));
    shown.push_back(balloon);
    balloon->open(text, target);
  }
  void closeAll() {
    // The list is emptied before the loop, so nothing called from here can disturb the iteration.
    for (const auto& balloon : std::exchange(shown, {})) {
      balloon->finishTween();
      balloon->getDisplaySprite()->removeFromParent();
      idle.push_back(balloon);
    }
  }
  // Closing first moves the shown balloons to the idle list, so one loop disposes them all.
  void clear() {
    closeAll();
    for (const auto& balloon : std::exchange(idle, {})) balloon->getDisplaySprite()->dispose();
  }
};

void PopupBalloon::fromPool(const std::string& text, const Ptr<DisplayObject>& target) {
  Pool& pool = Pool::get();
  // Only the text is compared: the same words for another target are ignored too.
  if (pool.isShown(text)) return;
  if (!pool.idle.empty()) {
    const auto balloon = pool.idle.back();
    pool.idle.pop_back();
    return pool.show(balloon, text, *target);
  }
  Engine::setupLayout("_PopupBalloon", always([text, target](const Engine::BuildResult& built) {
                        // The screen may have changed meanwhile, and the same been asked again.
                        if (!target->stage() || Pool::get().isShown(text)) return;
                        Pool::get().show(std::make_shared<PopupBalloon>(built.sprite()), text,
                                         *target);
                      }));
}

void PopupBalloon::disposeCache() {
  Pool::get().clear();
}

void PopupBalloon::open(const std::string& text, const DisplayObject& target) {
  text_ = text;
  const auto field = child<vorel::ColorTextField>("text");
  field->setWidth(WIDEST_TEXT);
  // Given the scene's full height, the text wraps at WIDEST_TEXT and can be measured; the field
  // shrinks to the balloon further down.
  field->setHeight(Engine::sceneHeight());
  field->setText(text);
  const quorral::Rectangle words = field->textBounds();
  // Words of 200 by 30 give a width of 264, and a height of 30 + 44 + 46 = 120, which is raised to
  // 122.
  const double width = std::max(words.width + 2 * SIDE, LEAST_WIDTH),
               height = std::max(words.height + 2 * ABOVE + TAIL, LEAST_HEIGHT);

  // The tip is the sprite's origin. Beside the middle of the screen the balloon opens inwards.
  const auto& layer = Engine::getPopupContainer();
  const quorral::Rectangle place = target.getBounds(layer.get());
  const double x = place.x + place.width / 2, wide = Engine::sceneWidth();
  const bool opensLeft = x > wide / 2;
  const double left = opensLeft ? TIP_X - width : -TIP_X;
  const auto& sprite = getDisplaySprite();
  // Keeps both edges on the scene. With a scene 640 wide and a balloon of 264 that opens right,
  // left is -52 and x stays within 52 and 428.
  sprite->setX(std::clamp(x, -left, wide - width - left));
  sprite->setY(std::max(place.y, height));

  const auto frame = child<quorral::Image>("frame");
  frame->setWidth(width);
  frame->setHeight(height);
  // A reused balloon may still be mirrored, so the old sign is dropped before the new one is set.
  frame->setScaleX(std::abs(frame->scaleX()) * (opensLeft ? -1 : 1));
  frame->setX(opensLeft ? TIP_X : -TIP_X);
  frame->setY(-height);
  // The words keep their lines: the field is wider than they are.
  field->setX(left + (width - WIDEST_TEXT) / 2);
  field->setY(-height);
  field->setHeight(height - TAIL);
  layer->addChild(sprite);
  startTween("show");
}

}  // namespace yolkmote
