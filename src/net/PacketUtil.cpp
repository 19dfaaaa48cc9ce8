/*
 * Creates request packets and moves into them what the device has counted since the last one. The
 * createWith functions all go through create, which fills payloadExtra by way of takeExtras; they
 * then add only their numbers or objects. Creating a packet therefore changes state: pending
 * touches leave LocalData and live on in the packet's text. A packet that is dropped unsent has to
 * pass through giveBackTouches, which parses that text and makes the touches pending again.
 */
#include "net/PacketUtil.h"

#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Shutdown.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote {

using runtime::Ptr;
using runtime::Value;

namespace {

using Words = TuvServletConstants;
using runtime::toText;

// {3, 0, 5} becomes "3,0,5", and no numbers give an empty text. Zeros stay, because the position
// of a count is its touch index.
std::string joined(const std::vector<int32_t>& numbers) {
  std::string text;
  for (const int32_t number : numbers) text += (text.empty() ? "" : ",") + toText(number);
  return text;
}

/// "send_touch:COUNT,COUNT,...-BONUS-TOTAL-STARTED" with a count for each touch index.
std::string takeTouches() {
  // The popped values are kept nowhere else here, so giveBackTouches depends on the exact order
  // and separators of this text.
  LocalData& settings = *DataStorage::getLocalData();
  const int32_t bonus = settings.popPendingBonusValues();
  const std::string counts = joined(orEmpty(settings.popPendingNums()));
  return Words::SEND_EXTRA_TOUCH + counts + "-" + toText(bonus) + "-" +
         toText(player().getSendTouchCount()) + "-" + (settings.isTouchStarted ? "1" : "0");
}

// Nothing here removes a source, so whatever it captures must stay usable as long as packets are
// created.
runtime::Lasting<std::vector<std::function<std::vector<std::string>()>>> sources;

/// What was counted on this device since the last packet, and what waits to be reported.
MaybeList<std::string> takeExtras() {
  // Leaves before anything is popped, so the counts stay pending until there is user data.
  if (!UserDataWrapper::isInitialized()) return {};
  std::vector<std::string> extras;
  if (DataStorage::getLocalData()->existsPendingNum()) extras.push_back(takeTouches());
  if (const auto event = player().getDropItemEvent()) {
    extras.push_back(Words::SEND_EXTRA_DROP + event->toString());
  }
  if (const auto event = player().getHeavenEvent()) {
    extras.push_back(Words::SEND_EXTRA_HEAVEN + event->toString());
  }
  for (const auto& source : *sources) {
    for (std::string& extra : source()) extras.push_back(std::move(extra));
  }
  // No list at all, rather than an empty one, tells that there is nothing to report.
  if (extras.empty()) return {};
  return extras;
}

}  // namespace

void PacketUtil::alsoSend(std::function<std::vector<std::string>()> source) {
  sources->push_back(std::move(source));
}

void PacketUtil::giveBackTouches(Packet& packet) {
  if (!packet.payloadExtra) return;
  const std::string key = Words::SEND_EXTRA_TOUCH;
  const auto touches = std::ranges::find_if(
      *packet.payloadExtra, [&](const std::string& extra) { return extra.starts_with(key); });
  if (touches == packet.payloadExtra->end()) return;
  // After the key, "3,0,5-20-900-1" splits into the counts 3,0,5, the bonus 20, the total 900 and
  // the started flag. Only the first two go back; the others are read afresh for the next packet.
  const auto parts = StringUtil::split(touches->substr(key.size()), '-');
  std::vector<int32_t> counts;
  for (const std::string& count : StringUtil::split(parts.at(0), ','))
    counts.push_back(runtime::toInt(count));
  LocalData& settings = *DataStorage::getLocalData();
  settings.addPendingBonusValue(runtime::toInt(parts.at(1)));
  settings.giveBackPendingNums(counts);
  // Without this the same touches would be reported twice, by this packet and by the next. A
  // second call finds nothing to give back.
  packet.payloadExtra->erase(touches);
}

Ptr<Packet> PacketUtil::create(int32_t type) {
  auto packet = std::make_shared<Packet>();
  packet->type = type;
  // Only the answer to a login tells whose counts these are.
  if (type != Words::GENERAL_INIT_AT_LOGIN) packet->payloadExtra = takeExtras();
  return packet;
}

Ptr<Packet> PacketUtil::createWithInt(int32_t type, std::vector<int32_t> numbers) {
  auto packet = create(type);
  packet->payloadInt = std::move(numbers);
  return packet;
}

namespace {
// Shared by the two variants that spread a list over both payloads. For anything but a list
// payloadObj1 stays as it was.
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
  // A list stays whole in the first payload here, unlike in createWithIntAndArrayObject.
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
