#pragma once

#include <map>
#include <string_view>

#include "platform/quorral/textures/Texture.h"

namespace quorral {

/// Named regions of one texture, read from an XML atlas.
class TextureAtlas : public runtime::Object {
 public:
  /// Throws runtime::DataError when the document is no atlas or a region leaves the texture.
  TextureAtlas(Ptr<Texture> texture, const runtime::Bytes& xml);

  Ptr<Texture> getTexture(std::string_view name) const;  ///< null when there is none
  /// By prefix, in the order of the names.
  std::vector<Ptr<Texture>> getTextures(std::string_view prefix = "") const;
  std::vector<std::string> getNames(std::string_view prefix = "") const;

 private:
  Ptr<Texture> texture_;
  std::map<std::string, Ptr<Texture>, std::less<>> regions_;
};

}  // namespace quorral
