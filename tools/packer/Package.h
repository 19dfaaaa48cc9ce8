#pragma once

#include <set>

#include "platform/runtime/Files.h"

namespace packer {

/// What layouts and master data may refer to.
class Package {
 public:
  /// `texts` are the keys that there are.
  Package(const runtime::Folder& folder, std::set<std::string> texts);

  /// Also one that only the server has.
  bool hasFile(const std::string& file) const;
  /// Null when there is none.
  runtime::Value readJson(const std::string& file) const;
  /// A file, or what the game finds by a name: a skeleton, a film or a texture.
  bool hasResource(const std::string& name);
  bool hasText(const std::string& key) const { return texts_.contains(key); }
  bool hasTemplate(const std::string& name) const { return templates_.contains(name); }
  bool hasTexture(const std::string& name);
  bool hasAssetTextures(const std::string& prefix) const;

 private:
  std::set<std::string> framesOf(const std::string& atlas) const;

  const runtime::Folder& folder_;
  const std::set<std::string> texts_;
  std::set<std::string> assetTextures_, templates_;
  std::map<std::string, std::set<std::string>> atlases_;
};

}  // namespace packer
