#include "MasterData.h"

#include "Files.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"
#include "util/StringUtil.h"

namespace packer {

using runtime::Bytes;
using runtime::Value;
using yolkmote::GameDef;
namespace fs = std::filesystem;

namespace {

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

/// With the language in place of every "{lang}".
Value readIn(const std::string& language, const fs::path& file) {
  const Bytes bytes = readFile(file);
  const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  return runtime::parseJson(toBytes(yolkmote::StringUtil::replaceAll(text, "{lang}", language)));
}

/// What a file of texts holds, as a part of the record.
Value textParts(const Value& document) {
  Value::Map parts, texts;
  for (const auto& [key, value] : document.asMap()) (value.isText() ? texts : parts)[key] = value;
  return merge(parts, Value::Map{{"dict", Value::Map{{"uitext", texts}}}});
}

/// Adds the files below the folder to the document.
Value withParts(Value document, const fs::path& folder,
                const std::function<Value(const fs::path&)>& read) {
  if (!fs::exists(folder)) return document;
  for (const fs::path& file : filesBelow(folder)) {
    document = inFile(file, [&] {
      const Value part = read(file);
      GameDef().set(part.asMap());  // finds its faults while the file is known
      return merge(document, part);
    });
  }
  return document;
}

/// Never negative, which would mean that there is none.
int32_t versionOf(const Bytes& content) {
  const Bytes digest = runtime::sha256(content);
  return static_cast<int32_t>(runtime::ByteReader(digest).u32() >> 1);
}

/// Notes for every entry below `value`, by its way such as "dict/uitext/%ok", the file it is in.
void listEntries(const Value& value, const std::string& way, const std::string& file,
                 std::map<std::string, std::string>& entries) {
  if (!value.isMap()) return void(entries[way] = file);
  for (const auto& [key, entry] : value.asMap()) {
    listEntries(entry, way.empty() ? key : way + "/" + key, file, entries);
  }
}

}  // namespace

std::vector<std::string> languagesOf(const fs::path& content) {
  std::vector<std::string> languages;
  if (!fs::exists(content / TEXTS_FOLDER)) return languages;
  for (const auto& entry : fs::directory_iterator(content / TEXTS_FOLDER)) {
    if (entry.is_directory()) languages.push_back(entry.path().filename().string());
  }
  std::ranges::sort(languages);
  return languages;
}

std::string masterDataFile(const std::string& language) {
  return "rsrc/setting/0." + (language == "ja" ? "" : language + ".") + "dat";
}

std::vector<Bytes> makeMasterData(const fs::path& content,
                                  const std::map<std::string, Value>& fileLists) {
  std::vector<runtime::Ptr<GameDef>> games;
  runtime::ByteWriter all;
  for (const auto& [language, fileList] : fileLists) {
    Value document = Value::Map{{"locale", language}, {"fileInfos", fileList}};
    document = withParts(document, content / MASTER_DATA_FOLDER,
                         [&](const fs::path& file) { return readIn(language, file); });
    document = withParts(document, content / TEXTS_FOLDER / language,
                         [&](const fs::path& file) { return textParts(readIn(language, file)); });
    games.push_back(std::make_shared<GameDef>());
    games.back()->set(document.asMap());
    yolkmote::CompatibleDataIO::write(all, games.back());
  }
  std::vector<Bytes> files;
  for (const auto& game : games) {
    game->version = versionOf(all.bytes());
    runtime::ByteWriter out;
    yolkmote::CompatibleDataIO::write(out, game);
    files.push_back(runtime::deflate(out.bytes()));
  }
  return files;
}

std::set<std::string> checkTexts(const fs::path& content, std::vector<std::string>& faults) {
  std::map<std::string, std::map<std::string, std::string>> languages;
  for (const std::string& language : languagesOf(content)) {
    auto& entries = languages[language];
    for (const fs::path& file : filesBelow(content / TEXTS_FOLDER / language)) {
      const Value texts = inFile(file, [&] { return textParts(readJson(file)); });
      listEntries(texts, "", file.lexically_relative(content).generic_string(), entries);
    }
  }
  std::set<std::string> keys;
  for (const auto& [language, entries] : languages) {
    for (const auto& [way, file] : entries) {
      constexpr std::string_view UI_TEXT = "/uitext/";
      const size_t at = way.find(UI_TEXT);
      if (at != std::string::npos) keys.insert(way.substr(at + UI_TEXT.size()));
      for (const auto& [other, theirs] : languages) {
        if (!theirs.contains(way)) faults.push_back(file + ": " + other + " lacks " + way);
      }
    }
  }
  return keys;
}

}  // namespace packer
