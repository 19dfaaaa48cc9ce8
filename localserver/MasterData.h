#pragma once

#include "data/compati/GameDef.h"
#include "platform/runtime/Files.h"

namespace yolkmote::server {

/// The packaged master data, as the rules that the server plays by and as files to download.
class MasterData {
 public:
  /// Without a packaged file the server knows no creatures, and plays on.
  explicit MasterData(runtime::Folder package);

  const GameDef& def() const { return *def_; }
  int32_t version() const { return def_->version; }
  /// Names a newer version: the same content under another number.
  void setVersion(int32_t version) { def_->version = version; }
  /// For the links that the server itself hands out.
  void setResourceUrl(const std::string& url) { def_->resourceUrl = url; }

  /// The content of "setting.dat.VERSION.20" or "setting.dat.LOCALE.VERSION.20"; nothing for a
  /// language that there isn't. Who asks for another version gets this one.
  std::optional<Bytes> file(const std::string& name) const;

 private:
  Ptr<GameDef> read(const std::string& locale) const;

  runtime::Folder package_;
  Ptr<GameDef> def_;
};

}  // namespace yolkmote::server
