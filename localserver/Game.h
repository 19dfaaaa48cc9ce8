#pragma once

#include "data/compati/Constants.h"
#include "localserver/Database.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"

namespace yolkmote::server {

/// Plays requests and orders by the rules of all topics. Each call is one transaction: when it
/// throws, nothing has changed.
class Game {
 public:
  Game(const std::string& folder, const MasterData& masterData);

  /// Makes the account where there is none.
  void admit(const std::string& uiid, const std::string& locale = CommonConstants::LOCALE_JA);
  bool knows(const std::string& uiid);
  /// How a packet came. It comes so again when the game has waited in vain for the answer.
  struct Sending {
    std::string session;
    Bytes head;  ///< its first block, enciphered; no other begins so
  };
  /// The heads of those that came to a session after it was lost, by session.
  using TurnedAway = TextMap<std::set<Bytes>>;
  /// The answer and, where there are any, its extras, as they travel. `extras` are the caller's.
  Bytes play(const std::string& uiid, const Packet& packet, Value::List extras = {},
             const Sending& sending = {});
  /// The session is lost. The game logs in silently, and sends the packet once more.
  void turnAway(const Sending& sending);
  /// `uiid` matters only for an order that concerns a player.
  void order(const std::string& uiid, const std::string& name, const std::string& text);
  /// As it is now.
  Ptr<UserData> record(const std::string& uiid);
  Value serve(Topic::Servlet servlet, const Form& form);

 private:
  Database database_;
  const MasterData& masterData_;
  TurnedAway turnedAway_;
};

}  // namespace yolkmote::server
