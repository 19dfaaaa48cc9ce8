#include "localserver/MasterData.h"

#include <regex>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Constants.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"

namespace yolkmote::server {

using runtime::toText;

MasterData::MasterData(runtime::Folder package) : package_(std::move(package)), def_(read("")) {
  if (!def_) def_ = std::make_shared<GameDef>();
  readPlans();
}

void MasterData::readPlans() {
  const auto plans = package_.read("server/missions.json");
  missionPlans_ = plans ? readMissionPlans(runtime::parseJson(*plans)) : IdMap<MissionPlan>();
}

void MasterData::publish(runtime::Folder package) {
  package_ = std::move(package);
  const auto next = read("");
  if (!next) throw std::runtime_error("this package has no master data");
  next->version = def_->version + 1;
  next->resourceUrl = def_->resourceUrl;
  // The rules hold on to this record.
  *def_ = *next;
  readPlans();
  texts_.clear();
}

Ptr<GameDef> MasterData::read(const std::string& languagePart) const {
  const auto file = package_.read("rsrc/setting/0." + languagePart + "dat");
  return file ? GameSetting::decode(*file) : nullptr;
}

const TextMap<std::string>& MasterData::textsIn(const std::string& language) const {
  if (const auto known = texts_.find(language); known != texts_.end()) return known->second;
  const auto def = read(language == CommonConstants::LOCALE_JA ? "" : language + ".");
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
  const auto def = std::regex_match(name, parts, form) ? read(parts[1]) : nullptr;
  if (!def) return std::nullopt;
  def->version = version();
  ByteWriter out;
  CompatibleDataIO::write(out, def);
  return runtime::deflate(out.take());
}

}  // namespace yolkmote::server
