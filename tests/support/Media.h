#pragma once

#include <string>

namespace testsupport {

/// The path of a sound or video that FFmpeg makes from these arguments, kept below build/.
/// The name must tell the content: a file that exists is not made again.
std::string makeMedia(const std::string& name, const std::string& ffmpegArguments);

}  // namespace testsupport
