#include "common/ads/OfferwallPoints.h"

#include "data/TimeZoneUtil.h"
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

/// By the player's uid: "points claimed metalBefore tries lastTry".
constexpr const char* OWED_STORE = "yolkmote_offerwall";
/// A server that refuses them each time leads back to the title, and would let nobody past the
/// login. So after some tries without an answer they rest between two.
constexpr int32_t TRIES_AT_ONCE = 5, REST_SECS = 3600;

/// What the server owes a player.
struct Owed {
  int32_t uid = 0, points = 0;
  int32_t claimed = 0;      ///< of them, by a claim whose answer hasn't come; 0 without one
  int32_t metalBefore = 0;  ///< his free metal at that claim
  int32_t tries = 0;        ///< how often they were claimed in vain
  int32_t lastTry = 0;      ///< the server's time in seconds
};
runtime::Lasting<Owed> owed;

Owed readOwed(int32_t uid) {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return {.uid = uid};
  const auto fields = StringUtil::split(store.data().get(std::to_string(uid)).toText(), ' ');
  if (fields.size() != 5) return {.uid = uid};
  const auto field = [&](size_t i) { return runtime::toInt(fields[i]); };
  return {uid, field(0), field(1), field(2), field(3), field(4)};
}

void writeOwed() {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return;
  const auto& [uid, points, claimed, metalBefore, tries, lastTry] = *owed;
  const std::string fields =
      StringUtil::format("%1 %2 %3 %4 %5", points, claimed, metalBefore, tries, lastTry);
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
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  if (owed->tries >= TRIES_AT_ONCE && std::abs(now - owed->lastTry) < REST_SECS) return;
  ++owed->tries;
  owed->lastTry = now;
  owed->claimed = owed->points;
  owed->metalBefore = player().getFreeMetal();
  writeOwed();
  const auto claimed = std::make_shared<const int32_t>(owed->claimed);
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
  if (owed->claimed > 0 &&
      player().getFreeMetal() >= saturatingAdd(owed->metalBefore, owed->claimed))
    settleOwed(owed->claimed);
}

}  // namespace yolkmote
