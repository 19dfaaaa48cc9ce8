#include "support/Media.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace testsupport {

std::string makeMedia(const std::string& name, const std::string& ffmpegArguments) {
  const std::filesystem::path folder = "build/media";
  const std::filesystem::path file = folder / name;
  if (std::filesystem::exists(file)) return file;
  std::filesystem::create_directories(folder);
  // Several tests may make the same file at once.
  const std::filesystem::path unfinished = folder / (std::to_string(getpid()) + "-" + name);
  const std::string command =
      "ffmpeg -nostdin -v error -y " + ffmpegArguments + " " + unfinished.string();
  if (std::system(command.c_str()) != 0) throw std::runtime_error("failed: " + command);
  std::filesystem::rename(unfinished, file);
  return file;
}

}  // namespace testsupport
