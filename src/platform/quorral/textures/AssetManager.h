#pragma once

#include <map>
#include <string_view>

#include "platform/quorral/textures/TextureAtlas.h"
#include "platform/runtime/Later.h"

namespace quorral {

/// Holds what was loaded at the start, by file name without ending. Regions of atlases stand among
/// the textures; an atlas takes the place of its picture.
class AssetManager {
 public:
  /// Queues a folder of the package with everything below it.
  void enqueue(const std::string& folder);
  /// Loads what is queued, a part each frame; the progress ends with 1. A broken file is told on
  /// the debug console and left out.
  void loadQueue(runtime::Later<void(double)> onProgress);

  void addTexture(const std::string& name, Ptr<Texture> texture);
  void addTextureAtlas(const std::string& name, Ptr<TextureAtlas> atlas);
  void addObject(const std::string& name, Value object);

  /// Looks among single textures and in all atlases; null when there is none.
  Ptr<Texture> getTexture(std::string_view name) const;
  std::vector<Ptr<Texture>> getTextures(
      std::string_view prefix = "") const;  ///< in the order of the names
  std::vector<std::string> getTextureNames(std::string_view prefix = "") const;
  Ptr<TextureAtlas> getTextureAtlas(std::string_view name) const;
  Value getObject(std::string_view name) const;     ///< a parsed JSON file, or null
  std::string getXml(std::string_view name) const;  ///< the text of an XML file, or empty
  Ptr<const runtime::Bytes> getByteArray(std::string_view name) const;

 private:
  void loadPart(std::vector<std::string> files, size_t next,
                runtime::Later<void(double)> onProgress);
  void load(const std::string& path);
  void loadXml(const std::string& name, const runtime::Bytes& content);

  std::vector<std::string> queue_;
  std::map<std::string, Ptr<Texture>, std::less<>> textures_;
  std::map<std::string, Ptr<TextureAtlas>, std::less<>> atlases_;
  std::map<std::string, Value, std::less<>> objects_;
  std::map<std::string, std::string, std::less<>> xmls_;
  std::map<std::string, Ptr<const runtime::Bytes>, std::less<>> bytes_;
  runtime::Life life_;

 public:
  const runtime::Life& life() const { return life_; }
};

}  // namespace quorral
