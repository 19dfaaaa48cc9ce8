#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// The values that tune the game, and the settings of the services it uses. Holds keys and secrets:
/// never print it.
struct RuleDef : RecordOf<RuleDef, 20> {
  static constexpr int32_t GACHA_RATE_SCREENING_NONE = 0;
  static constexpr int32_t GACHA_RATE_SCREENING_KIND = 1;  ///< the rates of the item kinds
  static constexpr int32_t GACHA_RATE_SCREENING_ALL = 2;   ///< the rate of every item too
  static constexpr int32_t TYPE_SHARE_BONUS_AFTER = 0;
  static constexpr int32_t TYPE_SHARE_BONUS_BEFORE = 1;

  int8_t focusGainedLimitTimeMinites = 0;  ///< longest absence that is caught up with gradually
  int32_t reloadFollowerTime = 0;
  std::optional<Bytes> ruleFlags;
  int8_t roundingFollowPastDay = 0;
  std::string locale;
  MaybeList<std::string> localeCode;
  int32_t titleMusic = 0;
  int32_t heavenTimeSecs = 0;       ///< after the last item has fallen
  MaybeList<int32_t> touchRewards;  ///< money, by touch index
  MaybeList<int32_t> zadevovIds;    ///< pictures of the video-reward button, shown in turn
  bool enabledMoneyShop = false;
  MaybeList<int32_t> menuItems;              ///< unless the server has sent others
  MaybeList<int32_t> shopItems;              ///< categories of YolkmoteConstants
  MaybeList<int32_t> collectionTypes;        ///< tabs of YolkmoteConstants
  int32_t hurryUpReduceMinutesPerMetal = 0;  ///< cooking time that one step takes away
  int32_t hurryUpMetalBase = 0;              ///< price of one step
  int32_t cookingTooMatchTimeHours = 0;  ///< after which a finished cooking counts as left too long
  int32_t lowerLimitPercentForRouletteSpeed = 0;
  int32_t gachaRateScreeningLevel = 0;  ///< which draw rates are shown
  MaybeList<int32_t> missionCommentAchievePercent;
  int16_t maxFriendsExtension = 0;  ///< how often the friend limit can be raised
  int16_t friendsExtensionValue = 0;
  MaybeList<int32_t> friendsExtensionPrices;  ///< money, by extensions already bought
  int32_t updateFollowerTime = 0;             ///< milliseconds until the lists are fetched again
  int32_t maximumFriendPresentForYPWhileEvent = 0;  ///< 0 or less: no limit
  int32_t friendlyValueByAssist = 0;   ///< for useful items without a value of their own
  MaybeList<int32_t> yolkmoteTeamIds;  ///< creature of each area's team
  int32_t minimumMessageTime = 0;      ///< milliseconds
  MaybeList<int32_t> messagePercents;
  int32_t messageResetHourOffset = 0;
  int32_t friendPresentCost = 0;               ///< metal
  int32_t friendPresentYp = 0;                 ///< money; 0 or less: not offered
  MaybeList<int16_t> placeArYolkmoteNumTable;  ///< by expansions bought
  MaybeList<int16_t> placeArStampNumTable;     ///< by expansions bought
  int32_t numScreeningPresentLogs = 0;
  int32_t maxFriendPresentMoneyPerRank = 0;  ///< to one friend
  int32_t maxAssistPerDay = 0;

  // Advertising networks: ids, keys and placements. An empty first id or a wrong length switches
  // the service off.
  MaybeList<std::string> imobileAndroidPlacement;
  MaybeList<std::string> imobileIOSPlacement;
  std::string fiveAdsAndroidId;
  std::string fiveAdsIOSId;
  MaybeList<std::string> fiveAdsAndroidSlotId;
  MaybeList<std::string> fiveAdsIOSSlotId;
  MaybeList<std::string> nendAdsAndroidIds;
  MaybeList<std::string> nendAdsIOSIds;
  int32_t eventBannerUpdateTime = 0;  ///< milliseconds
  int32_t bannerCircleSec = 0;        ///< share of a company: this by its rate
  bool bannerCircle = false;          ///< companies take turns instead of being tried by chance
  /// Start of an OS version ("android_" in front on Android) to the companies without banners
  /// there.
  TextMap<std::vector<std::string>> disableBannerOSVersionMap;
  std::string maioAdsAndroidId;
  std::string maioAdsIOSId;
  std::string maioAdsZoneAndroidId;
  std::string maioAdsZoneIOSId;
  int32_t videoTraceErrorSec = 0;  ///< after which a running video is reported
  MaybeList<std::string> tapjoyAdsAndroidId;
  MaybeList<std::string> tapjoyAdsIOSId;
  std::string vangleAdsAndroidId;
  std::string vangleAdsIOSId;
  MaybeList<std::string> vangleAdsAndroidPlacementIds;
  MaybeList<std::string> vangleAdsIOSPlacementIds;
  std::string ironsourceAdsAndroidId;
  std::string ironsourceAdsIOSId;
  std::string ironSourceGlobalAdsAndroidId;
  std::string ironSourceGlobalAdsIOSId;
  MaybeList<std::string> nendAndroidIds;
  MaybeList<std::string> nendIOSIds;
  MaybeList<std::string> chartboosVideoAndroidIds;
  MaybeList<std::string> chartboosVideoIOSIds;
  MaybeList<std::string> promotionVideoNames;
  MaybeList<std::vector<int32_t>> promotionVideoIdAndRatio;  ///< [promotion video id, weight]
  int32_t priorityMaxVideoCount = 0;                         ///< a day
  int32_t preLoadingVideoSecs = 0;                           ///< before the next video reward
  int32_t videoLodingIntervalMillisec = 0;
  int32_t videoGlobalLodingIntervalMillisec = 0;
  MaybeList<std::string> imobileInterstitialAndroidPlacement;
  MaybeList<std::string> imobileInterstitialIOSPlacement;
  MaybeList<std::string> nendInterstitialAndroid;
  MaybeList<std::string> nendInterstitialIOS;
  int32_t interstitiaIntervalSecs = 0;  ///< -1: no interstitials
  int32_t interstitiaIntervalGlobalSecs = 0;
  MaybeList<std::string> ironVideoPlacementAndroidId;
  MaybeList<std::string> ironVideoPlacementIOSId;
  MaybeList<std::string> ironOfferPlacementAndroidId;
  MaybeList<std::string> ironOfferPlacementIOSId;
  MaybeList<std::string> ironInterPlacementAndroidId;
  MaybeList<std::string> ironInterPlacementIOSId;

  // Social networks.
  std::string twitter_Key;
  std::string twitter_Secret;
  std::string facebook_Key;
  bool useSnsTwitter = false;
  bool useSnsFacebook = false;
  int8_t snsLinkBonusNum = 0;
  bool usefulShopShortcut = false;       ///< lists of useful items lead to the shop
  int32_t presentDeliverPtsPercent = 0;  ///< where the ranking content names no percentage
  int32_t snsShareBonusType = 0;         ///< whether the bonus is asked for before or after sharing

  RECORD_FIELDS(focusGainedLimitTimeMinites, reloadFollowerTime, ruleFlags, roundingFollowPastDay,
                locale, localeCode, titleMusic, heavenTimeSecs, touchRewards, zadevovIds,
                enabledMoneyShop, menuItems, shopItems, collectionTypes,
                hurryUpReduceMinutesPerMetal, hurryUpMetalBase, cookingTooMatchTimeHours,
                lowerLimitPercentForRouletteSpeed, gachaRateScreeningLevel,
                missionCommentAchievePercent, maxFriendsExtension, friendsExtensionValue,
                friendsExtensionPrices, updateFollowerTime, maximumFriendPresentForYPWhileEvent,
                friendlyValueByAssist, yolkmoteTeamIds, minimumMessageTime, messagePercents,
                messageResetHourOffset, friendPresentCost, friendPresentYp, placeArYolkmoteNumTable,
                placeArStampNumTable, numScreeningPresentLogs, maxFriendPresentMoneyPerRank,
                maxAssistPerDay, imobileAndroidPlacement, imobileIOSPlacement, fiveAdsAndroidId,
                fiveAdsIOSId, fiveAdsAndroidSlotId, fiveAdsIOSSlotId, nendAdsAndroidIds,
                nendAdsIOSIds, eventBannerUpdateTime, bannerCircleSec, bannerCircle,
                disableBannerOSVersionMap, maioAdsAndroidId, maioAdsIOSId, maioAdsZoneAndroidId,
                maioAdsZoneIOSId, videoTraceErrorSec, tapjoyAdsAndroidId, tapjoyAdsIOSId,
                vangleAdsAndroidId, vangleAdsIOSId, vangleAdsAndroidPlacementIds,
                vangleAdsIOSPlacementIds, ironsourceAdsAndroidId, ironsourceAdsIOSId,
                ironSourceGlobalAdsAndroidId, ironSourceGlobalAdsIOSId, nendAndroidIds, nendIOSIds,
                chartboosVideoAndroidIds, chartboosVideoIOSIds, promotionVideoNames,
                promotionVideoIdAndRatio, priorityMaxVideoCount, preLoadingVideoSecs,
                videoLodingIntervalMillisec, videoGlobalLodingIntervalMillisec,
                imobileInterstitialAndroidPlacement, imobileInterstitialIOSPlacement,
                nendInterstitialAndroid, nendInterstitialIOS, interstitiaIntervalSecs,
                interstitiaIntervalGlobalSecs, ironVideoPlacementAndroidId, ironVideoPlacementIOSId,
                ironOfferPlacementAndroidId, ironOfferPlacementIOSId, ironInterPlacementAndroidId,
                ironInterPlacementIOSId, twitter_Key, twitter_Secret, facebook_Key, useSnsTwitter,
                useSnsFacebook, snsLinkBonusNum, usefulShopShortcut, presentDeliverPtsPercent,
                snsShareBonusType)
};

}  // namespace yolkmote
