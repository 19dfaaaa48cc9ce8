#include "scene/ar/Photo.h"

#include <cmath>
#include <numbers>

#include "engine/Engine.h"
#include "platform/quorral/textures/Texture.h"
#include "ui/kit/Parts.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

constexpr double PATIENCE_SECS = 10;

struct Pose {
  Ptr<quorral::DisplayObject> object;
  quorral::Point place;
  double scale;
  bool isVisible;

  void take() const {
    object->setX(place.x);
    object->setY(place.y);
    object->setScaleX(scale);
    object->setScaleY(scale);
    object->setVisible(isVisible);
  }
};

}  // namespace

void PhotoWait::begin(const std::string& failureKey) {
  life_.emplace();
  Engine::showLoading(classKey<PhotoWait>());
  const auto giveUp = guard(this, [this, failureKey] {
    if (!end()) return;
    tell(uiText(failureKey), "", {}, MenuConstants::VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY);
  });
  quorral::Display::current().juggler().delayCall(giveUp, PATIENCE_SECS);
}

bool PhotoWait::end() {
  if (life_) Engine::hideLoading(classKey<PhotoWait>());
  life_.reset();
  return std::ranges::any_of(Engine::sceneStack(),
                             [this](const auto& scene) { return scene.get() == &screen_; });
}

Ptr<quorral::Image> uprightImage(const Ptr<runtime::Bitmap>& still, int32_t rotation, bool facing) {
  const auto image = std::make_shared<quorral::Image>(quorral::Texture::fromBitmap(still));
  const bool isMirrored = facing && rotation != 90;
  const bool turnsLeft = isMirrored ? rotation != 180 : rotation == 180 || rotation == 270;
  image->setRotation((turnsLeft ? -0.5 : 0.5) * std::numbers::pi);
  image->setScaleY(isMirrored ? -1 : 1);
  image->setX(turnsLeft == isMirrored ? still->height() : 0);
  image->setY(turnsLeft ? still->width() : 0);
  return image;
}

Ptr<runtime::Bitmap> composePhoto(
    const Ptr<quorral::Image>& ground, quorral::Sprite& layer, double scale,
    const std::function<std::optional<quorral::Point>(const quorral::DisplayObject&)>& placeOf) {
  std::vector<Pose> onScreen;
  for (const auto& child : layer.children()) {
    onScreen.push_back({child, {child->x(), child->y()}, child->scaleX(), child->visible()});
    const auto place = placeOf(*child);
    Pose{child, place.value_or(quorral::Point()), child->scaleX() * scale, place.has_value()}
        .take();
  }
  const quorral::Rectangle area = {0, 0, std::round(ground->bounds().width),
                                   std::round(ground->bounds().height)};
  layer.addChildAt(ground, 0);
  const auto drawn = quorral::Display::current().drawToBitmap(layer, area, 1);
  ground->dispose();
  for (const Pose& pose : onScreen) pose.take();

  const auto photo = std::make_shared<runtime::Bitmap>(drawn->width(), drawn->height(), false);
  photo->copy(*drawn, drawn->bounds(), 0, 0);
  return photo;
}

}  // namespace yolkmote
