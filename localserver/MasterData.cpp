/*
 * Turns a package's setting files into the data the server plays by, the texts of its letters and
 * files for download. take swaps the package and what derives from it, and must come before read,
 * which adds dropped goods from issued_. def_ stays one object throughout: publish overwrites its
 * content, so references to it remain valid.
 */
#include "localserver/MasterData.h"

#include <regex>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Constants.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using runtime::toText;

namespace {

// def_ and offered_ are used without a test for null, so a missing file becomes an empty GameDef.
Ptr<GameDef> orNone(Ptr<GameDef> def) {
  return def ? def : std::make_shared<GameDef>();
}

Bytes bytesOf(const Ptr<GameDef>& def) {
  ByteWriter out;
  CompatibleDataIO::write(out, def);
  return out.take();
}

}  // namespace

MasterData::MasterData(runtime::Folder package, runtime::Folder notes) : issued_(std::move(notes)) {
  take(std::move(package));
  def_ = orNone(read(""));
  // The game has the package's data already, and fetches others only under another version.
  const Bytes all = bytesOf(def_), digest = runtime::sha256(all);
  // Equal bytes mean that no goods were added, and the package's own version stays. Otherwise the
  // number derives from the content, so the same content has the same version after a restart. The
  // shift keeps it from being negative: 0xFFFFFFFF becomes 0x7FFFFFFF.
  if (all != bytesOf(offered_))
    def_->version = static_cast<int32_t>(runtime::ByteReader(digest).u32() >> 1);
}

void MasterData::take(runtime::Folder package) {
  issued_.add(package);
  package_ = std::move(package);
  offered_ = orNone(readOffered(""));
  missionPlans_ = readMissionPlans(issued_.missionPlans());
  // These were read from the former package.
  texts_.clear();
}

void MasterData::publish(runtime::Folder package) {
  if (!package.exists(Issued::fileOf("")))
    throw std::runtime_error("this package has no master data");
  take(std::move(package));
  const auto next = read("");
  // Counts on from the version in use, whatever the package says.
  next->version = def_->version + 1;
  next->resourceUrl = def_->resourceUrl;
  // The rules hold on to this record.
  *def_ = *next;
}

Ptr<GameDef> MasterData::readOffered(const std::string& languagePart) const {
  const auto file = package_.read(Issued::fileOf(languagePart));
  return file ? GameSetting::decode(*file) : nullptr;
}

Ptr<GameDef> MasterData::read(const std::string& languagePart) const {
  const auto def = readOffered(languagePart);
  if (def) issued_.addGoods(*def, languagePart);
  return def;
}

const TextMap<std::string>& MasterData::textsIn(const std::string& language) const {
  if (const auto known = texts_.find(language); known != texts_.end()) return known->second;
  const auto def = read(language == CommonConstants::LOCALE_JA ? "" : language + ".");
  // English itself doesn't fall back any further, which ends the recursion.
  if (!def && language != CommonConstants::LOCALE_EN) return textsIn(CommonConstants::LOCALE_EN);
  return texts_[language] = def && def->dict ? def->dict->uitext : TextMap<std::string>();
}

std::string MasterData::text(const std::string& language, const std::string& key) const {
  const TextMap<std::string>& texts = textsIn(language);
  const auto text = texts.find(key);
  return text == texts.end() ? key : text->second;
}

std::optional<Bytes> MasterData::file(const std::string& name) const {
  static const std::regex form("setting\\.dat\\.([a-z]{2}\\.)?[0-9]+\\." +
                               toText(CompatibleDataIO::CURRENT_VERSION));
  std::smatch parts;
  if (!std::regex_match(name, parts, form)) return std::nullopt;
  // The group includes its dot, as fileOf wants it: "en." from a name with a language, and empty
  // from one without.
  auto def = read(parts[1]);
  for (const char* other : {"en.", ""}) {
    if (!def) def = read(other);
  }
  if (!def) return std::nullopt;
  def->version = version();
  return runtime::deflate(bytesOf(def));
}

}  // namespace yolkmote::server
