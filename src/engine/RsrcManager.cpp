/*
 * Gives the program its one resource manager. The loaders take a path and a callback, write the
 * path to the debug log and return. No state is kept between calls: isLoading answers false, the
 * trace text is empty, and a locale comes back as it was given.
 */
#include "engine/RsrcManager.h"

#include "engine/Logger.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

RsrcManager& RsrcManager::getInstance() {
  // Built at the first call, which C++ makes once even with several threads, and kept until the
  // program ends.
  static RsrcManager manager;
  return manager;
}
void RsrcManager::loadBitmapData(const std::string& path, Later<void(Ptr<runtime::Bitmap>)>) {
  Logger::debug("missing: loadBitmapData {}", path);
}
void RsrcManager::loadByteArray(const std::string& path, Later<void(Ptr<const runtime::Bytes>)>) {
  Logger::debug("missing: loadByteArray {}", path);
}
void RsrcManager::loadLayoutData(const std::string& path, Later<void(Value)>) {
  Logger::debug("missing: loadLayoutData {}", path);
}
void RsrcManager::download(const std::string& path, Later<void(std::string)>) {
  Logger::debug("missing: download {}", path);
}
void RsrcManager::loadParticle(const std::string& path,
                               Later<void(std::string, Ptr<quorral::Texture>)>) {
  Logger::debug("missing: loadParticle {}", path);
}
bool RsrcManager::isLoading() const {
  return false;
}
void RsrcManager::cancelLoading() {}
void RsrcManager::clearCache() {}
std::string RsrcManager::getTraceString() {
  return "";
}
std::string RsrcManager::getRsrcLocale(const std::string& locale) {
  return locale;
}

}  // namespace yolkmote
