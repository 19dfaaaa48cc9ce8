#include "localserver/World.h"

#include "data/compati/CompatibleDataIO.h"
#include "localserver/Database.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/NewPlayer.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

constexpr int32_t PUBLIC_ID_OFFSET = 10000;

Bytes encode(const Value& value) {
  ByteWriter out;
  CompatibleDataIO::writeAny(out, value);
  return out.take();
}

Value decode(const Value& bytes, const RecordShapes* shapes = nullptr) {
  RecordReader in(bytes.asBytes());
  in.refuseUnknownTags();
  if (shapes) in.expectShapes(*shapes);
  return CompatibleDataIO::read(in);
}

/// What was stored when records had other fields is written anew.
void renewRecords(Database& database) {
  const Bytes now = encode(toList(CompatibleDataIO::recordShapes()));
  database.run("BEGIN IMMEDIATE");
  const Value::List found = database.run("SELECT shapes FROM shapes");
  if (!found.empty() && found[0].asBytes() != now) {
    const Value shapes = decode(found[0]);
    RecordShapes before;
    for (const Value& shape : shapes.asList()) before.push_back(shape.asText());
    for (const Value& uid : database.run("SELECT uid FROM players")) {
      const Value player = database.run("SELECT player FROM players WHERE uid = ?", {uid})[0];
      try {
        database.run("UPDATE players SET player = ?, profile = NULL WHERE uid = ?",
                     {encode(decode(player, &before)), uid});
      } catch (const runtime::DataError& error) {
        std::printf("player %d can't be read: %s\n", uid.asInt(), error.what());
      }
    }
    for (const Value& kept : database.run("SELECT kept FROM world"))
      database.run("UPDATE world SET kept = ?", {encode(decode(kept, &before))});
  }
  database.run("REPLACE INTO shapes VALUES (1, ?)", {now});
  database.run("COMMIT");
}

Value pack(const Player& player) {
  return Value::Map{{"uiid", player.uiid},
                    {"data", player.data},
                    {"time", player.time},
                    {"lastActive", player.lastActive},
                    {"untold", player.untold},
                    {"kept", player.kept.pack()},
                    {"sinceLogin", player.sinceLogin.pack()}};
}

Player unpack(const Value& packed) {
  return {.uiid = packed["uiid"].asText(),
          .data = packed["data"].as<UserData>(),
          .time = packed["time"].asInt(),
          .lastActive = packed["lastActive"].asInt(),
          .untold = packed["untold"].asList(),
          .kept = Shelf(packed["kept"]),
          .sinceLogin = Shelf(packed["sinceLogin"])};
}

}  // namespace

void World::prepare(Database& database) {
  database.run(
      "CREATE TABLE IF NOT EXISTS players (uid INTEGER PRIMARY KEY, uiid TEXT NOT NULL UNIQUE, "
      "player BLOB)");
  // An earlier server had no profiles.
  if (database.run("SELECT 1 FROM pragma_table_info('players') WHERE name = 'profile'").empty())
    database.run("ALTER TABLE players ADD COLUMN profile BLOB");
  database.run("CREATE TABLE IF NOT EXISTS world (id INTEGER PRIMARY KEY, kept BLOB NOT NULL)");
  database.run("CREATE TABLE IF NOT EXISTS shapes (id INTEGER PRIMARY KEY, shapes BLOB NOT NULL)");
  renewRecords(database);
}

World::World(Database& database, const MasterData& masterData, const Packet& packet)
    : masterData(masterData), master(masterData.def()), database_(database), packet_(packet) {
  database_.run("BEGIN IMMEDIATE");
}

World::~World() {
  database_.rollBack();
}

void World::commit() {
  for (auto& [uid, call] : touched_) {
    const Bytes packed = encode(pack(call.player));
    if (packed == asRead_[uid]) continue;
    database_.run("UPDATE players SET uiid = ?, player = ?, profile = ? WHERE uid = ?",
                  {call.player.uiid, packed, encode(profileOf(call)), uid});
  }
  if (const Bytes packed = shelf_ ? encode(shelf_->pack()) : Bytes(); packed != shelfAsRead_)
    database_.run("REPLACE INTO world VALUES (1, ?)", {packed});
  database_.run("COMMIT");
}

Call* World::find(int32_t encodedUid) {
  return encodedUid > PUBLIC_ID_OFFSET ? load(encodedUid - PUBLIC_ID_OFFSET) : nullptr;
}

Call* World::findByUiid(const std::string& uiid) {
  const Value::List found = database_.run("SELECT uid FROM players WHERE uiid = ?", {uiid});
  return found.empty() ? nullptr : load(found[0].asInt());
}

Ptr<UserProfileData> World::profile(int32_t encodedUid) {
  const int32_t uid = encodedUid - PUBLIC_ID_OFFSET;
  if (const auto known = touched_.find(uid); known != touched_.end())
    return profileOf(known->second);
  const Value::List found = database_.run("SELECT profile FROM players WHERE uid = ?", {uid});
  if (found.empty()) return nullptr;
  if (!found[0].asBytes().empty()) return decode(found[0]).as<UserProfileData>();
  Call& call = *load(uid);
  asRead_.erase(uid);  // an earlier server wrote no profile: it is written now
  return profileOf(call);
}

std::vector<Call*> World::everybody() {
  std::vector<Call*> all;
  for (const Value& uid : database_.run("SELECT uid FROM players ORDER BY uid")) {
    all.push_back(load(uid.asInt()));
  }
  return all;
}

Call& World::add(const std::string& uiid) {
  const auto data = std::make_shared<UserData>();
  data->uid =
      database_.run("INSERT INTO players (uiid) VALUES (?) RETURNING uid", {uiid}).at(0).asInt();
  data->encodedUid = PUBLIC_ID_OFFSET + data->uid;
  Call& call = enter({.uiid = uiid, .data = data, .time = now(), .lastActive = now()});
  equipNewPlayer(call);
  return call;
}

Call* World::load(int32_t uid) {
  if (const auto known = touched_.find(uid); known != touched_.end()) return &known->second;
  const Value::List found = database_.run("SELECT player FROM players WHERE uid = ?", {uid});
  if (found.empty()) return nullptr;
  Call& call = enter(unpack(decode(found[0])));
  // Less than nothing when the clock was put back.
  const int32_t until = now(), passed = std::max(until - std::exchange(call.player.time, until), 0);
  const bool moved = goodsMoved;
  for (const auto countdown : topics().countdowns) countdown(call, passed);
  goodsMoved = moved;  // what countdowns give is no part of the request
  asRead_[uid] = encode(pack(call.player));
  return &call;
}

Call& World::enter(Player player) {
  const int32_t uid = player.data->uid;
  return touched_.emplace(uid, Call{std::move(player), *this, master, packet_}).first->second;
}

Shelf& World::shelf() {
  if (!shelf_) {
    const Value::List found = database_.run("SELECT kept FROM world");
    if (!found.empty()) shelfAsRead_ = found[0].asBytes();
    shelf_.emplace(found.empty() ? Value() : decode(found[0]));
  }
  return *shelf_;
}

}  // namespace yolkmote::server
