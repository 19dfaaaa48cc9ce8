#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// A file or folder of content/ that becomes one or more files of the package.
struct Source {
  std::filesystem::path path;
  /// The place in the package without the ending, such as "rsrc/atlas/home1".
  std::string place;

  std::string name() const { return place.substr(place.rfind('/') + 1); }
};

/// What becomes of the sources with one ending. Folders are named by an ending with "/".
struct Recipe {
  std::string_view ending;
  /// Raise it when the same source must come out differently.
  int32_t version;
  std::vector<std::string> made;  ///< the endings of the files it makes
  std::vector<runtime::Bytes> (*make)(const Source&);
};

/// What stands before the names of the frames of the atlas at that place: "atlas@" below rsrc/,
/// "folder-" below assets/, and nothing everywhere else.
std::string framePrefix(const std::string& place);

/// Null for a name that nothing is made of.
const Recipe* recipeFor(std::string_view name, bool folder);

}  // namespace packer
