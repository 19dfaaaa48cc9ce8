#include "common/ads/OfferwallPoints.h"

#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Shutdown.h"
#include "ui/kit/Screen.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Saturating.h"
#include "util/StoreWrapper.h"

namespace yolkmote {

namespace {

/// By the player's uid: "points tries metalBefore".
constexpr const char* OWED_STORE = "yolkmote_offerwall";
/// A server that refuses them each time would let nobody past the login.
constexpr int32_t MOST_TRIES = 5;

/// What the server owes a player.
struct Owed {
  int32_t uid = 0, points = 0;
  int32_t tries = 0;         ///< how often they were claimed
  int32_t metalBefore = -1;  ///< his free metal at the last try; -1 for none
};
runtime::Lasting<Owed> owed;

Owed readOwed(int32_t uid) {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return {.uid = uid};
  const auto fields = StringUtil::split(store.data().get(std::to_string(uid)).toText(), ' ');
  if (fields.size() != 3) return {.uid = uid};
  return {uid, runtime::toInt(fields[0]), runtime::toInt(fields[1]), runtime::toInt(fields[2])};
}

void writeOwed() {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return;
  const auto& [uid, points, tries, metalBefore] = *owed;
  const std::string fields = StringUtil::format("%1 %2 %3", points, tries, metalBefore);
  store.data().set(std::to_string(uid), points > 0 ? Value(fields) : Value());
  store.close();
}

void settleOwed(int32_t points) {
  *owed = {.uid = owed->uid, .points = std::max(owed->points - points, 0)};
  writeOwed();
}

}  // namespace

void offerwallPoints::keep(int32_t points) {
  if (points <= 0) return;
  owed->points = saturatingAdd(owed->points, points);
  writeOwed();
}

void offerwallPoints::giveBack(int32_t points) {
  owed->points = std::max(owed->points - points, 0);
  writeOwed();
}

void offerwallPoints::claim() {
  static runtime::Weak<const int32_t> running;  // as long as the connector holds the request
  if (owed->points <= 0 || !running.expired()) return;
  if (owed->tries >= MOST_TRIES) return settleOwed(owed->points);
  ++owed->tries;
  owed->metalBefore = player().getFreeMetal();
  writeOwed();
  const auto claimed = std::make_shared<const int32_t>(owed->points);
  running = claimed;
  sendUnderOverlay(
      PacketUtil::createWithInt(TuvServletConstants::GENERAL_GET_OFFERWALL_REWARD, *claimed),
      always([claimed](const Value& answer) {
        const int32_t metal = answer.at(0).asInt();
        settleOwed(*claimed);
        if (metal > 0) ResidentMenuUI_Yolkmote::addFreeMetal(metal);
        running.reset();
        claim();  // what was earned meanwhile
      }));
}

void offerwallPoints::playerReloaded() {
  if (owed->uid != player().getUid()) *owed = readOwed(player().getUid());
  if (owed->metalBefore >= 0 &&
      player().getFreeMetal() >= saturatingAdd(owed->metalBefore, owed->points))
    settleOwed(owed->points);
}

}  // namespace yolkmote
