#include "localserver/Game.h"

#include "data/compati/CompatibleDataIO.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

const Packet& noPacket() {
  static const Packet packet;
  return packet;
}

Call& playerOf(World& world, const std::string& uiid) {
  Call* call = world.findByUiid(uiid);
  require(call, "no such player");
  return *call;
}

// ---- nothing twice -------------------------------------------------------------------------

/// The last packet that was played, logins aside.
struct LastPacket {
  Bytes digest;
  bool movedGoods = false;
  std::string session;
  Bytes head;
  KEPT(LastPacket, digest, movedGoods, session, head)
};

/// The same for a packet that is sent again after a silent login, and for the next one that asks
/// for the same.
Bytes digestOf(const Packet& packet) {
  ByteWriter out;
  out.u32(static_cast<uint32_t>(packet.type));
  CompatibleDataIO::writeAny(
      out, Value::List{toList(orEmpty(packet.payloadInt)), packet.payloadObj0, packet.payloadObj1,
                       toList(orEmpty(packet.payloadExtra))});
  return runtime::sha256(out.bytes());
}

// ---- one request ---------------------------------------------------------------------------

void run(const std::vector<Topic::Hook>& hooks, Call& call) {
  for (const auto hook : hooks) hook(call);
}

/// Credits what the client has counted by itself.
void readExtras(Call& call) {
  // A packet names the touch events that are still open; those it doesn't name are over.
  call.data().dropItemEvent = call.data().heavenEvent = nullptr;
  for (const std::string& extra : orEmpty(call.packet.payloadExtra)) {
    const size_t colon = extra.find(':');
    require(colon != std::string::npos, "an extra without a key");
    const auto reader = topics().extraReaders.find(extra.substr(0, colon + 1));
    if (reader != topics().extraReaders.end()) reader->second(call, extra.substr(colon + 1));
  }
}

/// Afterwards `goodsMoved` tells of the request's own function alone.
Value handle(Call& call, const Topic::Handling& handling) {
  run(topics().hooksBefore, call);
  run(handling.before, call);
  call.world.goodsMoved = false;
  Value answer = handling.request(call);
  const bool goodsMoved = call.world.goodsMoved;
  if (answer.isList() && !handling.elements.empty()) {
    Value::List list = answer.asList();
    for (const auto& [index, element] : handling.elements) list.at(index) = element(call);
    answer = std::move(list);
  }
  run(handling.after, call);
  run(topics().hooksAfter, call);
  call.world.goodsMoved = goodsMoved;
  return answer;
}

Value logIn(Call& call, const Topic::Handling& handling) {
  call.player.sinceLogin = {};
  // Only a silent one brings touches, and it is never sent again.
  readExtras(call);
  const Value answer = handle(call, handling);
  forgetChanges(call);  // the answer is the whole record
  return answer;
}

Value playOnce(Call& call, const Topic::Handling& handling, const Game::Sending& sending,
               const Game::TurnedAway& turnedAway) {
  LastPacket& last = call.kept<LastPacket>();
  const Bytes digest = digestOf(call.packet);
  // It is another one when that one didn't come again to the lost session.
  const auto lost = turnedAway.find(last.session);
  const bool isAnother = lost != turnedAway.end() && !lost->second.contains(last.head);
  const bool wasPlayed = call.packet.relogin && digest == last.digest && !isAnother;
  require(!wasPlayed || !last.movedGoods || handling.answersAgain, "it was played already");
  if (!wasPlayed) readExtras(call);
  const Value answer = handle(call, handling);
  last = {digest, call.world.goodsMoved, sending.session, sending.head};
  tellChanges(call);
  return answer;
}

Value answer(Call& call, const Game::Sending& sending, const Game::TurnedAway& turnedAway) {
  const int32_t type = call.packet.type == Words::GENERAL_RELOGIN ? Topic::LOGIN : call.packet.type;
  const auto handling = topics().requests.find(type);
  require(handling != topics().requests.end() && handling->second.request, "unknown request");
  call.player.lastActive = now();
  return type == Topic::LOGIN ? logIn(call, handling->second)
                              : playOnce(call, handling->second, sending, turnedAway);
}

}  // namespace

Game::Game(const std::string& folder, const MasterData& masterData)
    : database_(folder), masterData_(masterData) {
  World::prepare(database_);
}

void Game::admit(const std::string& uiid, const std::string& locale) {
  World world(database_, masterData_, noPacket());
  if (world.findByUiid(uiid)) return;
  require(uiid.size() == Words::UIID_LENGTH, "no installation id");
  world.add(uiid).data().locale = locale;
  world.commit();
}

bool Game::knows(const std::string& uiid) {
  return !database_.run("SELECT uid FROM players WHERE uiid = ?", {uiid}).empty();
}

void Game::turnAway(const Sending& sending) {
  constexpr size_t MOST = 1000;  // whoever was turned away comes back at once
  if (turnedAway_.size() >= MOST) turnedAway_.clear();
  turnedAway_[sending.session].insert(sending.head);
}

Bytes Game::play(const std::string& uiid, const Packet& packet, Value::List extras,
                 const Sending& sending) {
  World world(database_, masterData_, packet);
  Call& call = playerOf(world, uiid);
  if (!extras.empty()) {
    // Newer master data: by its older ones the game may take other creatures than the server does.
    for (const auto& [id, record] : call.data().yolkmoteMap) changed(call, Part::CREATURE, id);
  }
  ByteWriter out;
  CompatibleDataIO::writeAny(out, answer(call, sending, turnedAway_));
  const Value::List untold = std::exchange(call.player.untold, {});
  extras.insert(extras.begin(), untold.begin(), untold.end());
  if (!extras.empty()) CompatibleDataIO::writeAny(out, extras);
  world.commit();
  return out.take();
}

void Game::order(const std::string& uiid, const std::string& name, const std::string& text) {
  Packet packet;
  packet.payloadObj0 = text;
  packet.payloadInt.emplace();
  for (const std::string& part : StringUtil::split(text, ',')) {
    packet.payloadInt->push_back(runtime::toInt(part));
  }
  World world(database_, masterData_, packet);
  if (topics().worldOrders.contains(name)) {
    topics().worldOrders.at(name)(world, text);
  } else if (topics().playerOrders.contains(name)) {
    topics().playerOrders.at(name)(playerOf(world, uiid));
  } else {
    refuse("unknown order " + name);
  }
  world.commit();
}

Ptr<UserData> Game::record(const std::string& uiid) {
  World world(database_, masterData_, noPacket());
  return playerOf(world, uiid).player.data;
}

Value Game::serve(Topic::Servlet servlet, const Form& form) {
  World world(database_, masterData_, noPacket());
  const Value answer = servlet(world, form);
  world.commit();
  return answer;
}

}  // namespace yolkmote::server
