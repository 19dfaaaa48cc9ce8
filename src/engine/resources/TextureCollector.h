#pragma once

#include <set>
#include <string>

#include "engine/resources/AssetMediator.h"
#include "platform/quorral/textures/Texture.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using quorral::Texture;

/// Gathers what a layout names and loads what is not at hand, so that the builder finds everything
/// in one table. Its static half is the texture cache of all screens. "home1@touch0_1" is a frame
/// of the atlas "home1"; any other name is a single picture.
class TextureCollector {
 public:
  /// How long a texture is kept: until the next clearing of caches, until the language changes, or
  /// until somebody clears it.
  static constexpr int32_t CACHEMODE_SCENE = 0, CACHEMODE_GLOBAL = 1, CACHEMODE_LAYOUT = 2;

  using ResourceTable = quorralbuilder::ResourceTable;
  using TextureCallback = Later<void(Ptr<Texture>)>;

  /// Loads everything that the document and its sub-layouts name. Answers within the call when all
  /// of it is in memory.
  static void preloadTextures(const Value& document, AssetMediator& mediator,
                              Later<void(Ptr<const ResourceTable>)> callback,
                              int32_t cacheMode = 0);

  /// Loads what was named already: textures as texts, or maps with a "name", among which those of
  /// the "cls" PARTICLE name a particle configuration.
  static void getTextures(const Value::List& names, Later<void(Ptr<const ResourceTable>)> callback,
                          int32_t cacheMode = 0);
  static constexpr const char* PARTICLE = "PEX";

  /// The callback gets null for a frame that its atlas lacks and for an undecodable picture.
  static void loadTexture(const std::string& name, TextureCallback callback, int32_t cacheMode = 0);
  /// The same for a callback that also takes the bitmap of which the texture was made.
  template <template <class> class Wrapped, class F>
  requires std::is_invocable_v<F&, Ptr<Texture>, Ptr<runtime::Bitmap>>
  static void loadTexture(const std::string& name, const Wrapped<F>& callback,
                          int32_t cacheMode = 0) {
    const Later<void(Ptr<Texture>, Ptr<runtime::Bitmap>)> both = callback;
    const TextureCallback one = runtime::always([both](const Ptr<Texture>& texture) {
      both(texture, texture ? texture->bitmap() : nullptr);
    });
    loadTexture(name, one, cacheMode);
  }
  static void loadTextureForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& name,
                                 TextureCallback callback, int32_t cacheMode = 0);
  /// The same for a name that is never a frame.
  static void loadTextureRsrc(const std::string& file, TextureCallback callback,
                              int32_t cacheMode = 0);
  /// One that no file holds: `make` is called unless a texture of that name is at hand.
  static void loadMade(const std::string& name, const std::function<void(TextureCallback)>& make,
                       TextureCallback callback, int32_t cacheMode = 0);
  /// The sign of a social network: 0 Twitter, 1 Facebook; null for others.
  static void loadSnsImage(int32_t snsType, const Ptr<vorel::TaskQueue>& queue,
                           TextureCallback callback);

  /// Lets go of the textures; what is on screen keeps its own.
  static void clearAll(int32_t cacheMode = 0);
  static void clearAtName(const std::string& name, int32_t cacheMode = 0);
};

}  // namespace yolkmote
