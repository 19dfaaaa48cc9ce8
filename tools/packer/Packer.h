#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace packer {

struct Report {
  int32_t made = 0;     ///< files written
  int32_t removed = 0;  ///< files whose source is gone
  /// What went wrong, each beginning with the file of content/ that it is about.
  std::vector<std::string> faults;
};

/// Makes the package from the content. Files whose source is as it was in the last run stay.
Report pack(const std::filesystem::path& content, const std::filesystem::path& package);

}  // namespace packer
