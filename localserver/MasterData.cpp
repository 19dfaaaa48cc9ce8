#include "localserver/MasterData.h"

#include "data/compati/CompatibleDataIO.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using runtime::toText;

namespace {
constexpr size_t LARGEST_FILE = 256 << 20;
}

MasterData::MasterData(runtime::Folder package) : package_(std::move(package)), def_(read("")) {
  if (!def_) def_ = std::make_shared<GameDef>();
}

Ptr<GameDef> MasterData::read(const std::string& locale) const {
  auto file = package_.read("rsrc/setting/0." + locale + "dat");
  if (!file) return nullptr;
  const bool isPacked = file->size() > 1 && file->at(0) == 0x78 && file->at(1) == 0xDA;
  if (isPacked) file = runtime::inflate(*file, LARGEST_FILE);
  RecordReader in(*file);
  return CompatibleDataIO::read(in).as<GameDef>();
}

std::optional<Bytes> MasterData::file(const std::string& name) const {
  const std::string end = toText(version()) + "." + toText(CompatibleDataIO::CURRENT_VERSION);
  for (const char* locale : {"", "en.", "ko.", "cn.", "tw."}) {
    if (name != std::string("setting.dat.") + locale + end) continue;
    const auto def = read(locale);
    if (!def) break;
    def->version = version();
    ByteWriter out;
    CompatibleDataIO::write(out, def);
    return out.take();
  }
  return std::nullopt;
}

}  // namespace yolkmote::server
