#include "net/PacketUtil.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

using runtime::Ptr;
using runtime::Value;

namespace {

using Words = TuvServletConstants;
using runtime::toText;

std::string joined(const std::vector<int32_t>& numbers) {
  std::string text;
  for (const int32_t number : numbers) text += (text.empty() ? "" : ",") + toText(number);
  return text;
}

std::string takeTouches() {
  // Taking saves and may load anew: the settings are asked for each time.
  const std::string counts = joined(orEmpty(DataStorage::getLocalData()->popPendingNums()));
  const int32_t bonus = DataStorage::getLocalData()->popPendingBonusValues();
  return Words::SEND_EXTRA_TOUCH + counts + "-" + toText(bonus) + "-" +
         toText(player().getSendTouchCount()) + "-" +
         (DataStorage::getLocalData()->isTouchStarted ? "1" : "0");
}

/// How often each house ad was shown since the last packet.
void takeShows(std::vector<std::string>& extras, const char* key,
               std::optional<std::map<int32_t, int32_t>>& shows) {
  for (const auto& [id, count] : std::exchange(shows, {}).value_or(std::map<int32_t, int32_t>())) {
    extras.push_back(key + joined({id, count}));
  }
}

/// What was counted on this device since the last packet, and what waits to be reported.
MaybeList<std::string> takeExtras() {
  if (!UserDataWrapper::isInitialized()) return {};
  std::vector<std::string> extras;
  if (DataStorage::getLocalData()->existsPendingNum()) extras.push_back(takeTouches());
  if (const auto event = player().getDropItemEvent()) {
    extras.push_back(Words::SEND_EXTRA_DROP + event->toString());
  }
  if (const auto event = player().getHeavenEvent()) {
    extras.push_back(Words::SEND_EXTRA_HEAVEN + event->toString());
  }
  using Banners = BannerAdvertisingManager;
  if (const uint32_t shows = std::exchange(Banners::showTallowfinNum, 0)) {
    extras.push_back(Words::SEND_EXTRA_SHOW_TFBANNER + toText(shows));
  }
  takeShows(extras, Words::SEND_EXTRA_SHOW_TFBANNER_IDS, Banners::showTallowfinBannerNumMap);
  takeShows(extras, Words::SEND_EXTRA_SHOW_TFINTERSTITIAL,
            InterstitialAdvertisingManager::showTallowfinInterMap);
  if (extras.empty()) return {};
  return extras;
}

}  // namespace

Ptr<Packet> PacketUtil::create(int32_t type) {
  auto packet = std::make_shared<Packet>();
  packet->type = type;
  packet->payloadExtra = takeExtras();
  return packet;
}

Ptr<Packet> PacketUtil::createWithInt(int32_t type, std::vector<int32_t> numbers) {
  auto packet = create(type);
  packet->payloadInt = std::move(numbers);
  return packet;
}

namespace {
void setObjects(Packet& packet, const Value& object) {
  packet.payloadObj0 = object.isList() ? object.at(0) : object;
  if (object.isList()) packet.payloadObj1 = object.at(1);
}
}  // namespace

Ptr<Packet> PacketUtil::createWithObject(int32_t type, const Value& object) {
  auto packet = create(type);
  setObjects(*packet, object);
  return packet;
}

Ptr<Packet> PacketUtil::createWithIntAndObject(int32_t type, std::vector<int32_t> numbers,
                                               const Value& object) {
  auto packet = createWithInt(type, std::move(numbers));
  packet->payloadObj0 = object;
  return packet;
}

Ptr<Packet> PacketUtil::createWithIntAndArrayObject(int32_t type, std::vector<int32_t> numbers,
                                                    const Value& object) {
  auto packet = createWithInt(type, std::move(numbers));
  setObjects(*packet, object);
  return packet;
}

}  // namespace yolkmote
