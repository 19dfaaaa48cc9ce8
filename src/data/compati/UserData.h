#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// The whole state of the player. Names that end in Secs or TimeSec are seconds of the game clock.
struct UserData : RecordOf<UserData, 33> {
  static constexpr int32_t METAL_MAX = 999'999'999;
  static constexpr int32_t MONEY_MAX = 999'999'999;
  static constexpr int32_t METAL_EXCHANGE_RATE = 100;
  static constexpr int32_t MAX_KEEP_PRESENT_SECS = 30 * 24 * 60 * 60;
  static constexpr int32_t DEFAULT_MAX_FRIENDS = 10;

  int32_t uid = 0;
  int32_t encodedUid = 0;  ///< the public id, known to other players
  std::string playerName;
  int32_t gender = 0;
  bool doneFirstLogin = false;
  int32_t pushFlags = 0;  ///< PUSH_PERMIT_ bits of YolkmoteConstants
  double nextDailyPresentTime = 0;
  int32_t timeZoneOffset = 0;  ///< milliseconds from UTC
  Ptr<NoticeFlagData> noticeFlagData;
  std::string locale;
  int32_t rank = 0;         ///< creatures cooked at least once
  int32_t chargeMetal = 0;  ///< bought
  int32_t freeMetal = 0;
  int32_t subMetal = 0;
  int32_t chargeMoney = 0;  ///< bought
  int32_t freeMoney = 0;
  int32_t avatar = 0;
  IdMap<Ptr<AvatarData>> avatarMap;
  int32_t area = 0;
  int16_t comment = 0;  ///< negative above 32,767
  int32_t placedYolkmoteId = 0;
  IdMap<Ptr<KitchenwareData>> kitchenwareMap;  ///< by type, one slot each
  IdMap<Ptr<RecipeNoteData>> recipeNoteMap;
  IdMap<Ptr<YolkmoteData>> yolkmoteMap;
  IdMap<Ptr<UserGachaData>> gachaMap;
  IdMap<std::vector<int32_t>> friendPresentMoneyParamMap;  ///< by encodedUid: [given, -, limit]
  IdMap<Ptr<StampData>> stampMap;
  IdMap<Ptr<UsefulData>> usefulMap;
  IdMap<Ptr<UtensilData>> utensilMap;
  IdMap<Ptr<DecorationData>> decorationMap;
  int32_t decorationId = 0;                        ///< the one the player chose
  MaybeList<Ptr<UserWantedData>> wantedYolkmotes;  ///< one for each slot
  int32_t maxDelusion = 0;
  int32_t delusionStartTimeSecs = 0;
  Ptr<TouchInfo> touchInfo;
  Ptr<TouchEventParam> dropItemEvent;  ///< still to be reported; null: none
  Ptr<TouchEventParam> heavenEvent;    ///< likewise
  MaybeList<Ptr<UserAbilityData>> userAbilities;
  MaybeList<int32_t> features;  ///< unlocked types of FeatureDef
  int32_t numAcquiredVideoAdReward = 0;
  int32_t videoAdRewardUpdateTimeSecs = 0;
  IdMap<Ptr<LinkageData>> linkageMap;
  IdMap<std::vector<int32_t>> numPurchaseMap;  ///< by key of a product: [times bought, 0]
  int32_t numFriendsExtension = 0;
  int8_t snsInterlockType = 0;  ///< whose picture the player shows; -1: the avatar
  std::string snsTwitterUid;    ///< empty: not linked
  std::string snsFacebookUid;   ///< empty: not linked
  /// The one or the other, by a SNS_ of TuvConstants.
  std::string& linkedId(int32_t snsType) { return snsType == 0 ? snsTwitterUid : snsFacebookUid; }
  IdMap<std::vector<int32_t>> purchasePresentMap;  ///< received ones: [price]
  int16_t placeYolkmoteExpansionCount = 0;
  int16_t placeStampExpansionCount = 0;
  Counted<int32_t> commentList;                  ///< owned
  int32_t finishMonthlyPremiumBonusTimeSec = 0;  ///< 0 or less: no pass
  int32_t noticeMonthlyPremiumBonusTimeSec = 0;  ///< until then the pass is announced
  int32_t sendTouchCount = 0;                    ///< the last "touch_count:"
  IdMap<std::vector<int32_t>> numAcquiredIdentifiedPresentMap;  ///< [times]
  IdMap<Ptr<SetItemBuyData>> setItemBuyMap;
  /// By ranking event: [presents given for money].
  IdMap<std::vector<int32_t>> numFriendPresentForYPWhileEventMap;
  RECORD_FIELDS(uid, encodedUid, playerName, gender, doneFirstLogin, pushFlags,
                nextDailyPresentTime, timeZoneOffset, noticeFlagData, locale, rank, chargeMetal,
                freeMetal, subMetal, chargeMoney, freeMoney, avatar, avatarMap, area, comment,
                placedYolkmoteId, kitchenwareMap, recipeNoteMap, yolkmoteMap, gachaMap,
                friendPresentMoneyParamMap, stampMap, usefulMap, utensilMap, decorationMap,
                decorationId, wantedYolkmotes, maxDelusion, delusionStartTimeSecs, touchInfo,
                dropItemEvent, heavenEvent, userAbilities, features, numAcquiredVideoAdReward,
                videoAdRewardUpdateTimeSecs, linkageMap, numPurchaseMap, numFriendsExtension,
                snsInterlockType, snsTwitterUid, snsFacebookUid, purchasePresentMap,
                placeYolkmoteExpansionCount, placeStampExpansionCount, commentList,
                finishMonthlyPremiumBonusTimeSec, noticeMonthlyPremiumBonusTimeSec, sendTouchCount,
                numAcquiredIdentifiedPresentMap, setItemBuyMap, numFriendPresentForYPWhileEventMap)
};

/// How far the player has come in the tutorial and in the notices that are shown once.
struct NoticeFlagData : RecordOf<NoticeFlagData, 34> {
  // Steps of the tutorial.
  static constexpr int32_t PROGRESS_CHECKED_TERMS_OF_SERVICE = 0;
  static constexpr int32_t PROGRESS_GENDER_AND_NAME = 1;
  static constexpr int32_t PROGRESS_YOLKMOTE_GREETING = 2;
  static constexpr int32_t PROGRESS_YOLKMOTE_INTRODUCTION = 3;
  static constexpr int32_t PROGRESS_FIRST_COOKING = 4;
  static constexpr int32_t PROGRESS_FIRST_TAPGUIDE = 5;
  static constexpr int32_t PROGRESS_FIRST_PUSH = 6;
  static constexpr int32_t PROGRESS_MAX = 7;

  // Notices.
  static constexpr int32_t NOTICE_SECOND_COOKING = 0;
  static constexpr int32_t NOTICE_FIRST_PROFILE = 1;
  static constexpr int32_t NOTICE_FIRST_SHOPPING = 2;
  static constexpr int32_t NOTICE_FIRST_PICTURE_BOOK = 3;
  static constexpr int32_t NOTICE_GOLD_EGG_INTRO = 4;
  static constexpr int32_t NOTICE_FRIEND_LIST = 5;
  static constexpr int32_t NOTICE_ROOM_DECORATION = 6;
  static constexpr int32_t NOTICE_FIRST_ITEM_INFO = 7;
  static constexpr int32_t NOTICE_MISSION_ATTENTION = 8;
  static constexpr int32_t NOTICE_MISSION_INFO = 9;
  static constexpr int32_t NOTICE_MISSION_DAILY_INFO = 10;
  static constexpr int32_t NOTICE_FRIEND_DETAIL = 11;
  static constexpr int32_t NOTICE_FRIEND_ROOM = 12;
  static constexpr int32_t NOTICE_RECIPE_RELEASE = 13;
  static constexpr int32_t NOTICE_AR_CAMERA_INTRO = 14;
  static constexpr int32_t NOTICE_COOKING_ITEM_INFO = 15;
  static constexpr int32_t NOTICE_COOKING_ITEM_ALREADY = 16;
  static constexpr int32_t NOTICE_AR_CAMERA_HOME_INDUCTION = 17;
  static constexpr int32_t NOTICE_GACHA_INFO = 18;
  static constexpr int32_t NOTICE_SNS_ICON = 19;
  static constexpr int32_t NOTICE_RARE_VOICE = 20;
  static constexpr int32_t NOTICE_MISSION_EVENT_INFO = 21;
  static constexpr int32_t NOTICE_MICROWAVE_ATTENTION = 22;
  static constexpr int32_t NOTICE_RANKING_EVENT_INFO = 23;
  static constexpr int32_t NOTICE_EVENT_KW_INFO = 24;
  static constexpr int32_t NOTICE_HIDE_YOLKO_GUIDE = 25;
  static constexpr int32_t NOTICE_DECO_GUIDE = 26;
  /// From a notice to its talk in the master data.
  static constexpr int32_t NOTICE_GUIDE_TALK_BASE_ID = 1000;

  // States of a notice; past the end of the bytes it is not set.
  static constexpr int32_t FLAG_NOTSET = 0;
  static constexpr int32_t FLAG_SET = 1;  ///< may start now
  static constexpr int32_t FLAG_DONE = 2;

  static constexpr int32_t BIT_SNS_LINK_BONUS = 1;

  std::optional<Bytes> noticeFlags;  ///< a byte for each notice, its state in the low four bits
  int32_t tutorialProgress = PROGRESS_CHECKED_TERMS_OF_SERVICE;
  int32_t bitFlags = 0;
  RECORD_FIELDS(noticeFlags, tutorialProgress, bitFlags)
};

}  // namespace yolkmote
