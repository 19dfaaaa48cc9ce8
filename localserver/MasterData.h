#pragma once

#include "localserver/Issued.h"
#include "localserver/rules/MissionPlan.h"

namespace yolkmote::server {

/// The packaged master data, as the rules that the server plays by, the texts of its letters, and
/// files to download.
class MasterData {
 public:
  /// Without a packaged file the server knows no creatures, and plays on. In the other folder it
  /// notes what it has ever published.
  MasterData(runtime::Folder package, runtime::Folder notes);

  /// What there is, and the goods that newer data took out: whoever has one keeps it.
  const GameDef& def() const { return *def_; }
  /// What there is, alone.
  const GameDef& offered() const { return *offered_; }
  /// What there ever was. By that the players are paid and rewarded.
  const GameDef& issued() const { return issued_.all(); }
  int32_t version() const { return def_->version; }
  /// Names a newer version: the same content under another number.
  void setVersion(int32_t version) { def_->version = version; }
  /// Those of another package take the place of these, as the next version.
  void publish(runtime::Folder package);
  /// For the links that the server itself hands out.
  void setResourceUrl(const std::string& url) { def_->resourceUrl = url; }

  /// Also of those that are gone.
  const IdMap<MissionPlan>& missionPlans() const { return missionPlans_; }

  /// In English where there is no such language, and the key itself where there is no such text.
  std::string text(const std::string& language, const std::string& key) const;

  /// The content of "setting.dat.VERSION.20" or "setting.dat.LOCALE.VERSION.20". Who asks for
  /// another version gets this one; who asks for a language that there isn't gets the English
  /// texts, or the Japanese, and learns from them which there are.
  std::optional<Bytes> file(const std::string& name) const;

 private:
  Ptr<GameDef> read(const std::string& languagePart) const;
  Ptr<GameDef> readOffered(const std::string& languagePart) const;
  void take(runtime::Folder package);
  const TextMap<std::string>& textsIn(const std::string& language) const;

  runtime::Folder package_;
  Issued issued_;
  Ptr<GameDef> def_, offered_;
  IdMap<MissionPlan> missionPlans_;
  mutable TextMap<TextMap<std::string>> texts_;  ///< by language, once it was asked for
};

}  // namespace yolkmote::server
