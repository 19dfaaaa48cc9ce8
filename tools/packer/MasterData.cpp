/*
 * Builds one record for each language out of JSON files and packs the records into compressed
 * binary files. readMasterData starts a record with the language's own settings, then merges in
 * the shared folder and after it the texts of that language. packMasterData adds the lists of
 * files and writes the records. All languages have to go through one call, since their common
 * version is computed from the bytes of them all.
 */
#include "MasterData.h"

#include "Files.h"
#include "Recipes.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"
#include "util/StringUtil.h"

namespace packer {

using runtime::Bytes;
using runtime::Value;
using yolkmote::GameDef;
using yolkmote::StringUtil;
namespace fs = std::filesystem;

namespace {

// A null first value gives way to the second, equal values may be told twice, and maps are merged
// key by key. Anything else throws with the dotted path: {"a": {"b": 1}} and {"a": {"b": 2}} end
// in "two files tell a.b".
Value merge(const Value& a, const Value& b, const std::string& place = "") {
  if (a.isNull() || a == b) return b;
  if (!a.isMap() || !b.isMap()) throw std::runtime_error("two files tell " + place);
  Value::Map merged = a.asMap();
  for (const auto& [key, value] : b.asMap()) {
    // A key that is new gets a null entry here, which the merge then replaces.
    Value& entry = merged[key];
    entry = merge(entry, value, place.empty() ? key : place + "." + key);
  }
  return merged;
}

/// The texts of the user interface go to their place in the record.
Value placeTexts(const Value& document) {
  Value::Map parts, texts;
  for (const auto& [key, value] : document.asMap()) (value.isText() ? texts : parts)[key] = value;
  // Merged rather than assigned, so that a "dict" of the file's own keeps its other entries beside
  // "uitext".
  return merge(parts, Value::Map{{"dict", Value::Map{{"uitext", texts}}}});
}

Value readPart(const fs::path& path, const std::string& language) {
  const Bytes bytes = readFile(path);
  const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  // Replaced in the raw text before it is parsed, so keys may hold "{lang}" as well as values.
  return runtime::parseJson(toBytes(StringUtil::replaceAll(text, "{lang}", language)));
}

void addFolder(MasterData& data, const fs::path& content, const std::string& folder) {
  if (!fs::exists(content / folder)) return;
  for (const fs::path& path : filesBelow(content / folder)) {
    const std::string file = path.lexically_relative(content).generic_string();
    try {
      const Value document = readPart(path, data.language);
      const Value part = folder == MASTER_DATA_FOLDER ? document : placeTexts(document);
      GameDef().set(part.asMap());  // finds its faults while the file is known
      // A contradiction between two files throws here and is reported under the name of the later
      // one.
      data.whole = merge(data.whole, part);
      data.parts.emplace_back(file, part);
    } catch (const std::exception& error) {
      throw std::runtime_error(file + ": " + error.what());
    }
  }
}

/// Never negative, which would mean that there is none.
int32_t versionOf(const Bytes& content) {
  // Takes four bytes of the digest and drops the lowest bit, so 0xFFFFFFFF becomes 0x7FFFFFFF, the
  // largest int32_t.
  const Bytes digest = runtime::sha256(content);
  return static_cast<int32_t>(runtime::ByteReader(digest).u32() >> 1);
}

}  // namespace

std::vector<std::string> languagesOf(const fs::path& content) {
  std::vector<std::string> languages;
  if (!fs::exists(content / TEXTS_FOLDER)) return languages;
  for (const auto& entry : fs::directory_iterator(content / TEXTS_FOLDER)) {
    if (entry.is_directory()) languages.push_back(entry.path().filename().string());
  }
  // The iterator promises no order. In the pair false sorts before true, which puts FIRST_LANGUAGE
  // in front.
  std::ranges::sort(languages, {}, [](const std::string& language) {
    return std::pair(language != FIRST_LANGUAGE, language);
  });
  return languages;
}

std::string masterDataFile(const std::string& language) {
  return "rsrc/setting/0." + (language == FIRST_LANGUAGE ? "" : language + ".") + "dat";
}

std::vector<MasterData> readMasterData(const fs::path& content) {
  const std::vector<std::string> languages = languagesOf(content);
  std::string offered;
  for (const std::string& language : languages) offered += (offered.empty() ? "" : ",") + language;
  std::vector<MasterData> all;
  for (const std::string& language : languages) {
    // This reference holds for one pass of the loop: the next emplace_back may move the elements.
    MasterData& data = all.emplace_back();
    data.language = language;
    data.whole = Value::Map{{"locale", language},
                            {"initDict", Value::Map{{"others", Value::Map{{"langs", offered}}}}}};
    addFolder(data, content, MASTER_DATA_FOLDER);
    addFolder(data, content, std::string(TEXTS_FOLDER) + "/" + language);
  }
  return all;
}

std::vector<Bytes> packMasterData(const std::vector<MasterData>& all,
                                  const std::vector<Value>& fileLists) {
  // The records are written twice: first with the version of a new GameDef, to get the bytes for
  // the digest, then with the real version.
  std::vector<runtime::Ptr<GameDef>> games;
  runtime::ByteWriter content;
  for (size_t i = 0; i < all.size(); ++i) {
    games.push_back(std::make_shared<GameDef>());
    games.back()->set(all[i].whole.asMap());
    games.back()->set({{"fileInfos", fileLists.at(i)}});
    yolkmote::CompatibleDataIO::write(content, games.back());
  }
  std::vector<Bytes> files;
  for (const auto& game : games) {
    game->version = versionOf(content.bytes());
    runtime::ByteWriter out;
    yolkmote::CompatibleDataIO::write(out, game);
    files.push_back(runtime::deflate(out.bytes()));
  }
  return files;
}

}  // namespace packer
