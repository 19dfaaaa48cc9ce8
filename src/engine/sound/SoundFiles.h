#pragma once

#include <string>

#include "platform/runtime/Later.h"
#include "platform/runtime/Sound.h"

namespace yolkmote {

/// Calls back with the full path of a sound's file: the cached one, the packaged one or, once it is
/// here, the server's. It may be missing all the same.
void findSoundFile(const std::string& path, runtime::Later<void(const std::string&)> callback);

/// Null when the file that was found for that path holds no sound. A cached one goes then, so that
/// it comes anew the next time.
runtime::Ptr<runtime::Sound> openSoundFile(const std::string& path, const std::string& file);

}  // namespace yolkmote
