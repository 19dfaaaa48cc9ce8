/*
 * Gives each record class its wire tag by its place in one list, and lets other code be generated
 * from that list. The caller passes a macro that is applied to every name: here it declares the
 * structs, in RecordBodies.cpp it instantiates their methods, checks their tags and collects their
 * shapes. RankingRecord, for example, is the 25th name and so has tag 12 + 24 = 36, the number its
 * struct passes to RecordOf. A name put in the middle would shift all tags after it, and data
 * already written would be read as other classes.
 */
#pragma once

/// Every record class, in the order of its tag on the wire. The first has tag 12, and the tags run
/// without a gap: append only.
// clang-format off
#define RECORD_CLASSES(EACH) \
  EACH(CommonConstants) EACH(TuvConstants) EACH(Packet) EACH(TuvServletConstants)                 \
  EACH(FileInfoDef) EACH(ScreeningDef) EACH(GameDef) EACH(DictDef) EACH(RuleDef) EACH(MissionDef) \
  EACH(MissionParam) EACH(MissionConstants) EACH(GuideTalkDef) EACH(GuideTalkParagraphParam)      \
  EACH(GuideTalkSentenceParam) EACH(EventPreset) EACH(FirstLoginInfo) EACH(ItemParam)             \
  EACH(ConvertParam) EACH(SequenceTable) EACH(LinearTable) EACH(UserData) EACH(NoticeFlagData)    \
  EACH(SystemMailData) EACH(RankingRecord) EACH(RankingDef) EACH(RankingInfo) EACH(MissionData)   \
  EACH(MetalShopDef) EACH(MetalShopItemDef) EACH(CheckedMessageInfo) EACH(RankingContentDef)      \
  EACH(RankingRewardDef) EACH(RankingRewardItemDef) EACH(UserRankingData) EACH(YolkmoteConstants) \
  EACH(UserProfileData) EACH(UserWantedData) EACH(PresentLogData) EACH(FriendInfo)                \
  EACH(FriendPresentResult) EACH(FriendAssistResult) EACH(KitchenwareDef) EACH(KitchenwareData)   \
  EACH(KitchenwareParam) EACH(KitchenwareInfo) EACH(RecipeNoteDef) EACH(RecipeNoteData)           \
  EACH(YolkmoteDef) EACH(YolkmoteData) EACH(PossibleRouletteParam) EACH(VoiceDef) EACH(GachaDef)  \
  EACH(GachaPriceDef) EACH(GachaData) EACH(UserGachaData) EACH(UserGachaPriceData)                \
  EACH(GachaResult) EACH(ScreeningGachaItemParam) EACH(UsefulDef) EACH(UsefulData)                \
  EACH(DecorationDef) EACH(DecorationData) EACH(DecorationInfo) EACH(UtensilDef)                  \
  EACH(UtensilData) EACH(StampDef) EACH(AvatarDef) EACH(MailPresentResult) EACH(UserRoomInfo)     \
  EACH(AssistInfo) EACH(UserPresentMoneyData) EACH(UserAssistData) EACH(TouchEventDef)            \
  EACH(DelusionDef) EACH(DelusionParam) EACH(TouchInfo) EACH(TouchEventParam) EACH(AbilityParam)  \
  EACH(UserAbilityData) EACH(FeatureDef) EACH(FeatureParam) EACH(LinkageDef) EACH(LinkageData)    \
  EACH(AvatarData) EACH(QuestionDef) EACH(QuestionParam) EACH(QuestionInfo) EACH(InitDictDef)     \
  EACH(StampData) EACH(StampInfo) EACH(AvatarInfo) EACH(UsefulInfo) EACH(UtensilInfo)             \
  EACH(VideoAdRewardDef) EACH(PurchasePresentDef) EACH(PurchasePresentItemDef) EACH(FriendlyDef)  \
  EACH(FriendlyParam) EACH(FriendlyData) EACH(ARExpansionGoodsDef) EACH(TouchDef)                 \
  EACH(HideYolkmoteDef) EACH(CommentDef) EACH(GetItemResult) EACH(MonthlyPremiumBonusDef)         \
  EACH(EventData) EACH(PromotionVideoDef) EACH(PromotionBannerSettingDef)                         \
  EACH(IdentifiedPresentDef) EACH(VoiceParam) EACH(DeliverPointTableDef) EACH(SetItemDef)         \
  EACH(SetItemBuyData) EACH(ComicDef) EACH(PromotionInterstitialSettingDef) EACH(OnlyShowItemDef) \
  EACH(ShareBonusDef) EACH(SetItemAlternativeParam)
// clang-format on

namespace yolkmote {

// Declaring all structs up front lets records point to each other whatever the order of their
// definitions. RankingDef, for example, holds a list of Ptr<RankingContentDef> before that struct
// is defined.
#define DECLARE(name) struct name;
RECORD_CLASSES(DECLARE)
#undef DECLARE

}  // namespace yolkmote
