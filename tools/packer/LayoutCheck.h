#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "platform/runtime/Files.h"

namespace packer {

/// Looks for names in the packed layouts, and for sounds in the events of skeletons, that lead
/// nowhere. Each complaint names the file and the node. `texts` are the keys that there are; the
/// classes of layouts must be registered.
std::vector<std::string> checkLayouts(const std::filesystem::path& content,
                                      const runtime::Folder& package,
                                      const std::set<std::string>& texts);

}  // namespace packer
