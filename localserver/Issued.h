#pragma once

#include "data/compati/GameDef.h"
#include "platform/runtime/Files.h"

namespace yolkmote::server {

/// All that the server has ever published, each record as it was last. Players keep what newer
/// master data takes out, and are still owed what they have paid for or earned.
///
/// It is noted in a folder, in files that are named as in a package. One that can't be read begins
/// anew, and what only it knew is taken from another language.
class Issued {
 public:
  explicit Issued(runtime::Folder notes);
  /// Of the master data in a package. The language is "en.", or nothing for the first one.
  static std::string fileOf(const std::string& language);

  void add(const runtime::Folder& package);

  const GameDef& all() const { return *all_; }
  /// As in content/server/missions.json.
  const Value& missionPlans() const { return missionPlans_; }
  /// Gives the master data of a language the goods that it lacks. No shop sells them.
  void addGoods(GameDef& def, const std::string& language) const;

 private:
  void read(const std::string& file, const Bytes& note);
  void write(const std::string& file, const Bytes& note) const;

  runtime::Folder notes_;
  TextMap<Ptr<GameDef>> byFile_;
  Ptr<GameDef> all_;
  Value missionPlans_ = Value::Map();
};

}  // namespace yolkmote::server
