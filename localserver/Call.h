#pragma once

#include "data/compati/GameDef.h"
#include "data/compati/Packet.h"
#include "localserver/Player.h"

namespace yolkmote::server {

class World;

/// One request, as it concerns one player. Every rule takes a Call, so the same rule serves the
/// player who asks and the others that his request touches:
///
///   Call* other = call.other(call.number());
///   require(other, "no such player");
///   pay(call, present);
///   postPresent(*other, present, "Enjoy!");
struct Call {
  Player player;
  World& world;
  const GameDef& master;
  const Packet& packet;

  UserData& data() const { return *player.data; }

  /// What came with the request or order. Each throws when there is none.
  int32_t number(size_t index = 0) const { return numbers().at(index); }
  const std::vector<int32_t>& numbers() const { return orEmpty(packet.payloadInt); }
  const std::string& text() const { return packet.payloadObj0.asText(); }

  /// The player's struct of that kind (see KEPT): for good, or begun anew at each login.
  template <class T>
  T& kept() {
    return player.kept.get<T>();
  }
  template <class T>
  T& sinceLogin() {
    return player.sinceLogin.get<T>();
  }

  /// The player with that public id, his countdowns run; null when there is none.
  Call* other(int32_t encodedUid) const;

  // Extras go behind the player's next answer: this one, if the request is his.
  /// The key with a number or a text behind it.
  void tell(const std::string& key, int32_t number);
  void tellText(const std::string& key, const std::string& text);
  /// Likewise, unless that is what this login was told last.
  void tellIfNew(const std::string& key, const std::string& text);
  /// A list of the key and a value.
  void tell(const std::string& key, const Value& value);
  void tellExtra(Value extra) { player.untold.push_back(std::move(extra)); }

  /// The text of content/texts/LANGUAGE/server.json under that key.
  std::string inHisLanguage(const std::string& key) const;
};

/// Ends the request as invalid; nothing has changed then, for any player.
[[noreturn]] void refuse(const std::string& why);
template <class Truth>
void require(const Truth& holds, const char* otherwise) {
  if (!holds) refuse(otherwise);
}

template <class T>
Value::List toList(const std::vector<T>& elements) {
  return {elements.begin(), elements.end()};
}

}  // namespace yolkmote::server
