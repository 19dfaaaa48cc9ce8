#pragma once

#include "data/compati/GameDef.h"
#include "data/compati/Packet.h"
#include "localserver/Player.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

/// One request of a player, with all that its function works on.
struct Call {
  const Packet& packet;
  Player& player;
  const GameDef& master;
  Value::List extras = {};  ///< sent behind the answer

  UserData& data() const { return *player.data; }
  /// An integer or the text that came with the request. Throws when there is none.
  int32_t number(size_t index = 0) const;
  const std::string& text() const { return packet.payloadObj0.asText(); }
  /// Adds an extra: the key with a number behind it, or a list of the key and a value.
  void tell(const std::string& key, int32_t value) {
    extras.push_back(key + runtime::toText(value));
  }
  void tell(const std::string& key, const Value& value) {
    extras.push_back(Value::List{key, value});
  }
};

/// What answers each packet type. A function changes the player as it likes; when it throws, the
/// client is told that the request was invalid.
using RequestTable = std::map<int32_t, Value (*)(Call&)>;

// One for each topic; every source file of requests adds its own.
void addLoginRequests(RequestTable& table);
void addHomeRequests(RequestTable& table);

/// Credits what the client has counted by itself, then answers the request. An unknown one is
/// answered with null.
Value answer(Call& call);

/// For requests whose answer nobody reads.
Value nothing(Call& call);

// ---- shared by requests --------------------------------------------------------------------
int32_t now();  ///< game-clock seconds
/// From `least` to `most`, both included.
int32_t draw(int32_t least, int32_t most);
Ptr<UserData> newPlayer(const GameDef& master);
/// Past the first login and the tutorial, with all features.
void makeVeteran(UserData& data, const GameDef& master);
Ptr<TouchInfo> drawTouchInfo(const GameDef& master);

}  // namespace yolkmote::server
