#pragma once

#include <set>

#include "platform/runtime/Files.h"

namespace packer {

/// The master data's list of those `files` of the package that the game takes from the server and
/// checks: what differs between the languages, and the larger things that no screen needs before
/// the login.
runtime::Value listFetchedFiles(const runtime::Folder& package, const std::set<std::string>& files,
                                const std::string& language);

}  // namespace packer
