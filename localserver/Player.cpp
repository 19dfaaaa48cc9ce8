/*
 * Holds the players in memory by uid and stores each in a file named after it. Saving packs the
 * fields of a Player into a map by name, and reading walks the same fields, so each field type
 * needs both a pack and an unpack. The uid must not change after add, as the map's key and the
 * file name both come from it.
 */
#include "localserver/Player.h"

#include <cstdio>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/OwnedData.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

namespace {

Value pack(const std::string& text) {
  return text;
}
Value pack(int32_t number) {
  return number;
}
Value pack(const Ptr<UserData>& data) {
  return data;
}
Value pack(const std::vector<int32_t>& numbers) {
  return Value::List(numbers.begin(), numbers.end());
}

void unpack(const Value& value, std::string& text) {
  text = value.asText();
}
void unpack(const Value& value, int32_t& number) {
  number = value.asInt();
}
void unpack(const Value& value, Ptr<UserData>& data) {
  data = value.as<UserData>();
}
void unpack(const Value& value, std::vector<int32_t>& numbers) {
  // Appends, and so relies on the list being empty, as it is in the new Player that read fills.
  for (const Value& number : value.asList()) numbers.push_back(number.asInt());
}

Player read(const runtime::Bytes& file) {
  RecordReader in(file);
  in.refuseUnknownTags();
  const Value map = CompatibleDataIO::read(in);
  Player player;
  player.fields([&](const char* name, auto& field) {
    // A field that the file lacks keeps its first value, so files from before the field was added
    // can still be read.
    if (map.has(name)) unpack(map[name], field);
  });
  if (!player.data) throw runtime::DataError("a player without data");
  return player;
}

}  // namespace

void Player::passTime(int32_t now) {
  // exchange stores the new time and returns the old one: from 100 to 160, 60 seconds pass.
  const int32_t passed = now - std::exchange(time, now);
  for (const auto& [type, slot] : data->kitchenwareMap) {
    // This may fall below zero and stays so, while abilities that reach zero are removed below.
    if (slot && slot->isCooking()) slot->restTimeSecs -= passed;
  }
  if (!data->userAbilities) return;
  for (const auto& ability : *data->userAbilities) ability->restTimeSecs -= passed;
  std::erase_if(*data->userAbilities,
                [](const auto& ability) { return ability->restTimeSecs <= 0; });
}

std::string hashPassword(const std::string& code, const std::string& password) {
  // With the code in front, one password has a different hash under each code.
  const std::string text = code + password;
  return runtime::toHex(runtime::sha256({text.begin(), text.end()}));
}

Players::Players(runtime::Folder folder) : folder_(std::move(folder)) {
  for (const std::string& name : folder_.list()) {
    if (!name.ends_with(".dat")) continue;
    try {
      const auto player = std::make_shared<Player>(read(folder_.read(name).value()));
      players_[player->data->uid] = player;
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s is damaged: %s\n", name.c_str(), error.what());
      // The new ending keeps the file out of the next start, which loads only names in ".dat".
      folder_.rename(name, name + ".damaged");
    }
  }
}

Ptr<Player> Players::find(const std::string& uiid) const {
  for (const auto& [uid, player] : players_) {
    if (player->uiid == uiid) return player;
  }
  return nullptr;
}

Ptr<Player> Players::findByTakeoverCode(const std::string& code) const {
  for (const auto& [uid, player] : players_) {
    // Players without a code have an empty one, which an empty search would otherwise match.
    if (!code.empty() && player->takeoverCode == code) return player;
  }
  return nullptr;
}

void Players::add(Ptr<Player> player) {
  // One above the highest uid, so gaps aren't filled: after 1 and 4 comes 5. It is set before
  // save, which names the file by it.
  const int32_t uid = players_.empty() ? 1 : players_.rbegin()->first + 1;
  player->data->uid = uid;
  player->data->encodedUid = 10000 + uid;
  save(*player);
  players_[uid] = std::move(player);
}

void Players::save(Player& player) const {
  Value::Map map;
  player.fields([&](const char* name, const auto& field) { map[name] = pack(field); });
  ByteWriter out;
  CompatibleDataIO::writeAny(out, map);
  folder_.write(fileName(player), out.bytes());
}

void Players::restore(Player& player) const {
  // Drops what has changed since the last save. If reading throws, the player is left as it was.
  player = read(folder_.read(fileName(player)).value());
}

std::string Players::fileName(const Player& player) {
  return runtime::toText(player.data->uid) + ".dat";
}

}  // namespace yolkmote::server
