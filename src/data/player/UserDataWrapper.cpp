/*
 * Holds the logged-in player in one Model for the whole program: the server's record, the wrapper
 * and the parts that work on slices of the record. init puts a new record in place, passes the
 * same pointer to the parts it lists and recounts the rank, so a change made through one of them
 * is seen by the others. Most profile methods go through record(), which throws while there is
 * none; a few answer a default instead. Notices and pending touch events live in the record, while
 * logs, mails and friendship data live in the wrapper and are cleared by the next init.
 */
#include "data/player/UserDataWrapper.h"

#include "data/DataHooks.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Constants.h"
#include "data/player/AbilityPart.h"
#include "data/player/AvatarPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/FriendPart.h"
#include "data/player/GachaPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/LinkagePart.h"
#include "data/player/MissionPart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/StampPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UtensilPart.h"
#include "data/player/VideoAdPart.h"
#include "data/player/WantedPart.h"
#include "data/player/YolkmotePart.h"
#include "platform/runtime/Shutdown.h"
#include "platform/runtime/Text.h"
#include "util/Logger.h"
#include "util/Program.h"

namespace yolkmote {

namespace {

// Everything about the player sits in one object, so that a single assignment resets the record,
// the wrapper and the parts together.
struct Model {
  Ptr<UserData> data;
  UserDataWrapper wrapper;
  AbilityPart ability;
  AvatarPart avatar;
  DecorationPart decoration;
  EventPart event;
  FeaturePart feature;
  FriendPart friends;
  GachaPart gacha;
  KitchenwarePart kitchenware;
  LinkagePart linkage;
  MissionPart mission;
  RecipeNotePart recipeNote;
  StampPart stamp;
  UsefulPart useful;
  UtensilPart utensil;
  VideoAdPart videoAd;
  WantedPart wanted;
  YolkmotePart yolkmote;
};

Model& model() {
  static runtime::Lasting<Model> model;
  return *model;
}

}  // namespace

UserDataWrapper& UserDataWrapper::wrapper() {
  return model().wrapper;
}
const Ptr<UserData>& UserDataWrapper::data() {
  return model().data;
}
void UserDataWrapper::shutdown() {
  // Assigns in place, so references to the wrapper and the parts stay valid, but they now see an
  // emptied state. References into the record itself may not outlive this.
  model() = {};
}

AbilityPart& UserDataWrapper::abilityPart() {
  return model().ability;
}
AvatarPart& UserDataWrapper::avatarPart() {
  return model().avatar;
}
DecorationPart& UserDataWrapper::decorationPart() {
  return model().decoration;
}
EventPart& UserDataWrapper::eventPart() {
  return model().event;
}
FeaturePart& UserDataWrapper::featurePart() {
  return model().feature;
}
FriendPart& UserDataWrapper::friendPart() {
  return model().friends;
}
GachaPart& UserDataWrapper::gachaPart() {
  return model().gacha;
}
KitchenwarePart& UserDataWrapper::kitchenwarePart() {
  return model().kitchenware;
}
LinkagePart& UserDataWrapper::linkagePart() {
  return model().linkage;
}
MissionPart& UserDataWrapper::missionPart() {
  return model().mission;
}
RecipeNotePart& UserDataWrapper::recipeNotePart() {
  return model().recipeNote;
}
StampPart& UserDataWrapper::stampPart() {
  return model().stamp;
}
UsefulPart& UserDataWrapper::usefulPart() {
  return model().useful;
}
UtensilPart& UserDataWrapper::utensilPart() {
  return model().utensil;
}
VideoAdPart& UserDataWrapper::videoAdPart() {
  return model().videoAd;
}
WantedPart& UserDataWrapper::wantedPart() {
  return model().wanted;
}
YolkmotePart& UserDataWrapper::yolkmotePart() {
  return model().yolkmote;
}

// ---- a new record -------------------------------------------------------------------------

void UserDataWrapper::init(const Ptr<UserData>& record) {
  // The record is read at once, so it must not be null.
  Program::setLocale(record->locale);
  // getUid answers -1 without a record, so a first login normally passes through shutdown too.
  // When the same player logs in again, the Model is kept, and with it members that
  // forgetLastLogin doesn't touch, such as menuItems_ and the unread counters.
  if (wrapper().getUid() != record->uid) shutdown();
  model().data = record;
  wrapper().forgetLastLogin();

  // Each part may ask those before it.
  kitchenwarePart().init(record);
  recipeNotePart().init(record);
  yolkmotePart().init(record);
  gachaPart().init(record);
  usefulPart().init(record);
  utensilPart().init(record);
  decorationPart().init(record);
  avatarPart().init(record);
  stampPart().init(record);
  friendPart().init(record);
  wantedPart().init(record);
  abilityPart().init(record);
  featurePart().init(record);
  videoAdPart().init(record);
  linkagePart().init(record);

  // Has to follow yolkmotePart().init, because the count asks that part. It replaces the rank that
  // came with the record.
  wrapper().updatePlayerRank();
  // Comes last, so that the hook finds the new record in the parts above and the rank already
  // counted.
  dataHooks().playerLoaded();
}

void UserDataWrapper::forgetLastLogin() {
  newRecipes_.clear();
  dialogSystemMails_.clear();
  presentLogs_.clear();
  friendPresentLogs_.clear();
  friendlyMap_.clear();
  rankingGlobalPointRewards_.clear();
  // Sets an empty list, not null. A first update that brings an empty list therefore counts as no
  // change.
  mailNoticeIconIds_.emplace();
  homeScrollPosition_ = HOME_RIGHT;
}

UserData& UserDataWrapper::record() {
  if (!isInitialized()) throw std::logic_error("there is no player before the login");
  return *data();
}

// ---- identity and profile -----------------------------------------------------------------

std::string UserDataWrapper::toFriendKey(int32_t encodedUid) {
  const std::string digits = runtime::toText(encodedUid);
  // Pads with zeros on the left: 42 becomes "00042", while 1234567 stays as it is. The size is
  // compared first because 5 - digits.size() is unsigned and would wrap for longer texts.
  return std::string(digits.size() < 5 ? 5 - digits.size() : 0, '0') + digits;
}

bool UserDataWrapper::useSnsLinkBanner() {
  const RuleDef& rule = GameSetting::getRule();
  return featurePart().existsFeature(FeatureDef::TYPE_SNS_ICON) &&
         (rule.useSnsTwitter || rule.useSnsFacebook);
}

int32_t UserDataWrapper::getUid() const {
  return isInitialized() ? data()->uid : -1;
}
int32_t UserDataWrapper::getEncodedUid() const {
  return isInitialized() ? data()->encodedUid : -1;
}
std::string UserDataWrapper::getFriendKey() const {
  return isInitialized() ? toFriendKey(data()->encodedUid) : "---";
}
const std::string& UserDataWrapper::getPlayerName() const {
  return record().playerName;
}
void UserDataWrapper::setPlayerName(const std::string& name) {
  record().playerName = name;
}
int32_t UserDataWrapper::getGender() const {
  return record().gender;
}
int32_t UserDataWrapper::getComment() const {
  // setComment narrows the id to 16 signed bits, and this cast undoes the sign: 40,000 is stored
  // as -25,536 and read as 40,000 again.
  return static_cast<uint16_t>(record().comment);
}
void UserDataWrapper::setComment(int32_t id) {
  record().comment = static_cast<int16_t>(id);
}

int32_t UserDataWrapper::getCurrentAvatar() const {
  return record().avatar;
}
// The two values are set together because isCurrentAvatar judges by both. Passing SNS_NONE leads
// back to an ordinary avatar.
void UserDataWrapper::setAvatar(int32_t avatarId, int32_t snsType) {
  record().avatar = avatarId;
  record().snsInterlockType = static_cast<int8_t>(snsType);
}
bool UserDataWrapper::isCurrentAvatar(int32_t avatarId, int32_t snsType) const {
  // As soon as a network picture is asked for or shown, only the network types are compared and
  // avatarId is ignored. While such a picture is shown, asking for avatar 7 with SNS_NONE answers
  // false, even if the record still holds 7.
  if (snsType != TuvConstants::SNS_NONE || isExtraAvatar())
    return getCurrentExtraAvatar() == snsType;
  return getCurrentAvatar() == avatarId;
}
bool UserDataWrapper::isExtraAvatar() const {
  return getCurrentExtraAvatar() != TuvConstants::SNS_NONE;
}
int32_t UserDataWrapper::getCurrentExtraAvatar() const {
  return record().snsInterlockType;
}
const IdMap<Ptr<AvatarData>>& UserDataWrapper::getAvatarMap() const {
  return record().avatarMap;
}
bool UserDataWrapper::hasAvatar(int32_t id) const {
  return avatarPart().hasAvatar(id);
}

int32_t UserDataWrapper::getArea() const {
  return record().area;
}
void UserDataWrapper::placeYolkmote(int32_t id) {
  record().placedYolkmoteId = id;
}
int32_t UserDataWrapper::getPlacedYolkmoteId() const {
  return record().placedYolkmoteId;
}
int32_t UserDataWrapper::getRank() const {
  return record().rank;
}
// Counts anew over yolkmoteMap instead of adding one, so getRank stays at the old number until
// this runs again. With five entries, three of them cooked, the rank becomes 3.
void UserDataWrapper::updatePlayerRank() {
  record().rank =
      static_cast<int32_t>(std::ranges::count_if(record().yolkmoteMap, [](const auto& yolkmote) {
        return yolkmotePart().isCooked(yolkmote.first);
      }));
}

int32_t UserDataWrapper::getTimeZoneOffset() const {
  return isInitialized() ? data()->timeZoneOffset : 0;
}
runtime::CalendarTime UserDataWrapper::getTimeZoneTime() const {
  return TimeZoneUtil::getTimeZoneTime(getTimeZoneOffset());
}
double UserDataWrapper::getTimeZoneTimeInMillis() const {
  // Answers 0 here, unlike getTimeZoneTime, which before the login goes on with an offset of 0.
  if (!isInitialized()) return 0;
  return static_cast<double>(TimeZoneUtil::getTimeZoneTimeInMillis(data()->timeZoneOffset));
}
double UserDataWrapper::getNextDailyPresentTime() const {
  return record().nextDailyPresentTime;
}

// ---- tutorial and notices -----------------------------------------------------------------

int32_t UserDataWrapper::getNoticeFlag(int32_t notice) const {
  // Without a login or without notice data, a notice counts as not set. Notice data that lacks its
  // flags is treated as an error and throws.
  const auto notices = isInitialized() ? data()->noticeFlagData : nullptr;
  if (!notices) return NoticeFlagData::FLAG_NOTSET;
  if (!notices->noticeFlags) {
    Logger::error("checkNoticeFlag notice:{} without noticeFlags", notice);
    throw std::runtime_error("the player's notices have no states");
  }
  const Bytes& flags = *notices->noticeFlags;
  // The low four bits of a byte are the state and the high four the type, so 0x21 gives state 1.
  // The array grows only as far as notices are written, hence an index beyond its end means not
  // set.
  return notice >= 0 && notice < static_cast<int32_t>(flags.size()) ? flags[notice] & 0x0F
                                                                    : NoticeFlagData::FLAG_NOTSET;
}
bool UserDataWrapper::isCanStartNoticeFlag(int32_t notice) const {
  return getNoticeFlag(notice) == NoticeFlagData::FLAG_SET;
}
bool UserDataWrapper::isDoneNoticeFlag(int32_t notice) const {
  return getNoticeFlag(notice) == NoticeFlagData::FLAG_DONE;
}

// Packs both numbers into one byte and returns that byte, not the state: type 2 with state 1 gives
// 33. Both must lie within 0 to 15, since a larger state would spill into the type and a larger
// type would lose its upper bits. The notice must not be negative.
int32_t UserDataWrapper::setNoticeFlag(int32_t notice, int32_t type, int32_t state) {
  auto& flags = notices().noticeFlags;
  if (!flags) flags.emplace();
  // Notices skipped by the growth are filled with zero bytes.
  if (static_cast<size_t>(notice) >= flags->size()) flags->resize(static_cast<size_t>(notice) + 1);
  return (*flags)[notice] = static_cast<uint8_t>(type * 16 + state);
}

// Stricter than getNoticeFlag: whatever comes through here, setNoticeFlag included, throws when
// the record has no notice data.
NoticeFlagData& UserDataWrapper::notices() {
  if (!record().noticeFlagData) throw std::logic_error("the player has no tutorial");
  return *record().noticeFlagData;
}
int32_t UserDataWrapper::getTutorialProgress() const {
  return notices().tutorialProgress;
}
bool UserDataWrapper::isFirstYolkmoteTouch() const {
  return equalsTutorialProgress(NoticeFlagData::PROGRESS_YOLKMOTE_GREETING);
}
bool UserDataWrapper::isCompletedTutorial() const {
  return getTutorialProgress() >= NoticeFlagData::PROGRESS_MAX;
}
bool UserDataWrapper::isBitFlag(int32_t bit) const {
  // With several bits in the mask, one that is set is enough: flags 4 with mask 6 answer true.
  return (notices().bitFlags & bit) != 0;
}
void UserDataWrapper::setBitFlag(int32_t bit, bool on) {
  int32_t& flags = notices().bitFlags;
  flags = on ? flags | bit : flags & ~bit;
}

// ---- touches ------------------------------------------------------------------------------

void UserDataWrapper::updateTouchInfo(const Ptr<TouchInfo>& info) {
  record().touchInfo = info;
  // The remembered event came from the former TouchInfo, so it is dropped, and the next request
  // starts on the new one.
  nextTouchEvent_ = nullptr;
}
Ptr<TouchEventParam> UserDataWrapper::getNextTouchEvent() {
  // Repeated calls return the same event until updateNextTouchEvent moves on. While there is none,
  // each call asks the TouchInfo again.
  if (!nextTouchEvent_) updateNextTouchEvent();
  return nextTouchEvent_;
}
bool UserDataWrapper::updateNextTouchEvent() {
  const auto& info = record().touchInfo;
  // next receives the event kept so far, which is null at the start and again after the events
  // have run out.
  nextTouchEvent_ = info ? info->next(nextTouchEvent_) : nullptr;
  return nextTouchEvent_ != nullptr;
}
std::vector<int32_t> UserDataWrapper::getTouchBonusRange() const {
  const auto& info = record().touchInfo;
  return info ? orEmpty(info->bonusRange) : std::vector<int32_t>();
}
void UserDataWrapper::setDropItemEvent(const Ptr<TouchEventParam>& event) {
  record().dropItemEvent = event;
}
Ptr<TouchEventParam> UserDataWrapper::getDropItemEvent() const {
  return record().dropItemEvent;
}
void UserDataWrapper::setHeavenEvent(const Ptr<TouchEventParam>& event) {
  record().heavenEvent = event;
}
Ptr<TouchEventParam> UserDataWrapper::getHeavenEvent() const {
  return record().heavenEvent;
}
int32_t UserDataWrapper::getSendTouchCount() const {
  return record().sendTouchCount;
}
void UserDataWrapper::setSendTouchCount(int32_t count) {
  record().sendTouchCount = count;
}

// ---- remembered while the program runs ----------------------------------------------------

void UserDataWrapper::addPresentLogs(const PresentLogs& logs) {
  // Appends without looking for duplicates, so a batch added twice is listed twice.
  presentLogs_.insert(presentLogs_.end(), logs.begin(), logs.end());
}
void UserDataWrapper::addFriendPresentLogs(int32_t encodedUid, const PresentLogs& logs) {
  // Makes the entry even when logs is empty. That is how a friend with an empty log differs from
  // one whose log was never asked for.
  PresentLogs& known = friendPresentLogs_[encodedUid];
  known.insert(known.end(), logs.begin(), logs.end());
}
const UserDataWrapper::PresentLogs* UserDataWrapper::getFriendPresentLogs(
    int32_t encodedUid) const {
  const auto logs = friendPresentLogs_.find(encodedUid);
  // The pointer reaches into friendPresentLogs_, so it must not be kept beyond the next init,
  // which clears the map.
  return logs == friendPresentLogs_.end() ? nullptr : &logs->second;
}

void UserDataWrapper::updateFriendlyData(const Ptr<FriendlyData>& friendly) {
  if (friendly) friendlyMap_[friendly->encodedUid] = friendly;
}
Ptr<FriendlyData> UserDataWrapper::getFriendlyData(int32_t encodedUid) const {
  return valueAt(friendlyMap_, encodedUid);
}
int32_t UserDataWrapper::getFriendly(int32_t encodedUid) const {
  const auto friendly = getFriendlyData(encodedUid);
  // An unknown friend gives 0, the same as a stored 0; getFriendlyData tells the two apart.
  return friendly ? friendly->friendly : 0;
}
int32_t UserDataWrapper::getFriendlyLevel(int32_t encodedUid) const {
  const auto friendly = getFriendlyData(encodedUid);
  return friendly ? friendly->friendlyLevel : 0;
}

void UserDataWrapper::pushDialogSystemMail(const Ptr<SystemMailData>& mail) {
  dialogSystemMails_.push_back(mail);
}
Ptr<SystemMailData> UserDataWrapper::popDialogSystemMail() {
  if (dialogSystemMails_.empty()) return nullptr;
  // Moved out first, because pop_front destroys the element.
  auto mail = std::move(dialogSystemMails_.front());
  dialogSystemMails_.pop_front();
  return mail;
}

void UserDataWrapper::pushRankingGlobalPointRewardParam(int32_t rankingId, int32_t contentId,
                                                        const std::vector<int32_t>& points) {
  rankingGlobalPointRewards_.push_back({rankingId, contentId, points});
}
std::optional<RankingGlobalPointRewardParam> UserDataWrapper::popRankingGlobalPointRewardParam() {
  if (rankingGlobalPointRewards_.empty()) return {};
  auto reward = std::move(rankingGlobalPointRewards_.back());
  rankingGlobalPointRewards_.pop_back();
  return reward;
}

void UserDataWrapper::updateMailNoticeIconIds(const MaybeList<int32_t>& ids) {
  // The flag below is raised only by a real change. Order counts as well: {1, 2} after {2, 1} is a
  // new list.
  if (!ids || ids == mailNoticeIconIds_) return;
  mailNoticeIconIds_ = ids;
  // Stays raised until resetMailNoticeIconIdsUpdatedFlag is called, even if further updates bring
  // nothing new.
  isUpdatedMailNoticeIconIds_ = true;
}

bool UserDataWrapper::isEnabledOfferwall() const {
  // The flag starts as false, so in Japan the offerwall is on until updateDisabledOfferwallFlag
  // turns it off; elsewhere the flag makes no difference.
  return !isOfferwallDisabled_ && Program::isInJapan();
}

}  // namespace yolkmote
