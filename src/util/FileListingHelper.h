#pragma once

#include "platform/runtime/Files.h"

namespace yolkmote {

/// Names of files without their endings.
class FileListingHelper {
 public:
  /// The name up to its first dot.
  static std::string stripPostfix(const std::string& name);
  /// What lies in a folder, hidden files left out. `extensions` are in small letters; none takes
  /// all.
  static std::vector<std::string> getFileList(
      const runtime::Folder& folder, const std::string& path,
      const std::optional<std::vector<std::string>>& extensions = {});
};

}  // namespace yolkmote
