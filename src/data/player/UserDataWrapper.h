#pragma once

#include <deque>

#include "data/compati/Record.h"
#include "platform/runtime/Clock.h"

namespace yolkmote {

class AbilityPart;
class AvatarPart;
class DecorationPart;
class EventPart;
class FeaturePart;
class FriendPart;
class GachaPart;
class KitchenwarePart;
class LinkagePart;
class MissionPart;
class RecipeNotePart;
class StampPart;
class UsefulPart;
class UtensilPart;
class VideoAdPart;
class WantedPart;
class YolkmotePart;
struct StaminaData;

/// A notice of rewards for the points that all players of a ranking have together.
struct RankingGlobalPointRewardParam {
  int32_t rankingId = 0;
  int32_t contentId = 0;  ///< index of the ranking's content
  std::vector<int32_t> points;
};

/// The player as this device knows him: the record that the server sent at login, kept up to date
/// from its answers, and what is remembered only while the program runs. The model sends nothing,
/// and changes only what the server has confirmed.
///
/// The record is split into parts, each with a header of its own. Whatever needs the record throws
/// std::logic_error before the first login.
class UserDataWrapper {
 public:
  static constexpr int32_t HOME_RIGHT = 0, HOME_LEFT = 1;

  static UserDataWrapper& wrapper();
  /// The record itself, which answers may change; null before the first login.
  static const Ptr<UserData>& data();
  static bool isInitialized() { return data() != nullptr; }
  /// Puts a record in place of the last one, as after each login. Whatever is remembered here ends
  /// with its player, and begins anew for the next.
  static void init(const Ptr<UserData>& record);
  /// Forgets the player and everything about him.
  static void shutdown();

  static AbilityPart& abilityPart();
  static AvatarPart& avatarPart();
  static DecorationPart& decorationPart();
  static EventPart& eventPart();
  static FeaturePart& featurePart();
  static FriendPart& friendPart();
  static GachaPart& gachaPart();
  static KitchenwarePart& kitchenwarePart();
  static LinkagePart& linkagePart();
  static MissionPart& missionPart();
  static RecipeNotePart& recipeNotePart();
  static StampPart& stampPart();
  static UsefulPart& usefulPart();
  static UtensilPart& utensilPart();
  static VideoAdPart& videoAdPart();
  static WantedPart& wantedPart();
  static YolkmotePart& yolkmotePart();

  /// An encodedUid as players read it, with at least five digits.
  static std::string toFriendKey(int32_t encodedUid);
  static bool useSnsLinkBanner();

  // ---- identity and profile ----------------------------------------------------------------
  int32_t getUid() const;            ///< -1 before the first login
  int32_t getEncodedUid() const;     ///< -1 before the first login
  std::string getFriendKey() const;  ///< "---" before the first login
  const std::string& getPlayerName() const;
  void setPlayerName(const std::string& name);
  int32_t getGender() const;
  int32_t getComment() const;  ///< 0 to 65,535
  void setComment(int32_t id);
  bool isCurrentComment(int32_t id) const { return getComment() == id; }
  int32_t getCurrentAvatar() const;
  void setAvatar(int32_t avatarId, int32_t snsType);
  bool isCurrentAvatar(int32_t avatarId, int32_t snsType) const;
  bool isExtraAvatar() const;  ///< a picture from a social network is shown
  int32_t getCurrentExtraAvatar() const;
  const IdMap<Ptr<AvatarData>>& getAvatarMap() const;
  bool hasAvatar(int32_t id) const;
  int32_t getArea() const;
  void placeYolkmote(int32_t id);
  int32_t getPlacedYolkmoteId() const;
  int32_t getRank() const;
  /// The rank is the number of creatures cooked at least once.
  void updatePlayerRank();
  int32_t getTimeZoneOffset() const;  ///< milliseconds; 0 before the first login
  runtime::CalendarTime getTimeZoneTime() const;
  double getTimeZoneTimeInMillis() const;  ///< 0 before the first login
  double getNextDailyPresentTime() const;
  bool isEventQuest() const { return questRoomType == 5 || questRoomType == 6; }
  /// Stamina is sent and has no meaning in this game.
  void setStaminaData(const StaminaData&) {}

  int32_t questRoomType = 0;

  // ---- tutorial and notices: numbers of NoticeFlagData -------------------------------------
  bool isCanStartNoticeFlag(int32_t notice) const;
  bool isDoneNoticeFlag(int32_t notice) const;
  int32_t getNoticeFlag(int32_t notice) const;  ///< its state
  int32_t setNoticeFlag(int32_t notice, int32_t type, int32_t state);
  int32_t getTutorialProgress() const;
  bool equalsTutorialProgress(int32_t step) const { return getTutorialProgress() == step; }
  bool isFirstYolkmoteTouch() const;
  bool isCompletedTutorial() const;
  bool isBitFlag(int32_t bit) const;
  void setBitFlag(int32_t bit, bool on);

  // ---- currencies: metal is the premium one ------------------------------------------------
  // Totals leave subMetal out. What can't be added or spent throws and changes nothing. Changes
  // that the player should see go through ResidentMenuUI_Yolkmote, which calls these.
  int32_t getMetal() const;
  int32_t getChargeMetal() const;
  int32_t getFreeMetal() const;
  int32_t getSubMetal() const;
  bool hasMetal(int32_t amount) const { return getMetal() >= amount; }
  bool hasChargeMetal(int32_t amount) const { return getChargeMetal() >= amount; }
  bool hasSubMetal(int32_t amount) const { return getSubMetal() >= amount; }
  bool isMetalAddable(int32_t amount) const;
  bool addMetalEnabled(int32_t amount = 0) const { return isMetalAddable(amount); }
  void addChargeMetal(int32_t amount);
  void addFreeMetal(int32_t amount);
  void consumeMetal(int32_t amount);  ///< bought metal first
  void consumeChargeMetal(int32_t amount);
  void consumeSubMetal(int32_t amount);
  /// Metal from a conversion, which may also swap one item for another.
  void addSubMetal(const ConvertParam& conversion);

  int32_t getMoney() const;
  int32_t getChargeMoney() const;
  int32_t getFreeMoney() const;
  bool hasMoney(int32_t amount) const { return getMoney() >= amount; }
  bool hasChargeMoney(int32_t amount) const { return getChargeMoney() >= amount; }
  bool isMoneyAddable(int32_t amount) const;
  void addChargeMoney(int32_t amount);
  void addFreeMoney(int32_t amount);
  void setFreeMoney(int32_t amount);
  void consumeMoney(int32_t amount);  ///< bought money first
  void consumeChargeMoney(int32_t amount);
  void consumeFreeMoney(int32_t amount);

  // ---- items of every kind -----------------------------------------------------------------
  /// `acquired` is the record that came with the item; what it is depends on the item's kind.
  /// Nothing happens without one.
  void addItem(const ItemParam& item, const Value& acquired);
  void addItems(const std::vector<Ptr<ItemParam>>& items, const std::vector<Value>& acquired);
  void useItem(const ItemParam& item);
  int32_t getNumItem(int32_t kind, int32_t id) const;
  bool hasItem(const ItemParam& item) const;
  bool isItemAddable(const ItemParam& item) const;  ///< there is room for it
  bool isAvailable(const ItemParam& item) const;    ///< it is offered to the player
  /// The real balance, after the server refused a purchase. Only for the currencies.
  void setItemNumAtParam(int32_t id, int32_t kind, int32_t num);
  void setItemNum(const ItemParam& item, int32_t num);
  int32_t hasItemNum(const ItemParam& item) const;  ///< 0 for what is no currency
  bool hasComment(int32_t id) const;
  void addRecipe(const Ptr<YolkmoteData>& creature);
  void addRecipes(const std::vector<Ptr<YolkmoteData>>& creatures);

  // ---- what can be bought and received -----------------------------------------------------
  bool isPurchasable(const MetalShopItemDef& product) const;
  void increaseNumPurchase(const std::vector<int32_t>& keys);
  /// The present that comes with a purchase at this price; null when it was received already.
  Ptr<PurchasePresentDef> getPurchasePresent(int32_t price) const;
  bool isBuyableSetItem(const SetItemDef& set) const;
  int32_t getSetItemBuyableCount(const SetItemDef& set) const;  ///< -1: no limit
  bool isPurchasableMonthlyPremiumBonus() const;
  int32_t getRemainingMonthlyPremiumBonusDate() const;  ///< days, the running one included
  void setFinishMonthlyBonusTimeSec(int32_t secs);
  void setNoticeMonthlyBonusTimeSec(int32_t secs);
  bool isNoticeMonthlyBonus() const;
  int32_t getNumAcquiredIdentifiedPresent(int32_t id) const;
  void increaseNumAcquiredIdentifiedPresent(int32_t id);
  bool isAcquirableIdentifiedPresent(int32_t id) const;
  /// These can be received anew.
  void updateNumAcquiredIdentifiedPresent(const std::vector<int32_t>& ids);

  // ---- money for friends: `max` is the limit where the server told none --------------------
  void updateFriendPresentMoneyParam(int32_t encodedUid, const std::vector<int32_t>& param);
  void updateAllFriendPresentMoneyParam(const IdMap<std::vector<int32_t>>& params);
  bool isEnabledPresentMoneyToFriend(int32_t encodedUid, int32_t max) const;
  int32_t currentFriendPresentMoney(int32_t encodedUid) const;
  int32_t getMaxPresentMoneyToFriend(int32_t encodedUid, int32_t max) const;
  /// Answers how much of the amount the limit allowed.
  int32_t presentMoneyToFriend(int32_t encodedUid, int32_t amount, int32_t max);
  void increaseNumFriendPresentForYPWhileEvent(const std::vector<int32_t>& eventIds);
  bool isEnabledFriendPresentForYPWhileEvent() const;

  // ---- recipes and the collection ----------------------------------------------------------
  bool isScreenableInCollection(int32_t yolkmoteId) const;
  bool isScreenableInRecipeNote(int32_t yolkmoteId) const;
  /// Marks a creature of a kitchenware type as new, or takes the mark away.
  void updateNewRecipe(int32_t type, int32_t yolkmoteId, bool isNew);
  void updateNumNewRecipe();
  int32_t getNewRecipeCount(int32_t type) const;  ///< as counted last
  std::vector<int32_t> createPossessingRecipeNoteIds(int32_t kitchenwareType, int32_t grade) const;
  bool isHappeningCompleted(int32_t recipeNoteId) const;
  bool isFailureCompleted(int32_t recipeNoteId) const;
  /// Items that shorten the cooking of this creature: those held, and those held or for sale. Null
  /// when there are none for any creature.
  MaybeList<int32_t> getHurryUsefulId(int32_t yolkmoteId) const;
  MaybeList<int32_t> getAllHurryUsefulId(int32_t yolkmoteId) const;

  // ---- touches -----------------------------------------------------------------------------
  void updateTouchInfo(const Ptr<TouchInfo>& info);
  Ptr<TouchEventParam> getNextTouchEvent();  ///< null when none is due
  bool updateNextTouchEvent();
  std::vector<int32_t> getTouchBonusRange() const;
  // Events that are still to be reported to the server.
  void setDropItemEvent(const Ptr<TouchEventParam>& event);
  void removeDropItemEvent() { setDropItemEvent(nullptr); }
  bool existsDropItemEvent() const { return getDropItemEvent() != nullptr; }
  Ptr<TouchEventParam> getDropItemEvent() const;
  void setHeavenEvent(const Ptr<TouchEventParam>& event);
  void removeHeavenEvent() { setHeavenEvent(nullptr); }
  bool existsHeavenEvent() const { return getHeavenEvent() != nullptr; }
  Ptr<TouchEventParam> getHeavenEvent() const;
  int32_t getSendTouchCount() const;
  void setSendTouchCount(int32_t count);

  // ---- remembered while the program runs ---------------------------------------------------
  void setNumUnreadInfoAndPresents(int32_t num) { numUnreadInfoAndPresents_ = num; }
  void addNumUnreadInfoAndPresents(int32_t num) { numUnreadInfoAndPresents_ += num; }
  bool existsUnreadInfoOrPresent() const { return numUnreadInfoAndPresents_ > 0; }
  void setNumFriendPresents(int32_t num) { numFriendPresents_ = num; }
  void addNumFriendPresents(int32_t num) { numFriendPresents_ += num; }
  int32_t getNumFriendPresents() const { return numFriendPresents_; }
  void setNumPresentMoneyFromFriend(int32_t num) { numPresentMoneyFromFriend_ = num; }
  int32_t getNumPresentMoneyFromFriend() const { return numPresentMoneyFromFriend_; }
  void setNumAssistFromFriend(int32_t num) { numAssistFromFriend_ = num; }
  int32_t getNumAssistFromFriend() const { return numAssistFromFriend_; }

  using PresentLogs = std::vector<Ptr<PresentLogData>>;
  void addPresentLogs(const PresentLogs& logs);
  const PresentLogs& getPresentLogs() const { return presentLogs_; }
  void addFriendPresentLogs(int32_t encodedUid, const PresentLogs& logs);
  /// Null for a friend whose log was never asked for.
  const PresentLogs* getFriendPresentLogs(int32_t encodedUid) const;
  bool existsFriendPresentLogs(int32_t encodedUid) const {
    return getFriendPresentLogs(encodedUid) != nullptr;
  }

  void updateFriendlyData(const Ptr<FriendlyData>& friendly);
  Ptr<FriendlyData> getFriendlyData(int32_t encodedUid) const;
  int32_t getFriendly(int32_t encodedUid) const;
  int32_t getFriendlyLevel(int32_t encodedUid) const;

  /// First in, first out; null when there is none.
  void pushDialogSystemMail(const Ptr<SystemMailData>& mail);
  Ptr<SystemMailData> popDialogSystemMail();
  /// Last in, first out.
  void pushRankingGlobalPointRewardParam(int32_t rankingId, int32_t contentId,
                                         const std::vector<int32_t>& points);
  std::optional<RankingGlobalPointRewardParam> popRankingGlobalPointRewardParam();

  void updateMailNoticeIconIds(const MaybeList<int32_t>& ids);  ///< null changes nothing
  const MaybeList<int32_t>& getMailNoticeIconIds() const { return mailNoticeIconIds_; }
  void resetMailNoticeIconIds() { mailNoticeIconIds_.reset(); }
  bool isUpdatedMailNoticeIconIds() const { return isUpdatedMailNoticeIconIds_; }
  void resetMailNoticeIconIdsUpdatedFlag() { isUpdatedMailNoticeIconIds_ = false; }

  /// Null until the server sends other entries than those of the master data.
  const MaybeList<std::string>& getMenuItems() const { return menuItems_; }
  void updateMenuItems(const MaybeList<std::string>& items) { menuItems_ = items; }
  void updateDisabledOfferwallFlag(bool disabled) { isOfferwallDisabled_ = disabled; }
  bool isEnabledOfferwall() const;
  void setHomeScrollPosition(int32_t side) { homeScrollPosition_ = side; }
  bool lastHomeScrollPositionIsRight() const { return homeScrollPosition_ == HOME_RIGHT; }

  int32_t hideYolkoId = 0;  ///< the hidden creature that waits in the home scene

 private:
  static UserData& record();
  static NoticeFlagData& notices();
  void forgetLastLogin();
  void addMonthlyBonus(const Value& acquired);

  int32_t numUnreadInfoAndPresents_ = 0;
  int32_t numFriendPresents_ = 0;
  int32_t numPresentMoneyFromFriend_ = 0;
  int32_t numAssistFromFriend_ = 0;
  PresentLogs presentLogs_;
  IdMap<PresentLogs> friendPresentLogs_;
  IdMap<Ptr<FriendlyData>> friendlyMap_;
  std::deque<Ptr<SystemMailData>> dialogSystemMails_;
  std::vector<RankingGlobalPointRewardParam> rankingGlobalPointRewards_;
  MaybeList<int32_t> mailNoticeIconIds_;
  bool isUpdatedMailNoticeIconIds_ = false;
  MaybeList<std::string> menuItems_;
  bool isOfferwallDisabled_ = false;
  Ptr<TouchEventParam> nextTouchEvent_;
  int32_t homeScrollPosition_ = HOME_RIGHT;
  IdMap<std::vector<int32_t>> newRecipes_;  ///< creatures, by kitchenware type
  IdMap<int32_t> numNewRecipes_;  ///< of those, the ones that were shown at the last count
};

/// The player who is logged in.
inline UserDataWrapper& player() {
  return UserDataWrapper::wrapper();
}

}  // namespace yolkmote
