#pragma once

#include "data/compati/Friends.h"
#include "localserver/Call.h"

namespace yolkmote::server {

class Database;
class MasterData;

/// All that one request can reach. It is one transaction: whoever is touched is read when he is
/// first asked for, and all that has changed is written together, or nothing.
class World {
 public:
  /// Makes the tables that are missing, and brings what is stored to the records of today.
  static void prepare(Database& database);

  World(Database& database, const MasterData& masterData, const Packet& packet);
  World(const World&) = delete;
  ~World();
  void commit();

  /// By public id, or by installation id; null when nobody has it.
  Call* find(int32_t encodedUid);
  Call* findByUiid(const std::string& uiid);
  /// How others see whom find() finds, without a follow state. It lies beside his record, as his
  /// last request left it, and takes a fraction of the time.
  Ptr<UserProfileData> profile(int32_t encodedUid);
  /// The oldest account first.
  std::vector<Call*> everybody();
  /// A new player.
  Call& add(const std::string& uiid);

  /// The struct of that kind (see KEPT) that belongs to nobody in particular.
  template <class T>
  T& kept() {
    return shelf().get<T>();
  }

  const MasterData& masterData;
  const GameDef& master;  ///< its rules
  /// Somebody has paid, or was given something: played again, the request would do it twice.
  bool goodsMoved = false;

 private:
  Call* load(int32_t uid);
  Call& enter(Player player);
  Shelf& shelf();

  Database& database_;
  const Packet& packet_;
  IdMap<Call> touched_;  ///< by uid
  IdMap<Bytes> asRead_;  ///< the same, once the countdowns have run: that alone is never written
  std::optional<Shelf> shelf_;
  Bytes shelfAsRead_;
};

}  // namespace yolkmote::server
