/*
 * Cuts one texture into named regions as an XML document describes them. The constructor reads all
 * regions at once, and a bad one throws, so no half-filled atlas comes into being. Lookups then
 * work on a sorted map, and the regions share the GPU picture of the whole texture.
 */
#include "platform/quorral/textures/TextureAtlas.h"

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Xml.h"

namespace quorral {

namespace {

Ptr<Texture> readRegion(const Ptr<Texture>& texture, const pugi::xml_node& node) {
  // The document counts in pixels.
  const auto number = [&](const char* name) {
    // An attribute that is missing counts as 0. At scale 2, an x of 64 pixels becomes 32 points.
    return node.attribute(name).as_double() / texture->scale();
  };
  const Rectangle area = {number("x"), number("y"), number("width"), number("height")};
  // Dividing by the scale can leave the far edge a hair beyond the texture, which is let through.
  constexpr double ROUNDING = 1e-6;
  const bool inside = area.x >= 0 && area.y >= 0 && area.width > 0 && area.height > 0 &&
                      area.right() <= texture->width() + ROUNDING &&
                      area.bottom() <= texture->height() + ROUNDING;
  if (!inside) {
    throw runtime::DataError(std::string("the atlas region \"") + node.attribute("name").value() +
                             "\" leaves its texture");
  }
  const bool rotated = node.attribute("rotated").as_bool();
  const Rectangle frame = {number("frameX"), number("frameY"), number("frameWidth"),
                           number("frameHeight")};
  // Without a frame width and height the region counts as untrimmed and is its own frame. The far
  // edges are tested too, since a sum of finite numbers can overflow.
  const bool trimmed = frame.width > 0 && frame.height > 0 && std::isfinite(frame.x) &&
                       std::isfinite(frame.y) && std::isfinite(frame.right()) &&
                       std::isfinite(frame.bottom());
  return Texture::region(texture, area, trimmed ? &frame : nullptr, rotated);
}

}  // namespace

TextureAtlas::TextureAtlas(Ptr<Texture> texture, const runtime::Bytes& xml)
    : texture_(std::move(texture)) {
  const runtime::XmlDocument document(xml);
  if (std::string_view(document.root().name()) != "TextureAtlas")
    throw runtime::DataError("this document is no texture atlas");
  // When two entries have the same name, the later one stays.
  for (const pugi::xml_node& node : document.root().children("SubTexture"))
    regions_[node.attribute("name").value()] = readRegion(texture_, node);
}

Ptr<Texture> TextureAtlas::getTexture(std::string_view name) const {
  const auto found = regions_.find(name);
  return found == regions_.end() ? nullptr : found->second;
}

std::vector<Ptr<Texture>> TextureAtlas::getTextures(std::string_view prefix) const {
  std::vector<Ptr<Texture>> textures;
  // Names with a common prefix stand together in the sorted map, so the walk starts at the first
  // candidate and stops at the first name that does not match.
  for (auto i = regions_.lower_bound(prefix); i != regions_.end() && i->first.starts_with(prefix);
       ++i) {
    textures.push_back(i->second);
  }
  return textures;
}

std::vector<std::string> TextureAtlas::getNames(std::string_view prefix) const {
  std::vector<std::string> names;
  for (auto i = regions_.lower_bound(prefix); i != regions_.end() && i->first.starts_with(prefix);
       ++i) {
    names.push_back(i->first);
  }
  return names;
}

}  // namespace quorral
