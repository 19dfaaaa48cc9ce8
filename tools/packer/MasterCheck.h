#pragma once

#include "MasterData.h"
#include "Package.h"

namespace packer {

/// The keys of all texts of the user interface.
std::set<std::string> textsOf(const std::vector<MasterData>& all);

/// Looks for ids, pictures, sounds and pages that the master data names and that there aren't, and
/// for more than the recipe book has places for. Each complaint begins with the file that tells it.
void checkMasterData(const std::vector<MasterData>& all, Package& package,
                     std::vector<std::string>& faults);

/// Looks for what one language has and another lacks: texts, its name, and its title.
void checkLanguages(const std::vector<MasterData>& all, Package& package,
                    std::vector<std::string>& faults);

}  // namespace packer
