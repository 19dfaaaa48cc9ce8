/*
 * Holds the device's settings in memory and changes them under a few rules. Receipts, touches and
 * money for a friend collect here until a caller takes them out; taking the touch counters or the
 * friend's money saves at once, so that the stored settings no longer hold them. Pictures go from
 * bytes through a decode to textures, which are accepted only while the picture is still the
 * current one. Advertising texts are split into company lists, rates and banner seconds. Received
 * mails and operator messages are added once per key.
 */
#include "data/device/LocalData.h"

#include <algorithm>

#include "data/DataHooks.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalMails.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Clock.h"
#include "util/Program.h"
#include "util/StringUtil.h"

namespace yolkmote {

using runtime::always;

namespace {

/// Puts the names at the first places of the list; what stands behind them stays.
void overwrite(std::vector<std::string>& list, const std::vector<std::string>& names) {
  // The list never shrinks here: with a, b, c in it, the names x, y make it x, y, c. It is
  // lengthened first because the copy writes into existing places.
  list.resize(std::max(list.size(), names.size()));
  std::ranges::copy(names, list.begin());
}

struct CompanyRate {
  std::string company, rate;
};
/// "a:50,b:30"
std::vector<CompanyRate> readRates(const std::string& text) {
  std::vector<CompanyRate> rates;
  for (const std::string& pair : StringUtil::split(text, ',')) {
    // A pair without a colon is a company with an empty rate: for "a", find() gives npos, colon
    // becomes 1, and both cuts stay within the text.
    const size_t colon = std::min(pair.find(':'), pair.size());
    rates.push_back({pair.substr(0, colon), pair.substr(std::min(colon + 1, pair.size()))});
  }
  return rates;
}

}  // namespace

const runtime::ClassInfo& LocalData::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<LocalData>("LocalData", Object().classOf());
  return info;
}

// What is stored stays until the next save. Names, volumes and the sort type are kept. Clearing
// the pictures also makes a decode that is still running drop its texture, as its picture is no
// longer the current one.
void LocalData::reset(bool resetLocale) {
  receipts_.clear();  // the store still has the purchases
  pendingNums_.clear();
  pendingBonusValues_ = touchNumForEvent_ = 0;
  pendingFriendEncodedUid_ = pendingFriendPresentMoney_ = 0;
  mails_.clear();
  sentMails_.clear();
  messages_.clear();
  snsPictures_.clear();
  snsTextures_.clear();
  twitter_ = facebook_ = {};
  // The next account has yet to learn of this phone.
  pushToken_.clear();
  appsFlyerUid_.clear();
  arMode_ = true;
  requestedFirstPermissionAR_ = requestedFirstStoragePermission_ = false;
  if (resetLocale) locale_.clear();
}

bool LocalData::isRequestedFirstARPermissions() const {
  return requestedFirstPermissionAR_ && Program::isAndroid();
}
bool LocalData::isRequestedFirstStoragePermission() const {
  return requestedFirstStoragePermission_ && Program::isAndroid();
}

// ---- receipts -----------------------------------------------------------------------------

void LocalData::addReceipt(int32_t uid, const std::string& receipt) {
  if (receipt.empty()) return;
  // The entry is made only after the check for an empty text, because a uid must not stand here
  // with an empty list: getOldestReceipt() takes front() without looking.
  auto& receipts = receipts_[uid];
  if (std::ranges::count(receipts, receipt) == 0) receipts.push_back(receipt);
}
std::string LocalData::getOldestReceipt(int32_t uid) const {
  const auto receipts = receipts_.find(uid);
  return receipts == receipts_.end() ? "" : receipts->second.front();
}
// Works with a copy of the text, since removeReceipt() erases the stored one.
std::string LocalData::shiftReceipt(int32_t uid) {
  const std::string oldest = getOldestReceipt(uid);
  removeReceipt(uid, oldest);
  return oldest;
}
void LocalData::removeReceipt(int32_t uid, const std::string& receipt) {
  const auto receipts = receipts_.find(uid);
  if (receipts == receipts_.end()) return;
  std::erase(receipts->second, receipt);
  // Dropping the uid with its last receipt makes a missing entry mean "none"; an empty list left
  // here would break front().
  if (receipts->second.empty()) receipts_.erase(receipts);
}

// ---- touches ------------------------------------------------------------------------------

void LocalData::incrementPendingNum(int32_t index) {
  const auto place = static_cast<size_t>(index);
  if (place >= pendingNums_.size()) pendingNums_.resize(place + 1);
  ++pendingNums_[place];
  isTouchStarted = true;
}
int32_t LocalData::getPendingNum(int32_t index) const {
  return index >= 0 && index < static_cast<int32_t>(pendingNums_.size()) ? pendingNums_[index] : 0;
}
bool LocalData::existsPendingNum() const {
  return UserDataWrapper::isInitialized() &&
         std::ranges::any_of(pendingNums_, [](int32_t num) { return num > 0; });
}

// Before the login the sum is kept and 0 returned. Nothing is saved here, so popPendingNums() has
// to follow.
int32_t LocalData::popPendingBonusValues() {
  return UserDataWrapper::isInitialized() ? std::exchange(pendingBonusValues_, 0) : 0;
}
MaybeList<int32_t> LocalData::popPendingNums() {
  if (!UserDataWrapper::isInitialized()) return {};
  // Zeros of the same length take the place of the counters: 2, 0, 3 is returned and 0, 0, 0 stays
  // for the touches to come.
  std::vector<int32_t> nums(pendingNums_.size());
  nums.swap(pendingNums_);
  touchNumForEvent_ = 0;
  DataStorage::saveLocalData();
  return nums;
}
void LocalData::giveBackPendingNums(const std::vector<int32_t>& nums) {
  // Lengthened first, so that the sum reaches every number given back. Touches counted in the
  // meantime stay: 1 with 2, 0, 3 given back becomes 3, 0, 3.
  pendingNums_.resize(std::max(pendingNums_.size(), nums.size()));
  std::ranges::transform(nums, pendingNums_, pendingNums_.begin(), std::plus());
  DataStorage::saveLocalData();
}

void LocalData::incrementPendingFriendTouchEventCount(int32_t encodedUid, int32_t amount) {
  if (amount <= 0) return;
  // Money for the same friend adds up, but another friend starts from 0: 5 and 3 for one make 8,
  // then 2 for the next leave 2. An amount of 0 or less has returned above and doesn't change the
  // friend.
  if (pendingFriendEncodedUid_ != encodedUid) pendingFriendPresentMoney_ = 0;
  pendingFriendEncodedUid_ = encodedUid;
  pendingFriendPresentMoney_ += amount;
}
std::optional<LocalData::FriendMoney> LocalData::popPendingFriendTouchEventCounts() {
  if (pendingFriendEncodedUid_ == 0 || pendingFriendPresentMoney_ == 0) return {};
  const FriendMoney money{std::exchange(pendingFriendEncodedUid_, 0),
                          std::exchange(pendingFriendPresentMoney_, 0)};
  DataStorage::saveLocalData();
  return money;
}

// ---- social networks ----------------------------------------------------------------------

void LocalData::setSnsImageByteArray(int32_t snsType, const Bytes& picture, bool save,
                                     Later<void(Ptr<quorral::Texture>)> callback) {
  if (picture.empty()) return;
  // A new shared copy for each call, whose address later tells this picture from others, even from
  // one with the same bytes.
  const auto kept = std::make_shared<const Bytes>(picture);
  snsPictures_[snsType] = kept;
  // By then other settings may have been loaded, or another picture set.
  runtime::Bitmap::decode(
      picture, always([self = weak_from_this(), snsType, kept, save,
                       callback](const Ptr<runtime::Bitmap>& bitmap) {
        const auto settings = self.lock();
        // Without a bitmap, or for an outdated picture, the textures stay as they are, and neither
        // the save nor the callback happens.
        if (!bitmap || !settings || settings->getSnsImageByteArray(snsType) != kept) return;
        const auto texture = quorral::Texture::fromBitmap(bitmap);
        settings->snsTextures_[snsType] = texture;
        if (save) DataStorage::saveLocalData();
        callback(texture);
      }));
}

Ptr<const Bytes> LocalData::getSnsImageByteArray(int32_t snsType) const {
  return valueAt(snsPictures_, snsType);
}
Ptr<quorral::Texture> LocalData::getSnsImageTexture(int32_t snsType) const {
  return valueAt(snsTextures_, snsType);
}
void LocalData::restorationSnsImageByByteArray() {
  // Runs over a copy of the map, which keeps the old bytes alive: setSnsImageByteArray() replaces
  // the entry with a new copy and then still reads the picture it was passed.
  for (const auto& [snsType, picture] : IdMap<Ptr<const Bytes>>(snsPictures_))
    setSnsImageByteArray(snsType, *picture, false);
}

std::string LocalData::SnsFriends::name(const std::string& uid) const {
  return valueAt(names, uid);
}

// ---- advertising --------------------------------------------------------------------------

void LocalData::AdRates::set(const std::string& text) {
  std::vector<std::string> named;
  for (const auto& [company, rate] : readRates(text)) {
    named.push_back(company);
    rates[company] = rate;
  }
  overwrite(companies, named);
}
int32_t LocalData::AdRates::rate(const std::string& company) const {
  return runtime::toInt(valueAt(rates, company));
}

void LocalData::setBannerAdsRate(const std::string& text) {
  bannerAds_.set(text);
  // Unlike the rates, the shares are built anew from this text alone. A rate of 25 in a round of
  // 60 seconds gives 15 seconds.
  bannerTimeShares_.clear();
  for (const auto& [company, rate] : readRates(text)) {
    const double percent = Value(rate).toNumber();
    bannerTimeShares_.push_back({company, GameSetting::getRule().bannerCircleSec * percent / 100});
  }
  std::ranges::sort(bannerTimeShares_, [](const TimeShare& a, const TimeShare& b) {
    return a.secs != b.secs ? a.secs > b.secs : a.company < b.company;
  });
}
int32_t LocalData::getBannerAdsRate(const std::string& company) const {
  return isEnableBanner(company) ? bannerAds_.rate(company) : 0;
}
bool LocalData::isEnableBanner(const std::string& company) const {
  return dataHooks().isBannerEnabled(company);
}
int32_t LocalData::getbannerAdsTimeCompanyRate(const std::string& company) const {
  const auto share = std::ranges::find(bannerTimeShares_, company, &TimeShare::company);
  return share == bannerTimeShares_.end() ? 0 : runtime::toInt(share->secs);
}
void LocalData::setPriorityvideoAdsCompanyList(const std::string& text) {
  overwrite(priorityVideoCompanies_, StringUtil::split(text, ','));
}

LocalData::Date LocalData::Date::today() {
  const runtime::CalendarTime now = runtime::localTime(runtime::unixMillis());
  return {now.year, now.month, now.day};
}
void LocalData::setPriorityDate() {
  priorityVideoDate_ = Date::today();
}
// True, too, when no date is set, as an empty optional differs from each date.
bool LocalData::notEqualShowedPriorityVideoDate() const {
  return priorityVideoDate_ != Date::today();
}
bool LocalData::canShowVideo() const {
  return TimeZoneUtil::epochMillisToOffsetSecs() > videoAdRewardUpdateTimeSecs;
}

// ---- mails and messages -------------------------------------------------------------------

void LocalData::addLocalMailData(const Mail& mail) {
  if (std::ranges::none_of(mails_,
                           [&](const Mail& known) { return known->uniqueKey == mail->uniqueKey; }))
    mails_.push_back(mail);
}
void LocalData::removeLocalMailData(int32_t uniqueKey) {
  std::erase_if(mails_, [&](const Mail& mail) { return mail->uniqueKey == uniqueKey; });
}
void LocalData::replyLocalMailData(int32_t uniqueKey) {
  // send() runs inside the loop, so it must not add or remove mails here: that would make the
  // loop's iterators invalid.
  for (const Mail& mail : mails_) {
    if (mail->uniqueKey == uniqueKey) mail->send();
  }
}

void LocalData::addMyMailToLocalData(int32_t destinationEncodedUid, const std::string& playerName,
                                     const std::string& message, int32_t receivedMailUKey) {
  const auto mail = std::make_shared<LocalSentMailData>();
  mail->setMailData(destinationEncodedUid, playerName, message, receivedMailUKey);
  addMyLocalMailData(mail);
}
LocalData::SentMail LocalData::getMySentMailByUniqukey(int32_t receivedMailUKey) const {
  const auto mail = std::ranges::find_if(
      sentMails_, [&](const SentMail& sent) { return sent->receivedMailUKey == receivedMailUKey; });
  return mail == sentMails_.end() ? nullptr : *mail;
}

void LocalData::addOperatorMessageData(int32_t uniqueKey, const Message& message) {
  messages_.try_emplace(uniqueKey, message);
}
IdMap<LocalData::Message> LocalData::getOperatorMessageMap() const {
  // Filtered in a copy of the map, so the entries left out stay in the settings; the messages
  // themselves are shared with it.
  auto messages = messages_;
  std::erase_if(messages, [](const auto& entry) {
    return entry.second->type != MessageData::TYPE_FRIEND ||
           entry.second->sender != MessageData::OPERATOR_ID;
  });
  return messages;
}

}  // namespace yolkmote
