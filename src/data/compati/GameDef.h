#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// A file of the resource list.
struct FileInfoDef : RecordOf<FileInfoDef, 16> {
  std::string path;  ///< below the package root and the cache folder
  int32_t size = 0;
  int32_t hash = 0;
  bool hasLocale = false;  ///< the resource server keeps a copy for each language
  RECORD_FIELDS(path, size, hash, hasLocale)
};

/// Switches of the server, a byte each.
struct ScreeningDef : RecordOf<ScreeningDef, 17> {
  static constexpr int32_t FLAG_TEXTURE_TRACE_ENABLED = 0;
  static constexpr int32_t FLAG_FOR_APPLE_REVIEW = 1;
  static constexpr int32_t FLAG_DECORATION_ENABLED = 2;
  static constexpr int32_t FLAG_CANCEL_LOADING_DISABLED = 3;
  static constexpr int32_t FLAG_CHECK_OS_PUSH = 4;
  static constexpr int32_t FLAG_CHECK_INIT_BANNER = 5;
  static constexpr int32_t FLAG_FIRST_PART_DL = 6;
  static constexpr int32_t FLAG_NOTICE_PREMIUM = 7;
  static constexpr int32_t FLAG_PRESENT_WITHOUT_TERM = 8;
  static constexpr int32_t FLAG_CONVERT_GACHA_ITEM = 9;
  static constexpr int32_t FLAG_COLLECT_GACHA_TICKET = 10;

  std::optional<Bytes> flags;
  RECORD_FIELDS(flags)

  /// 0 to 255; 0 past the end. Any other value means on.
  int32_t getFlagValue(int32_t index) const;
};

/// All texts.
struct DictDef : RecordOf<DictDef, 19> {
  TextMap<std::string> uitext;
  TextMap<Value> message;
  TextMap<std::string> textplain;
  TextMap<std::string> others;  ///< chiefly addresses
  TextMap<std::vector<Value>> voice;
  TextMap<std::string> guide;
  MaybeList<int32_t> inviteRewardRobos;
  MaybeList<int32_t> guideLocalizeImages;
  MaybeList<int32_t> noticeLocalizeImages;
  MaybeList<std::string> notice;
  int32_t hintNum = 0;
  RECORD_FIELDS(uitext, message, textplain, others, voice, guide, inviteRewardRobos,
                guideLocalizeImages, noticeLocalizeImages, notice, hintNum)
};

/// The texts of the screens that run before all others are there.
struct InitDictDef : RecordOf<InitDictDef, 100> {
  TextMap<Value> others;  ///< texts and ints
  TextMap<std::string> uitext;
  RECORD_FIELDS(others, uitext)
};

/// The root of the master data. The maps go by the id of the definition unless told otherwise.
struct GameDef : RecordOf<GameDef, 18> {
  int32_t version = 0;
  Ptr<DictDef> dict;
  Ptr<InitDictDef> initDict;
  Ptr<RuleDef> rule;
  Ptr<ScreeningDef> screening;
  IdMap<Ptr<KitchenwareDef>> kitchenwareMap;
  IdMap<Ptr<RecipeNoteDef>> recipeNoteMap;
  IdMap<Ptr<YolkmoteDef>> yolkmoteMap;
  IdMap<Ptr<VoiceDef>> voiceMap;
  IdMap<Ptr<GachaDef>> gachaMap;
  IdMap<Ptr<UsefulDef>> usefulMap;
  IdMap<Ptr<DecorationDef>> decorationMap;
  IdMap<Ptr<UtensilDef>> utensilMap;
  IdMap<Ptr<StampDef>> stampMap;
  IdMap<Ptr<AvatarDef>> avatarMap;
  IdMap<Ptr<MissionDef>> missionMap;
  Ptr<TouchDef> touch;
  Ptr<DelusionDef> delusion;
  Ptr<FeatureDef> feature;
  Ptr<FriendlyDef> friendly;
  Ptr<VideoAdRewardDef> videoAdReward;
  IdMap<Ptr<LinkageDef>> linkageMap;
  IdMap<Ptr<QuestionDef>> questionMap;
  IdMap<Ptr<ARExpansionGoodsDef>> arExpansionGoodsMap;
  IdMap<Ptr<HideYolkmoteDef>> hideYolkoMap;
  IdMap<Ptr<CommentDef>> commentMap;
  IdMap<Ptr<PromotionVideoDef>> promotionVideoMap;
  IdMap<Ptr<IdentifiedPresentDef>> identifiedPresentMap;
  IdMap<Ptr<ShareBonusDef>> shareBonusMap;
  int32_t quizGenreIdMax = 0;
  int32_t battleItemIdMax = 0;
  IdMap<Ptr<MetalShopDef>> metalShopTable;
  IdMap<Ptr<MonthlyPremiumBonusDef>> monthlyPremiumBonusTable;
  /// By tutorial progress, and by notice flag plus 1000.
  IdMap<Ptr<GuideTalkDef>> guideTalkTable;
  IdMap<Ptr<RankingDef>> rankingMap;
  IdMap<Ptr<RankingRewardDef>> rankingRewardMap;
  MaybeList<Ptr<FileInfoDef>> fileInfos;
  std::string locale;
  std::string resourceUrl;  ///< empty: stays as it is
  IdMap<Ptr<PurchasePresentDef>> purchasePresentTable;
  IdMap<Ptr<PromotionBannerSettingDef>> bannerTable;
  IdMap<Ptr<PromotionInterstitialSettingDef>> interTable;
  IdMap<Ptr<DeliverPointTableDef>> deliverPointTableMap;
  IdMap<Ptr<SetItemDef>> setItemMap;
  IdMap<Ptr<ComicDef>> comicMap;
  IdMap<Ptr<OnlyShowItemDef>> onlyShowMap;
  RECORD_FIELDS(version, dict, initDict, rule, screening, kitchenwareMap, recipeNoteMap,
                yolkmoteMap, voiceMap, gachaMap, usefulMap, decorationMap, utensilMap, stampMap,
                avatarMap, missionMap, touch, delusion, feature, friendly, videoAdReward,
                linkageMap, questionMap, arExpansionGoodsMap, hideYolkoMap, commentMap,
                promotionVideoMap, identifiedPresentMap, shareBonusMap, quizGenreIdMax,
                battleItemIdMax, metalShopTable, monthlyPremiumBonusTable, guideTalkTable,
                rankingMap, rankingRewardMap, fileInfos, locale, resourceUrl, purchasePresentTable,
                bannerTable, interTable, deliverPointTableMap, setItemMap, comicMap, onlyShowMap)
};

}  // namespace yolkmote
