#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// The folder of content/ that the master data is made of. What its files hold is put together to
/// one record; each may hold any part of it, such as {"yolkmoteMap": {"3": {"id": 3, "rarity":
/// 2}}}. texts/LANGUAGE.json adds what differs between the languages:
/// {"yolkmoteMap": {"3": {"name": "ベーコン"}}, "dict": {"uitext": {…}}}.
constexpr const char* MASTER_DATA_FOLDER = "master";

std::vector<std::string> languagesOf(const std::filesystem::path& folder);
/// Its place in the package.
std::string masterDataFile(const std::string& language);
/// Throws, with the name of the file and the key, for what no record has room for.
runtime::Bytes makeMasterData(const std::filesystem::path& folder, const std::string& language);

}  // namespace packer
