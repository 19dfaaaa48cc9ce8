/*
 * Lists a folder's files by bare name, filtering on what follows the last dot but cutting at the
 * first, so "map.en.PNG" passes for "png" and comes back as "map".
 */
#include "util/FileListingHelper.h"

#include <algorithm>

namespace yolkmote {

namespace {

std::string extensionOf(const std::string& name) {
  std::string extension = name.substr(name.rfind('.') + 1);
  for (char& letter : extension) letter = static_cast<char>(std::tolower(letter));
  return extension;
}

}  // namespace

std::string FileListingHelper::stripPostfix(const std::string& name) {
  return name.substr(0, name.find('.'));
}

std::vector<std::string> FileListingHelper::getFileList(
    const runtime::Folder& folder, const std::string& path,
    const std::optional<std::vector<std::string>>& extensions) {
  std::vector<std::string> names;
  for (const std::string& name : folder.list(path)) {
    if (name.starts_with('.')) continue;
    // An empty list of extensions lets nothing through, unlike none at all.
    if (extensions && std::ranges::count(*extensions, extensionOf(name)) == 0) continue;
    names.push_back(stripPostfix(name));
  }
  return names;
}

}  // namespace yolkmote
