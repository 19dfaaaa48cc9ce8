/*
 * Ties a layout to the mediator for preloading its textures, and offers static calls that load or
 * clear single textures without a collector. The cache mode goes along with each of these calls.
 */
#pragma once

#include <string>

#include "platform/quorral/textures/Texture.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using quorral::Texture;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

// A forward declaration is enough, as only a reference is held here.
class AssetMediator;

/// Gathers what a layout needs and loads it; keeps textures by cache mode.
class TextureCollector {
 public:
  // The default of 0 in the static calls below means CACHEMODE_SCENE.
  static constexpr int32_t CACHEMODE_SCENE = 0, CACHEMODE_GLOBAL = 1, CACHEMODE_LAYOUT = 2;

  TextureCollector(const Value& layout, AssetMediator& mediator);
  /// Answers within the call when everything is in memory.
  void preloadTextures(Later<void(Ptr<const quorralbuilder::ResourceTable>)> callback,
                       int32_t cacheMode);

  static void loadTexture(const std::string& name, Later<void(Ptr<Texture>)> callback,
                          int32_t cacheMode = 0);
  static void loadTextureForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& name,
                                 Later<void(Ptr<Texture>)> callback, int32_t cacheMode = 0);
  static void loadTextureRsrc(const std::string& file, Later<void(Ptr<Texture>)> callback,
                              int32_t cacheMode = 0);
  static void clearAll(int32_t cacheMode = 0);
  static void clearAtName(const std::string& name, int32_t cacheMode = 0);

 private:
  Value layout_;
  // Not owned: the mediator must outlive the collector. The reference also rules out assigning one
  // collector to another.
  AssetMediator& mediator_;
};

}  // namespace yolkmote
