#include "ui/kit/RoundPicture.h"

#include <algorithm>
#include <cmath>

#include "common/YolkmoteUtil.h"
#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

namespace {

/// Where the line begins and ends, from the middle, in parts of the side.
constexpr double LINE_FROM = 0.42, LINE_TO = 0.46;
constexpr uint8_t COCOA[] = {0x4A, 0x33, 0x28, 0xFF};

}  // namespace

runtime::Ptr<quorral::Texture> roundPicture(const runtime::Ptr<quorral::Texture>& picture) {
  if (!picture) return nullptr;
  const runtime::Bitmap& whole = *picture->bitmap();
  const int32_t side = std::min(whole.width(), whole.height());
  const auto round = std::make_shared<runtime::Bitmap>(side, side);
  round->copy(whole, {(whole.width() - side) / 2, (whole.height() - side) / 2, side, side}, 0, 0);

  const double middle = (side - 1) / 2.0;
  uint8_t* pixel = round->data();
  for (int32_t y = 0; y < side; ++y) {
    for (int32_t x = 0; x < side; ++x, pixel += 4) {
      const double distance = std::sqrt((x - middle) * (x - middle) + (y - middle) * (y - middle));
      const double line = std::clamp(distance - LINE_FROM * side + 0.5, 0.0, 1.0);
      if (line == 0) continue;
      const double inside = std::clamp(LINE_TO * side - distance + 0.5, 0.0, 1.0);
      for (int32_t i = 0; i < 4; ++i)
        pixel[i] = static_cast<uint8_t>((pixel[i] + (COCOA[i] - pixel[i]) * line) * inside);
    }
  }
  return quorral::Texture::fromBitmap(round);
}

void loadRoundPicture(const runtime::Bytes& file,
                      runtime::Later<void(runtime::Ptr<quorral::Texture>)> callback) {
  const auto make = [&file](const TextureCollector::TextureCallback& made) {
    YolkmoteUtil::loadByteArray2Texture(file, runtime::always([made](const Ptr<Texture>& texture) {
                                          made(roundPicture(texture));
                                        }));
  };
  // It has no name but its content.
  TextureCollector::loadMade("picture:" + std::string(file.begin(), file.end()), make,
                             std::move(callback));
}

}  // namespace yolkmote
