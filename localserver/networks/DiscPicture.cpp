#include "localserver/networks/DiscPicture.h"

namespace yolkmote::server {

runtime::Bytes discPicture(uint32_t ground, std::initializer_list<Disc> discs) {
  constexpr int32_t SIDE = 96;
  runtime::Bitmap picture(SIDE, SIDE, false, ground);
  std::vector<uint8_t> cover(SIDE * SIDE);
  for (const Disc& disc : discs) {
    for (int32_t i = 0; i < SIDE * SIDE; ++i) {
      const double inside = disc.radius - std::hypot(i % SIDE - disc.x, i / SIDE - disc.y);
      cover[i] = static_cast<uint8_t>(255 * std::clamp(inside, 0.0, 1.0));
    }
    picture.paint({cover.data(), SIDE, SIDE, SIDE}, 0, 0, disc.color);
  }
  return picture.encodePng();
}

}  // namespace yolkmote::server
