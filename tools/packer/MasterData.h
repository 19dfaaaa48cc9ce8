#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// The folder of content/ that the master data is made of. What its files hold is put together to
/// one record; each may hold any part of it, such as {"yolkmoteMap": {"3": {"id": 3, "rarity":
/// 2}}}. "{lang}" stands for the language, as in the address of a page.
constexpr const char* MASTER_DATA_FOLDER = "master";
/// LANGUAGE/TOPIC.json in this folder adds what differs between the languages. An entry that is a
/// text is one of the user interface, any other is a part of the record:
/// {"%shop.title": "Shop", "yolkmoteMap": {"3": {"name": "Bacon"}}, "dict": {"guide": {…}}}.
constexpr const char* TEXTS_FOLDER = "texts";

/// The first one, then the others in the order of their names.
std::vector<std::string> languagesOf(const std::filesystem::path& content);
/// Its place in the package.
std::string masterDataFile(const std::string& language);

/// The master data as a language has it.
struct MasterData {
  std::string language;
  /// What each file adds, by its name in content/.
  std::vector<std::pair<std::string, runtime::Value>> parts;
  runtime::Value whole;
};

/// For each language. Throws, with the name of the file and the key, for what no record has room
/// for.
std::vector<MasterData> readMasterData(const std::filesystem::path& content);
/// The packed files. They share a version, which is made of all that they hold: whoever has another
/// one fetches the data anew.
std::vector<runtime::Bytes> packMasterData(const std::vector<MasterData>& all,
                                           const std::vector<runtime::Value>& fileLists);

}  // namespace packer
