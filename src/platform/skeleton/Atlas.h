#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/Object.h"

namespace skeleton {

using runtime::Ptr;

/// One picture of an atlas. Whoever loads the atlas sets the texture.
struct AtlasPage {
  std::string name;  ///< as the atlas text writes it, with its ending
  float width = 0, height = 0;
  Ptr<runtime::Object> texture;
};

/// A drawing on a page. `width` and `height` are those of the part that was kept, `x` and `y` its
/// left upper corner on the page, `offsetX` and `offsetY` what was cut off at its left and below.
struct AtlasRegion {
  std::string name;
  Ptr<const AtlasPage> page;
  float x = 0, y = 0, width = 0, height = 0;
  float offsetX = 0, offsetY = 0, originalWidth = 0, originalHeight = 0;
  bool rotated = false;  ///< lies a quarter turn counterclockwise on its page
};

/// From places on a whole drawing (0 to 1, from its left upper corner) to those on its page.
struct TextureMap {
  float u0 = 0, uu = 1, uv = 0;
  float v0 = 0, vu = 0, vv = 1;

  TextureMap() = default;
  explicit TextureMap(const AtlasRegion& region);
  float u(float x, float y) const { return u0 + uu * x + uv * y; }
  float v(float x, float y) const { return v0 + vu * x + vv * y; }
};

/// An atlas text: pages and the drawings on them.
class Atlas {
 public:
  /// Throws DataError for a text that is no atlas.
  explicit Atlas(std::string_view text);

  const std::vector<Ptr<AtlasPage>>& pages() const { return pages_; }
  const std::vector<AtlasRegion>& regions() const { return regions_; }
  /// Null where there is none of that name.
  const AtlasRegion* find(std::string_view name) const;

 private:
  std::vector<Ptr<AtlasPage>> pages_;
  std::vector<AtlasRegion> regions_;
  std::map<std::string, size_t, std::less<>> names_;
};

}  // namespace skeleton
