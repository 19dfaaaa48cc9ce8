#include "engine/sound/SoundFiles.h"

#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Files.h"
#include "util/Logger.h"

namespace yolkmote {

void findSoundFile(const std::string& path, Later<void(const std::string&)> callback) {
  const auto& [package, storage, cache] = runtime::folders();
  if (cache.exists(path)) {
    if (RsrcManager::getInstance().isValidFileSize(path, cache.size(path)))
      return callback(cache.resolve(path));
    Engine::attempt([&] { cache.remove(path); });
  }
  if (package.exists(path)) return callback(package.resolve(path));
  RsrcManager::getInstance().download(
      path, always([callback](const std::string& file) { callback(file); }));
}

Ptr<runtime::Sound> openSoundFile(const std::string& path, const std::string& file) {
  try {
    return runtime::Sound::stream(file);
  } catch (const runtime::DataError& error) {
    Logger::warn("unplayable sound {}", path, error);
    RsrcManager::getInstance().discard(path);
    return nullptr;
  }
}

}  // namespace yolkmote
