#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Bitmap.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using runtime::Ptr;

/// Packs pictures that are loaded one by one into a single texture. For each batch:
/// recreateLoadTask(), loadSubTexBitmapData() for every picture, createTextureAtlas().
class DynamicTextureAtlas {
 public:
  static constexpr int32_t MIN_SIZE = 256, MAX_SIZE = 2048;

  struct AtlasRegion {
    std::string textureName;
    runtime::PixelRect area;
    bool isPlaced = false;
  };
  /// Pictures with their places, or without one yet.
  struct Data {
    std::vector<AtlasRegion> regions;
    std::map<std::string, Ptr<runtime::Bitmap>> bitmapTable;
  };

  void recreateLoadTask() { loadQueue_ = std::make_shared<vorel::TaskQueue>(); }
  /// Takes the name of a resource, under which getTexture() then finds the picture.
  void loadSubTexBitmapData(const std::string& name);
  /// A name that is there already is ignored.
  void addSubTexBitmapData(const std::string& name, const Ptr<runtime::Bitmap>& bitmap);
  void addLoadTask(runtime::Later<void()> task) { loadQueue_->addTask(std::move(task)); }
  void completeLoadTask() { loadQueue_->taskDone(); }

  /// Loads the batch, builds, and reports one task done on `queue`. Every build packs all pictures
  /// there are; textures of an earlier build are out of date then.
  void createTextureAtlas(const Ptr<vorel::TaskQueue>& queue = nullptr);
  /// Builds at once; answers the pictures for which the largest atlas has no room, ready for
  /// setData() of another one, or null.
  std::unique_ptr<Data> recreateAtlas();
  void setData(Data data) { data_ = std::move(data); }

  bool hasTexture(const std::string& name) const { return subTextures_.count(name); }
  Ptr<quorral::Texture> getTexture(const std::string& name) const;  ///< null when there is none
  const Ptr<quorral::Texture>& atlasTexture() const { return atlasTexture_; }
  bool isCreatedAtlas() const { return isCreated_; }
  /// Called after every build.
  void setCompleteCallback(runtime::Later<void()> callback) { completed_ = std::move(callback); }

  void reset();
  void dispose();

  const runtime::Life& life() const { return life_; }

 private:
  void build();
  void pack();
  bool placeAll();

  Data data_;
  std::vector<AtlasRegion> overflow_;
  int32_t width_ = MIN_SIZE, height_ = MIN_SIZE;  ///< grow, and stay so until reset()
  Ptr<quorral::Texture> atlasTexture_;
  std::map<std::string, Ptr<quorral::Texture>> subTextures_;
  bool isCreated_ = false;
  Ptr<vorel::TaskQueue> loadQueue_ = std::make_shared<vorel::TaskQueue>();
  runtime::Later<void()> completed_;
  runtime::Life life_;
};

}  // namespace yolkmote
