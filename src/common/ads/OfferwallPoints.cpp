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

/// By the player's uid: "points claimed metalBefore".
constexpr const char* OWED_STORE = "yolkmote_offerwall";
/// A claim that finds no answer ends at the title, and would be the first request after the next
/// login. So after that many the rest waits for the next start of the program.
constexpr int32_t MOST_IN_VAIN = 3;

/// What the server owes a player.
struct Owed {
  int32_t uid = 0, points = 0;
  int32_t claimed = 0;      ///< of them, by a claim whose answer hasn't come; 0 without one
  int32_t metalBefore = 0;  ///< his free metal at that claim
  int32_t inVain = 0;       ///< claims of this run in a row; not stored
};
runtime::Lasting<Owed> owed;

Owed readOwed(int32_t uid) {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return {.uid = uid};
  const auto fields = StringUtil::split(store.data().get(std::to_string(uid)).toText(), ' ');
  if (fields.size() < 3) return {.uid = uid};
  const auto field = [&](size_t i) { return runtime::toInt(fields[i]); };
  return {uid, field(0), field(1), field(2)};
}

void writeOwed() {
  StoreWrapper store;
  if (!store.bind(OWED_STORE)) return;
  const std::string fields =
      StringUtil::format("%1 %2 %3", owed->points, owed->claimed, owed->metalBefore);
  store.data().set(std::to_string(owed->uid), owed->points > 0 ? Value(fields) : Value());
  store.close();
}

/// The server has answered for a claim, and paid for so many points.
void settleClaim(int32_t points) {
  owed->points = std::max(owed->points - points, 0);
  owed->claimed = owed->inVain = 0;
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
  if (owed->points <= 0 || owed->inVain >= MOST_IN_VAIN || !running.expired()) return;
  ++owed->inVain;
  owed->claimed = owed->points;
  owed->metalBefore = player().getFreeMetal();
  writeOwed();
  const auto claimed = std::make_shared<const int32_t>(owed->claimed);
  running = claimed;
  const auto paid = [claimed](const Value& answer) {
    const int32_t metal = answer.at(0).asInt();
    settleClaim(*claimed);
    if (metal > 0) {
      ResidentMenuUI_Yolkmote::addFreeMetal(metal);
      Screen::updateScenes();
    }
    running.reset();
    claim();  // what was earned meanwhile
  };
  // They are claimed again after the next login.
  sendUnderOverlay(
      PacketUtil::createWithInt(TuvServletConstants::GENERAL_GET_OFFERWALL_REWARD, *claimed),
      always(paid), {.refused = always([] { settleClaim(0); })});
}

/// Metal from elsewhere may have come with the login. What can't be decided falls to the player:
/// only exactly the metal of the claim counts as paid.
void offerwallPoints::playerReloaded() {
  if (owed->uid != player().getUid()) *owed = readOwed(player().getUid());
  if (owed->claimed > 0 &&
      player().getFreeMetal() == saturatingAdd(owed->metalBefore, owed->claimed))
    settleClaim(owed->claimed);
}

}  // namespace yolkmote
