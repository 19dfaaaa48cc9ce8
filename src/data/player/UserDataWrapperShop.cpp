/*
 * Keeps the limits on what the player may buy, receive or give to friends, along with the end of
 * the monthly pass. Many of the counts sit in maps of the record, where an id leads to a list
 * whose first number is the count; countOf reads them and takes a missing entry as 0. The methods
 * that increase purchases and presents don't check a limit themselves, so the matching question
 * has to be asked before them. presentMoneyToFriend is different and cuts the amount down to what
 * is still allowed.
 */
#include <algorithm>

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/OwnedData.h"
#include "data/compati/UserData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "util/Saturating.h"

namespace yolkmote {

namespace {

/// The first number of an entry; 0 without one.
int32_t countOf(const IdMap<std::vector<int32_t>>& counts, int32_t id) {
  const auto count = counts.find(id);
  return count == counts.end() || count->second.empty() ? 0 : count->second.front();
}

}  // namespace

// ---- products -----------------------------------------------------------------------------

bool UserDataWrapper::isPurchasable(const MetalShopItemDef& product) const {
  // A limit of 0 or less means no limit. With a limit of 3, a count of 2 still allows a purchase
  // and a count of 3 doesn't.
  return product.limit <= 0 || countOf(record().numPurchaseMap, product.key) < product.limit;
}

void UserDataWrapper::increaseNumPurchase(const std::vector<int32_t>& keys) {
  for (const int32_t key : keys) {
    auto& count = record().numPurchaseMap[key];
    // A new entry gets two zeros, and a longer one keeps its further numbers, since only the first
    // is changed.
    count.resize(std::max<size_t>(count.size(), 2));
    count[0] = saturatingAdd(count[0], 1);
  }
}

Ptr<PurchasePresentDef> UserDataWrapper::getPurchasePresent(int32_t price) const {
  const auto present = GameSetting::getPurchasePresent(price);
  // Null both when no present belongs to the price and when the player's map already holds that
  // present.
  return present && !record().purchasePresentMap.contains(present->id) ? present : nullptr;
}

bool UserDataWrapper::isBuyableSetItem(const SetItemDef& set) const {
  return getSetItemBuyableCount(set) != 0;
}

int32_t UserDataWrapper::getSetItemBuyableCount(const SetItemDef& set) const {
  // -1 stands for unlimited, which is why isBuyableSetItem compares with 0 instead of asking for a
  // positive number.
  if (set.buyableCount == 0) return -1;
  const auto bought = record().setItemBuyMap.find(set.id);
  const bool isKnown = bought != record().setItemBuyMap.end() && bought->second;
  // Stays at 0 when more were bought than are allowed now: 5 allowed and 7 bought give 0, not -2,
  // which would pass as buyable.
  return std::max(0, saturatingSubtract(set.buyableCount, isKnown ? bought->second->count : 0));
}

// ---- monthly pass -------------------------------------------------------------------------

bool UserDataWrapper::isPurchasableMonthlyPremiumBonus() const {
  // Only the stored value counts, not the clock: a pass whose end has passed blocks a new one
  // until the field is set to 0 or less.
  return record().finishMonthlyPremiumBonusTimeSec <= 0;
}

int32_t UserDataWrapper::getRemainingMonthlyPremiumBonusDate() const {
  const double end = record().finishMonthlyPremiumBonusTimeSec;
  // Adding 1 before the cut to an integer counts a day that has begun: half a DAY left gives 1.5
  // and so 1, one and a half give 2.
  return static_cast<int32_t>((end - TimeZoneUtil::epochMillisToOffsetSecs()) / TimeZoneUtil::DAY +
                              1);
}

void UserDataWrapper::setFinishMonthlyBonusTimeSec(int32_t secs) {
  record().finishMonthlyPremiumBonusTimeSec = secs;
  // A pass with an end time clears the notice; resetting the end to 0 leaves the notice as it is.
  if (secs > 0) setNoticeMonthlyBonusTimeSec(0);
}
void UserDataWrapper::setNoticeMonthlyBonusTimeSec(int32_t secs) {
  record().noticeMonthlyPremiumBonusTimeSec = secs;
}
bool UserDataWrapper::isNoticeMonthlyBonus() const {
  return TimeZoneUtil::epochMillisToOffsetSecs() < record().noticeMonthlyPremiumBonusTimeSec;
}

// ---- presents -----------------------------------------------------------------------------

int32_t UserDataWrapper::getNumAcquiredIdentifiedPresent(int32_t id) const {
  return countOf(record().numAcquiredIdentifiedPresentMap, id);
}
void UserDataWrapper::increaseNumAcquiredIdentifiedPresent(int32_t id) {
  record().numAcquiredIdentifiedPresentMap[id] = {
      saturatingAdd(getNumAcquiredIdentifiedPresent(id), 1)};
}
bool UserDataWrapper::isAcquirableIdentifiedPresent(int32_t id) const {
  const auto present = GameSetting::getIdentifiedPresent(id);
  // Unlike for products, a limit of 0 means that none can be acquired.
  return present && getNumAcquiredIdentifiedPresent(id) < present->limit;
}
void UserDataWrapper::updateNumAcquiredIdentifiedPresent(const std::vector<int32_t>& ids) {
  // Forgets the counts, so these presents start again from 0.
  for (const int32_t id : ids) record().numAcquiredIdentifiedPresentMap.erase(id);
}

// ---- money for friends --------------------------------------------------------------------

void UserDataWrapper::updateFriendPresentMoneyParam(int32_t encodedUid,
                                                    const std::vector<int32_t>& param) {
  record().friendPresentMoneyParamMap[encodedUid] = param;
}
void UserDataWrapper::updateAllFriendPresentMoneyParam(const IdMap<std::vector<int32_t>>& params) {
  record().friendPresentMoneyParamMap = params;
}

bool UserDataWrapper::isEnabledPresentMoneyToFriend(int32_t encodedUid, int32_t max) const {
  // A friend without an entry is always allowed, even if max is 0.
  return !record().friendPresentMoneyParamMap.contains(encodedUid) ||
         currentFriendPresentMoney(encodedUid) < getMaxPresentMoneyToFriend(encodedUid, max);
}
int32_t UserDataWrapper::currentFriendPresentMoney(int32_t encodedUid) const {
  return countOf(record().friendPresentMoneyParamMap, encodedUid);
}
int32_t UserDataWrapper::getMaxPresentMoneyToFriend(int32_t encodedUid, int32_t max) const {
  const auto param = record().friendPresentMoneyParamMap.find(encodedUid);
  const bool isTold =
      param != record().friendPresentMoneyParamMap.end() && param->second.size() > 2;
  // The limit is the third number of the list; shorter lists fall back to max.
  return isTold ? param->second[2] : max;
}

int32_t UserDataWrapper::presentMoneyToFriend(int32_t encodedUid, int32_t amount, int32_t max) {
  auto& param = record().friendPresentMoneyParamMap[encodedUid];
  // Resizing has to come before the references are taken, because growing the vector would leave
  // them dangling.
  param.resize(std::max<size_t>(param.size(), 3));
  int32_t &given = param[0], &limit = param[2];
  // Writes max into the stored list, so later calls use it as this friend's limit.
  if (limit <= 0) limit = max;
  // With a limit of 100 and 70 given, an amount of 50 is cut to 30, and the next call accepts 0.
  // The caller has to go by the returned amount, not the requested one.
  const int32_t accepted = std::max(0, std::min(amount, saturatingSubtract(limit, given)));
  given += accepted;
  return accepted;
}

void UserDataWrapper::increaseNumFriendPresentForYPWhileEvent(
    const std::vector<int32_t>& eventIds) {
  auto& counts = record().numFriendPresentForYPWhileEventMap;
  for (const int32_t id : eventIds) counts[id] = {saturatingAdd(countOf(counts, id), 1)};
}

bool UserDataWrapper::isEnabledFriendPresentForYPWhileEvent() const {
  const int32_t limit = GameSetting::getRule().maximumFriendPresentForYPWhileEvent;
  // Without a positive limit there is no cap. Otherwise one ranking event at its limit is enough
  // to refuse, and with no ranking events the answer is true.
  return limit <= 0 ||
         std::ranges::all_of(eventPart().getRankingEventIds(), [limit](int32_t eventId) {
           return countOf(record().numFriendPresentForYPWhileEventMap, eventId) < limit;
         });
}

}  // namespace yolkmote
