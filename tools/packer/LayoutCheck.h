#pragma once

#include "Package.h"

namespace packer {

/// Looks for names in the layouts of the folder, and for sounds in the events of skeletons, that
/// lead nowhere in the package. Each complaint names the file and the node. The classes of layouts
/// must be registered.
void checkLayouts(const std::filesystem::path& content, const runtime::Folder& folder,
                  Package& package, std::vector<std::string>& faults);

}  // namespace packer
