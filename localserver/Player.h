#pragma once

#include "data/compati/UserData.h"
#include "platform/runtime/Files.h"

namespace yolkmote::server {

/// An account with all that it keeps on the server.
struct Player {
  std::string uiid;
  Ptr<UserData> data;
  int32_t time = 0;  ///< game-clock second up to which the countdowns in data have run
  std::vector<int32_t> delusions;  ///< game-clock seconds at which each is ready
  std::string takeoverCode;        ///< empty: none issued
  std::string takeoverPassword;    ///< its hash

  /// All that lasts, by name: what a file doesn't have keeps its first value.
  void fields(auto visit) {
    visit("uiid", uiid);
    visit("data", data);
    visit("time", time);
    visit("delusions", delusions);
    visit("takeoverCode", takeoverCode);
    visit("takeoverPassword", takeoverPassword);
  }

  /// Runs the countdowns up to a game-clock second.
  void passTime(int32_t now);
};

/// What is kept of a takeover password.
std::string hashPassword(const std::string& code, const std::string& password);

/// Every player, each in a file of its own.
class Players {
 public:
  /// Reads them all. A damaged file is put aside.
  explicit Players(runtime::Folder folder);

  /// Null when nobody has the id.
  Ptr<Player> find(const std::string& uiid) const;
  Ptr<Player> findByTakeoverCode(const std::string& code) const;
  /// Gives the player the next free number.
  void add(Ptr<Player> player);
  void save(Player& player) const;
  /// Takes back what was changed since the last save.
  void restore(Player& player) const;

 private:
  static std::string fileName(const Player& player);

  runtime::Folder folder_;
  IdMap<Ptr<Player>> players_;  ///< by uid
};

}  // namespace yolkmote::server
