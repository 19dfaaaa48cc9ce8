#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// Its files lie in rsrc/; another language's own lie in rsrc_LANGUAGE/.
constexpr const char* FIRST_LANGUAGE = "ja";
/// The same file or place for a language.
std::string placeIn(const std::string& language, const std::string& place);
/// Whether the drawing has elements with the attribute systemLanguage. It is then drawn once for
/// each language, with that one's or else the English ones.
bool hasWords(const runtime::Bytes& drawing);

/// A file or folder of content/ that becomes one or more files of the package.
struct Source {
  std::filesystem::path path;
  /// The place in the package without the ending, such as "rsrc/atlas/home1".
  std::string place;
  std::string language = FIRST_LANGUAGE;  ///< of the words in its drawings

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
