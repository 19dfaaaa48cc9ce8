#include "vorel/display/GeneralGauge.h"

namespace vorel {

const runtime::ClassInfo& GeneralGauge::classInfo() {
  using G = GeneralGauge;
  static const runtime::ClassInfo info =
      runtime::Describe<G>("vorel.display.GeneralGauge", Sprite::classInfo())
          .constructor<Ptr<Texture>>()
          .constructor<Ptr<Texture>, double>()
          .property("percent", &G::percent, &G::setPercent)
          .property("horizontal", &G::horizontal, &G::setHorizontal)
          .property("fromLeft", &G::fromLeft, &G::setFromLeft)
          .property("fromUp", &G::fromUp, &G::setFromUp)
          .property("texture", &G::texture, &G::setTexture)
          .property("color", &G::color, &G::setColor);
  return info;
}

GeneralGauge::GeneralGauge(Ptr<Texture> texture, double percent)
    : picture_(addChild(std::make_shared<quorral::Image>(std::move(texture)))), percent_(percent) {
  layout();
}

void GeneralGauge::setTexture(Ptr<Texture> texture) {
  if (!texture) return;
  picture_->setTexture(std::move(texture));
  layout();
}

void GeneralGauge::layout() {
  if (!texture()) return;
  const double width = texture()->width(), height = texture()->height();
  // Not a number is empty too.
  const double shown = percent_ > 0 ? std::min(percent_, 1.0) : 0;
  const double left = horizontal_ && fromLeft_ ? width * (1 - shown) : 0;
  const double top = !horizontal_ && fromUp_ ? height * (1 - shown) : 0;
  // A tile of the texture's own size that begins outside: the picture is a window onto it.
  picture_->setTileGrid(quorral::Rectangle{-left, -top, width, height});
  picture_->readjustSize(horizontal_ ? width * shown : width,
                         horizontal_ ? height : height * shown);
  picture_->setX(left);
  picture_->setY(top);
}

}  // namespace vorel
