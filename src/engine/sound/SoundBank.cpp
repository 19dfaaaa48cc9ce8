#include "engine/sound/SoundBank.h"

#include "engine/resources/RsrcManager.h"
#include "platform/runtime/ByteStream.h"
#include "util/Logger.h"

namespace yolkmote {

using runtime::guard;

void SoundBank::load(const std::string& name, const std::string& path,
                     Later<void(int32_t)> callback) {
  if (!sounds_.emplace(name, nullptr).second) return callback(LOADED);
  RsrcManager::getInstance().loadByteArray(path,
                                           guard(this, [=, this](const Ptr<const Bytes>& mp3) {
                                             try {
                                               sounds_[name] = runtime::Sound::decode(*mp3);
                                             } catch (const runtime::DataError& error) {
                                               Logger::warn("unplayable sound {}", path, error);
                                               RsrcManager::getInstance().discard(path);
                                               return callback(FAILED);
                                             }
                                             callback(LOADED);
                                           }));
}

Ptr<runtime::Sound> SoundBank::find(const std::string& name) const {
  return runtime::valueAt(sounds_, name);
}

}  // namespace yolkmote
