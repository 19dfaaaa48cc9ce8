/*
 * Keeps the layout and the mediator it is built with and answers a preload at once. The static
 * loaders write the requested name to the debug log and return; the clearing calls have no state
 * to work on.
 */
#include "engine/TextureCollector.h"

#include "engine/Logger.h"

namespace yolkmote {

TextureCollector::TextureCollector(const Value& layout, AssetMediator& mediator)
    : layout_(layout), mediator_(mediator) {}
void TextureCollector::preloadTextures(
    Later<void(Ptr<const quorralbuilder::ResourceTable>)> callback, int32_t) {
  // The callback runs before this returns. It gets an empty table, not null, so it can use the
  // pointer unchecked.
  callback(std::make_shared<const quorralbuilder::ResourceTable>());
}
void TextureCollector::loadTexture(const std::string& name, Later<void(Ptr<Texture>)>, int32_t) {
  Logger::debug("missing: loadTexture {}", name);
}
void TextureCollector::loadTextureForTask(const Ptr<vorel::TaskQueue>&, const std::string& name,
                                          Later<void(Ptr<Texture>)>, int32_t) {
  Logger::debug("missing: loadTextureForTask {}", name);
}
void TextureCollector::loadTextureRsrc(const std::string& file, Later<void(Ptr<Texture>)>,
                                       int32_t) {
  Logger::debug("missing: loadTextureRsrc {}", file);
}
void TextureCollector::clearAll(int32_t) {}
void TextureCollector::clearAtName(const std::string&, int32_t) {}

}  // namespace yolkmote
