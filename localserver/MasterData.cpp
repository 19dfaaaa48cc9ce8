#include "localserver/MasterData.h"

#include <regex>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"

namespace yolkmote::server {

using runtime::toText;

MasterData::MasterData(runtime::Folder package) : package_(std::move(package)), def_(read("")) {
  if (!def_) def_ = std::make_shared<GameDef>();
}

Ptr<GameDef> MasterData::read(const std::string& locale) const {
  const auto file = package_.read("rsrc/setting/0." + locale + "dat");
  return file ? GameSetting::decode(*file) : nullptr;
}

std::optional<Bytes> MasterData::file(const std::string& name) const {
  static const std::regex form("setting\\.dat\\.((en|ko|cn|tw)\\.)?[0-9]+\\." +
                               toText(CompatibleDataIO::CURRENT_VERSION));
  std::smatch parts;
  const auto def = std::regex_match(name, parts, form) ? read(parts[1]) : nullptr;
  if (!def) return std::nullopt;
  def->version = version();
  ByteWriter out;
  CompatibleDataIO::write(out, def);
  return out.take();
}

}  // namespace yolkmote::server
