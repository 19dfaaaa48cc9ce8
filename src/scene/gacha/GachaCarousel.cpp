#include "scene/gacha/GachaCarousel.h"

#include <numbers>

#include "data/compati/ShopDefs.h"
#include "ui/kit/Screen.h"
#include "ui/kit/SpriteExtractor.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

class GachaCarousel::GachaView : public UIBase {
 public:
  GachaView(Ptr<quorral::Sprite> sprite, Ptr<GachaDef> machine, const Screen& screen)
      : UIBase(std::move(sprite)),
        def(std::move(machine)),
        screen_(screen),
        picture_(part("gacha")),
        silhouette_(part("silhouette")),
        size_(getDisplaySprite()->bounds()) {
    setPicture("gacha", StringUtil::format("gacha-%1-machine_image", def->rsrc));
    setPicture("silhouette", StringUtil::format("gacha-%1-machine_silhouette", def->rsrc));
  }

  /// 0 is the front, 90 the left end. It stands on the ellipse with the middle of its lower edge.
  void setDegrees(double degrees, const quorral::Rectangle& ellipse) {
    const double angle = std::trunc(-degrees - 90) * std::numbers::pi / 180;
    const double nearness = (1 - std::sin(angle)) / 2;
    getDisplaySprite()->setX(ellipse.x + ellipse.width * (1 + std::cos(angle)) / 2 -
                             size_.width / 2);
    getDisplaySprite()->setY(ellipse.y + ellipse.height * nearness - size_.height);
    picture_->setAlpha(nearness);
    silhouette_->setAlpha(1 - nearness);
  }

  const Ptr<GachaDef> def;

 private:
  Ptr<TaskQueue> loads() const override { return screen_.tasks(); }

  const Screen& screen_;
  const Ptr<DisplayObject> picture_, silhouette_;
  const quorral::Rectangle size_;
};

void GachaCarousel::setup(Screen& screen, SpriteExtractor& machine,
                          const std::vector<Ptr<GachaDef>>& defs) {
  holder_ = screen.part<quorral::Sprite>("gachaSprite");
  ellipse_ = screen.part("positionQuad")->bounds();
  for (const auto& def : defs) {
    const auto copy =
        holder_->addChild(std::dynamic_pointer_cast<quorral::Sprite>(machine.duplicateAll()));
    views_.push_back(std::make_shared<GachaView>(copy, def, screen));
  }
  place(0);
}

Ptr<GachaDef> GachaCarousel::current() const {
  const auto count = std::ssize(views_);
  return count == 0 ? nullptr : views_[(count - to_ % count) % count]->def;
}

void GachaCarousel::turn(int32_t step) {
  from_ = std::exchange(to_, to_ + step);
  time_ = 0;
}

void GachaCarousel::advanceTime(double seconds) {
  if (time_ >= SWITCH_INTERVAL) return;
  time_ += seconds;
  place(std::lerp(from_, to_, std::min(time_ / SWITCH_INTERVAL, 1.0)));
}

void GachaCarousel::place(double turned) {
  std::vector<Ptr<DisplayObject>> farToNear;
  for (const auto& view : views_) {
    view->setDegrees((std::ssize(farToNear) + turned) * 360 / std::ssize(views_), ellipse_);
    farToNear.push_back(view->getDisplaySprite());
  }
  std::ranges::stable_sort(farToNear, {}, [](const auto& sprite) { return sprite->y(); });
  if (farToNear == holder_->children()) return;
  for (const auto& sprite : farToNear) holder_->addChild(sprite);
}

}  // namespace yolkmote
