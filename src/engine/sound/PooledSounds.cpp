#include "engine/sound/PooledSounds.h"

#include "engine/sound/SoundFiles.h"

namespace yolkmote {

using runtime::guard;

void PooledSounds::load(const std::string& name, const std::string& path,
                        runtime::Later<void(int32_t)> callback) {
  if (const auto known = ids_.find(name); known != ids_.end()) return callback(known->second);
  const runtime::Later<void(int32_t)> record = guard(this, [=, this](int32_t id) {
    ids_[name] = id;
    callback(id);
  });
  findSoundFile(path, guard(this, [=, this](const std::string& file) {
                  const int32_t id = pool_->load(file, record);
                  if (id <= 0) record(id);
                }));
}

void PooledSounds::unloadAll() {
  for (const auto& [name, id] : ids_) {
    if (id > 0) pool_->unload(id);
  }
  ids_.clear();
}

}  // namespace yolkmote
