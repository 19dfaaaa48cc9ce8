#pragma once

#include "data/compati/GameDef.h"
#include "localserver/rules/MissionPlan.h"
#include "platform/runtime/Files.h"

namespace yolkmote::server {

/// The packaged master data, as the rules that the server plays by, the texts of its letters, and
/// files to download.
class MasterData {
 public:
  /// Without a packaged file the server knows no creatures, and plays on.
  explicit MasterData(runtime::Folder package);

  const GameDef& def() const { return *def_; }
  int32_t version() const { return def_->version; }
  /// Names a newer version: the same content under another number.
  void setVersion(int32_t version) { def_->version = version; }
  /// Those of another package take the place of these, as the next version.
  void publish(runtime::Folder package);
  /// For the links that the server itself hands out.
  void setResourceUrl(const std::string& url) { def_->resourceUrl = url; }

  const IdMap<MissionPlan>& missionPlans() const { return missionPlans_; }

  /// In English where there is no such language, and the key itself where there is no such text.
  std::string text(const std::string& language, const std::string& key) const;

  /// The content of "setting.dat.VERSION.20" or "setting.dat.LOCALE.VERSION.20"; nothing for a
  /// language that there isn't. Who asks for another version gets this one.
  std::optional<Bytes> file(const std::string& name) const;

 private:
  Ptr<GameDef> read(const std::string& languagePart) const;
  void readPlans();
  const TextMap<std::string>& textsIn(const std::string& language) const;

  runtime::Folder package_;
  Ptr<GameDef> def_;
  IdMap<MissionPlan> missionPlans_;
  mutable TextMap<TextMap<std::string>> texts_;  ///< by language, once it was asked for
};

}  // namespace yolkmote::server
