/*
 * Reads whole files, as bytes or as JSON, and lists the files below a folder in a repeatable
 * order.
 */
#include "Files.h"

#include <algorithm>
#include <fstream>

#include "platform/runtime/Json.h"

namespace packer {

using runtime::Bytes;
namespace fs = std::filesystem;

Bytes readFile(const fs::path& path) {
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  // The file was opened at its end, so the position is its size. A file that didn't open counts as
  // empty here, and the check after reading catches it together with a short read.
  Bytes bytes(file ? static_cast<size_t>(file.tellg()) : 0);
  file.seekg(0);
  file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  if (!file) throw std::runtime_error("can't read " + path.string());
  return bytes;
}

runtime::Value readJson(const fs::path& path) {
  return runtime::parseJson(readFile(path));
}

Bytes toBytes(std::string_view text) {
  return Bytes(text.begin(), text.end());
}

std::vector<fs::path> filesBelow(const fs::path& path) {
  if (!fs::is_directory(path)) return {path};
  std::vector<fs::path> files;
  for (fs::recursive_directory_iterator entry(path), end; entry != end; ++entry) {
    if (entry->path().filename().native().starts_with('.')) {
      // Keeps the walk out of a hidden folder; skipping just its entry would still list what is
      // inside.
      entry.disable_recursion_pending();
    } else if (!entry->is_directory()) {
      files.push_back(entry->path());
    }
  }
  // The order in which a folder is walked is not specified, so without sorting, results could
  // differ between machines.
  std::ranges::sort(files, {}, &fs::path::native);  // as texts: paths take long to compare
  return files;
}

}  // namespace packer
