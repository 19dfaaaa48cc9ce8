#include "MasterData.h"

#include "Files.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"

namespace packer {

using runtime::Bytes;
using runtime::Value;
using yolkmote::GameDef;
namespace fs = std::filesystem;

namespace {

constexpr const char* TEXTS = "texts";

Value merge(const Value& a, const Value& b, const std::string& place = "") {
  if (a.isNull() || a == b) return b;
  if (!a.isMap() || !b.isMap()) throw std::runtime_error("two files tell " + place);
  Value::Map merged = a.asMap();
  for (const auto& [key, value] : b.asMap()) {
    Value& entry = merged[key];
    entry = merge(entry, value, place.empty() ? key : place + "." + key);
  }
  return merged;
}

Value readPart(const fs::path& file) {
  return inFile(file, [&] {
    Value part = runtime::parseJson(readFile(file));
    GameDef().set(part.asMap());  // finds its faults while the file is known
    return part;
  });
}

}  // namespace

std::vector<std::string> languagesOf(const fs::path& folder) {
  std::vector<std::string> languages;
  for (const fs::path& file : filesBelow(folder / TEXTS)) languages.push_back(file.stem().string());
  return languages;
}

std::string masterDataFile(const std::string& language) {
  return "rsrc/setting/0." + (language == "ja" ? "" : language + ".") + "dat";
}

Bytes makeMasterData(const fs::path& folder, const std::string& language) {
  Value document = Value::Map{{"locale", language}};
  for (const fs::path& file : filesBelow(folder)) {
    const bool isText = file.parent_path().filename() == TEXTS;
    if (!isText || file.stem() == language) document = merge(document, readPart(file));
  }
  const auto game = std::make_shared<GameDef>();
  game->set(document.asMap());
  runtime::ByteWriter out;
  yolkmote::CompatibleDataIO::write(out, game);
  return runtime::deflate(out.bytes());
}

}  // namespace packer
