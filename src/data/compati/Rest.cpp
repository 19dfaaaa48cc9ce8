/*
 * Gives each record below a struct of its own and has the compiler emit the RecordOf code for it.
 * Every block has the same two steps: the struct derives from RecordOf with its own name and a
 * number as arguments and an empty field list, then an explicit instantiation repeats those
 * arguments. The name and number together pick the specialization, so both places must agree. The
 * numbers rise from 12 to 130 in file order without repeating, which makes a record easy to find
 * by its number. No struct names another one here, so the blocks don't depend on each other's
 * order.
 */
#include "data/compati/RecordBody.h"

/// Records whose families are still to come.
namespace yolkmote {

// The struct hands its own name to its base, so RecordOf can work with the concrete type without
// virtual calls. At this point CommonConstants is still incomplete: RecordOf may use its members
// inside function bodies, but not in its own class layout. Inheritance is public without saying
// so, because this is a struct.
struct CommonConstants : RecordOf<CommonConstants, 12> {
  // The parentheses are empty because the struct declares no data members. Records that have some,
  // such as GetItemResult in Results.h, name each of them here. The macro expands inside the
  // struct body and takes no semicolon.
  RECORD_FIELDS()
};
// This has to follow the closing brace, since it compiles the member functions of RecordOf and
// those may need the complete struct. Implicit use would compile only the members that are called;
// this line compiles all that are defined by now, so a mistake in a rarely used one shows up here.
template class RecordOf<CommonConstants, 12>;
struct TuvConstants : RecordOf<TuvConstants, 13> {
  RECORD_FIELDS()
};
template class RecordOf<TuvConstants, 13>;
// To add a record, copy a whole block, then change the name in three places and the number in two.
// For this one that means Packet as struct, as base argument and as instantiation argument, and 14
// twice.
struct Packet : RecordOf<Packet, 14> {
  RECORD_FIELDS()
};
template class RecordOf<Packet, 14>;
struct TuvServletConstants : RecordOf<TuvServletConstants, 15> {
  RECORD_FIELDS()
};
template class RecordOf<TuvServletConstants, 15>;
struct FileInfoDef : RecordOf<FileInfoDef, 16> {
  RECORD_FIELDS()
};
template class RecordOf<FileInfoDef, 16>;
struct ScreeningDef : RecordOf<ScreeningDef, 17> {
  RECORD_FIELDS()
};
// An explicit instantiation with an unqualified name has to stand in the namespace that holds the
// template, so the blocks must stay inside the namespace braces.
template class RecordOf<ScreeningDef, 17>;
struct GameDef : RecordOf<GameDef, 18> {
  RECORD_FIELDS()
};
template class RecordOf<GameDef, 18>;
struct DictDef : RecordOf<DictDef, 19> {
  RECORD_FIELDS()
};
template class RecordOf<DictDef, 19>;
struct RuleDef : RecordOf<RuleDef, 20> {
  RECORD_FIELDS()
};
template class RecordOf<RuleDef, 20>;
// Records with a common start of name aren't always neighbours: MissionDef, MissionParam and
// MissionConstants have 21 to 23, but MissionData has 39.
struct MissionDef : RecordOf<MissionDef, 21> {
  RECORD_FIELDS()
};
template class RecordOf<MissionDef, 21>;
struct MissionParam : RecordOf<MissionParam, 22> {
  RECORD_FIELDS()
};
template class RecordOf<MissionParam, 22>;
struct MissionConstants : RecordOf<MissionConstants, 23> {
  RECORD_FIELDS()
};
template class RecordOf<MissionConstants, 23>;
// The three GuideTalk records are separate types without links between them here: none holds a
// list of another, and each has its own RecordOf base, with 24, 25 and 26.
struct GuideTalkDef : RecordOf<GuideTalkDef, 24> {
  RECORD_FIELDS()
};
template class RecordOf<GuideTalkDef, 24>;
struct GuideTalkParagraphParam : RecordOf<GuideTalkParagraphParam, 25> {
  RECORD_FIELDS()
};
template class RecordOf<GuideTalkParagraphParam, 25>;
struct GuideTalkSentenceParam : RecordOf<GuideTalkSentenceParam, 26> {
  RECORD_FIELDS()
};
template class RecordOf<GuideTalkSentenceParam, 26>;
struct EventPreset : RecordOf<EventPreset, 27> {
  RECORD_FIELDS()
};
template class RecordOf<EventPreset, 27>;
struct FirstLoginInfo : RecordOf<FirstLoginInfo, 28> {
  RECORD_FIELDS()
};
template class RecordOf<FirstLoginInfo, 28>;
// The numbers jump from 28 to 31 here. Don't close the gap: the number is part of the base type,
// so moving SequenceTable to 29 and the rest after it would give every later record a different
// base.
struct SequenceTable : RecordOf<SequenceTable, 31> {
  RECORD_FIELDS()
};
template class RecordOf<SequenceTable, 31>;
struct LinearTable : RecordOf<LinearTable, 32> {
  RECORD_FIELDS()
};
template class RecordOf<LinearTable, 32>;
struct UserData : RecordOf<UserData, 33> {
  RECORD_FIELDS()
};
template class RecordOf<UserData, 33>;
struct NoticeFlagData : RecordOf<NoticeFlagData, 34> {
  RECORD_FIELDS()
};
template class RecordOf<NoticeFlagData, 34>;
struct SystemMailData : RecordOf<SystemMailData, 35> {
  RECORD_FIELDS()
};
template class RecordOf<SystemMailData, 35>;
// RankingRecord, RankingDef and RankingInfo take 36 to 38, while the other records with Ranking in
// their names follow at 43 to 46, after the shop and message records.
struct RankingRecord : RecordOf<RankingRecord, 36> {
  RECORD_FIELDS()
};
template class RecordOf<RankingRecord, 36>;
struct RankingDef : RecordOf<RankingDef, 37> {
  RECORD_FIELDS()
};
template class RecordOf<RankingDef, 37>;
struct RankingInfo : RecordOf<RankingInfo, 38> {
  RECORD_FIELDS()
};
template class RecordOf<RankingInfo, 38>;
struct MissionData : RecordOf<MissionData, 39> {
  RECORD_FIELDS()
};
template class RecordOf<MissionData, 39>;
struct MetalShopDef : RecordOf<MetalShopDef, 40> {
  RECORD_FIELDS()
};
template class RecordOf<MetalShopDef, 40>;
struct MetalShopItemDef : RecordOf<MetalShopItemDef, 41> {
  RECORD_FIELDS()
};
template class RecordOf<MetalShopItemDef, 41>;
// The name alone would already make the base unique. The number comes on top as a compile-time
// constant, so it costs no storage in the object and can't change at run time.
struct CheckedMessageInfo : RecordOf<CheckedMessageInfo, 42> {
  RECORD_FIELDS()
};
template class RecordOf<CheckedMessageInfo, 42>;
struct RankingContentDef : RecordOf<RankingContentDef, 43> {
  RECORD_FIELDS()
};
template class RecordOf<RankingContentDef, 43>;
struct RankingRewardDef : RecordOf<RankingRewardDef, 44> {
  RECORD_FIELDS()
};
template class RecordOf<RankingRewardDef, 44>;
struct RankingRewardItemDef : RecordOf<RankingRewardItemDef, 45> {
  RECORD_FIELDS()
};
template class RecordOf<RankingRewardItemDef, 45>;
struct UserRankingData : RecordOf<UserRankingData, 46> {
  RECORD_FIELDS()
};
template class RecordOf<UserRankingData, 46>;
// In spite of the name, no constants are declared in this block; it gets the same empty body as
// the data records around it.
struct YolkmoteConstants : RecordOf<YolkmoteConstants, 47> {
  RECORD_FIELDS()
};
template class RecordOf<YolkmoteConstants, 47>;
struct UserProfileData : RecordOf<UserProfileData, 48> {
  RECORD_FIELDS()
};
template class RecordOf<UserProfileData, 48>;
struct UserWantedData : RecordOf<UserWantedData, 49> {
  RECORD_FIELDS()
};
template class RecordOf<UserWantedData, 49>;
struct PresentLogData : RecordOf<PresentLogData, 50> {
  RECORD_FIELDS()
};
template class RecordOf<PresentLogData, 50>;
struct FriendInfo : RecordOf<FriendInfo, 51> {
  RECORD_FIELDS()
};
template class RecordOf<FriendInfo, 51>;
struct FriendPresentResult : RecordOf<FriendPresentResult, 52> {
  RECORD_FIELDS()
};
template class RecordOf<FriendPresentResult, 52>;
struct FriendAssistResult : RecordOf<FriendAssistResult, 53> {
  RECORD_FIELDS()
};
template class RecordOf<FriendAssistResult, 53>;
struct KitchenwareDef : RecordOf<KitchenwareDef, 54> {
  RECORD_FIELDS()
};
template class RecordOf<KitchenwareDef, 54>;
// If the two numbers of a block differ, it can still compile. With 55 in the base and 54 in the
// instantiation, the compiler would emit RecordOf<KitchenwareData, 54>, a class that nothing
// derives from, and the members of the real base could be missing at link time.
struct KitchenwareData : RecordOf<KitchenwareData, 55> {
  RECORD_FIELDS()
};
template class RecordOf<KitchenwareData, 55>;
struct KitchenwareParam : RecordOf<KitchenwareParam, 56> {
  RECORD_FIELDS()
};
template class RecordOf<KitchenwareParam, 56>;
struct KitchenwareInfo : RecordOf<KitchenwareInfo, 57> {
  RECORD_FIELDS()
};
template class RecordOf<KitchenwareInfo, 57>;
struct RecipeNoteDef : RecordOf<RecipeNoteDef, 58> {
  RECORD_FIELDS()
};
template class RecordOf<RecipeNoteDef, 58>;
struct RecipeNoteData : RecordOf<RecipeNoteData, 59> {
  RECORD_FIELDS()
};
template class RecordOf<RecipeNoteData, 59>;
struct YolkmoteDef : RecordOf<YolkmoteDef, 60> {
  RECORD_FIELDS()
};
template class RecordOf<YolkmoteDef, 60>;
struct YolkmoteData : RecordOf<YolkmoteData, 61> {
  RECORD_FIELDS()
};
template class RecordOf<YolkmoteData, 61>;
struct PossibleRouletteParam : RecordOf<PossibleRouletteParam, 62> {
  RECORD_FIELDS()
};
template class RecordOf<PossibleRouletteParam, 62>;
// VoiceDef has 63 and its companion by name, VoiceParam, has 122, so look for both when changing
// one.
struct VoiceDef : RecordOf<VoiceDef, 63> {
  RECORD_FIELDS()
};
template class RecordOf<VoiceDef, 63>;
struct GachaDef : RecordOf<GachaDef, 64> {
  RECORD_FIELDS()
};
template class RecordOf<GachaDef, 64>;
struct GachaPriceDef : RecordOf<GachaPriceDef, 65> {
  RECORD_FIELDS()
};
template class RecordOf<GachaPriceDef, 65>;
struct GachaData : RecordOf<GachaData, 66> {
  RECORD_FIELDS()
};
template class RecordOf<GachaData, 66>;
struct UserGachaData : RecordOf<UserGachaData, 67> {
  RECORD_FIELDS()
};
template class RecordOf<UserGachaData, 67>;
struct UserGachaPriceData : RecordOf<UserGachaPriceData, 68> {
  RECORD_FIELDS()
};
template class RecordOf<UserGachaPriceData, 68>;
struct GachaResult : RecordOf<GachaResult, 69> {
  RECORD_FIELDS()
};
template class RecordOf<GachaResult, 69>;
struct ScreeningGachaItemParam : RecordOf<ScreeningGachaItemParam, 70> {
  RECORD_FIELDS()
};
template class RecordOf<ScreeningGachaItemParam, 70>;
struct UsefulDef : RecordOf<UsefulDef, 71> {
  RECORD_FIELDS()
};
template class RecordOf<UsefulDef, 71>;
struct UsefulData : RecordOf<UsefulData, 72> {
  RECORD_FIELDS()
};
template class RecordOf<UsefulData, 72>;
// Here Def, Data and Info follow each other as 73, 74 and 75. That isn't a rule to compute with:
// Kitchenware has a Param at 56 between its Data and Info.
struct DecorationDef : RecordOf<DecorationDef, 73> {
  RECORD_FIELDS()
};
template class RecordOf<DecorationDef, 73>;
struct DecorationData : RecordOf<DecorationData, 74> {
  RECORD_FIELDS()
};
template class RecordOf<DecorationData, 74>;
struct DecorationInfo : RecordOf<DecorationInfo, 75> {
  RECORD_FIELDS()
};
template class RecordOf<DecorationInfo, 75>;
struct UtensilDef : RecordOf<UtensilDef, 76> {
  RECORD_FIELDS()
};
template class RecordOf<UtensilDef, 76>;
struct UtensilData : RecordOf<UtensilData, 77> {
  RECORD_FIELDS()
};
template class RecordOf<UtensilData, 77>;
struct StampDef : RecordOf<StampDef, 78> {
  RECORD_FIELDS()
};
template class RecordOf<StampDef, 78>;
struct AvatarDef : RecordOf<AvatarDef, 79> {
  RECORD_FIELDS()
};
template class RecordOf<AvatarDef, 79>;
struct MailPresentResult : RecordOf<MailPresentResult, 80> {
  RECORD_FIELDS()
};
template class RecordOf<MailPresentResult, 80>;
struct UserRoomInfo : RecordOf<UserRoomInfo, 81> {
  RECORD_FIELDS()
};
template class RecordOf<UserRoomInfo, 81>;
struct AssistInfo : RecordOf<AssistInfo, 82> {
  RECORD_FIELDS()
};
template class RecordOf<AssistInfo, 82>;
struct UserPresentMoneyData : RecordOf<UserPresentMoneyData, 83> {
  RECORD_FIELDS()
};
template class RecordOf<UserPresentMoneyData, 83>;
struct UserAssistData : RecordOf<UserAssistData, 84> {
  RECORD_FIELDS()
};
template class RecordOf<UserAssistData, 84>;
// Five touch and delusion records share the run from 85 to 89, with the two Delusion ones in the
// middle; TouchDef stands apart at 113.
struct TouchEventDef : RecordOf<TouchEventDef, 85> {
  RECORD_FIELDS()
};
template class RecordOf<TouchEventDef, 85>;
struct DelusionDef : RecordOf<DelusionDef, 86> {
  RECORD_FIELDS()
};
template class RecordOf<DelusionDef, 86>;
struct DelusionParam : RecordOf<DelusionParam, 87> {
  RECORD_FIELDS()
};
template class RecordOf<DelusionParam, 87>;
struct TouchInfo : RecordOf<TouchInfo, 88> {
  RECORD_FIELDS()
};
template class RecordOf<TouchInfo, 88>;
struct TouchEventParam : RecordOf<TouchEventParam, 89> {
  RECORD_FIELDS()
};
template class RecordOf<TouchEventParam, 89>;
struct AbilityParam : RecordOf<AbilityParam, 90> {
  RECORD_FIELDS()
};
template class RecordOf<AbilityParam, 90>;
struct UserAbilityData : RecordOf<UserAbilityData, 91> {
  RECORD_FIELDS()
};
template class RecordOf<UserAbilityData, 91>;
struct FeatureDef : RecordOf<FeatureDef, 92> {
  RECORD_FIELDS()
};
template class RecordOf<FeatureDef, 92>;
struct FeatureParam : RecordOf<FeatureParam, 93> {
  RECORD_FIELDS()
};
template class RecordOf<FeatureParam, 93>;
struct LinkageDef : RecordOf<LinkageDef, 94> {
  RECORD_FIELDS()
};
template class RecordOf<LinkageDef, 94>;
struct LinkageData : RecordOf<LinkageData, 95> {
  RECORD_FIELDS()
};
template class RecordOf<LinkageData, 95>;
struct AvatarData : RecordOf<AvatarData, 96> {
  RECORD_FIELDS()
};
template class RecordOf<AvatarData, 96>;
// QuestionDef, QuestionParam and QuestionInfo have 97 to 99, and there is no Data record among
// them. Which suffixes exist differs from one name to the next.
struct QuestionDef : RecordOf<QuestionDef, 97> {
  RECORD_FIELDS()
};
template class RecordOf<QuestionDef, 97>;
struct QuestionParam : RecordOf<QuestionParam, 98> {
  RECORD_FIELDS()
};
template class RecordOf<QuestionParam, 98>;
struct QuestionInfo : RecordOf<QuestionInfo, 99> {
  RECORD_FIELDS()
};
template class RecordOf<QuestionInfo, 99>;
struct InitDictDef : RecordOf<InitDictDef, 100> {
  RECORD_FIELDS()
};
template class RecordOf<InitDictDef, 100>;
// StampDef has 78, but its Data and Info are 101 and 102. The distance between a Def and its Data
// varies: 23 here, 17 for Avatar (79 and 96) and 1 for Utensil (76 and 77). Always read the number
// from the block.
struct StampData : RecordOf<StampData, 101> {
  RECORD_FIELDS()
};
template class RecordOf<StampData, 101>;
struct StampInfo : RecordOf<StampInfo, 102> {
  RECORD_FIELDS()
};
template class RecordOf<StampInfo, 102>;
// From here to 105 come three Info records whose Def records stand much earlier: Avatar at 79,
// Useful at 71 and Utensil at 76.
struct AvatarInfo : RecordOf<AvatarInfo, 103> {
  RECORD_FIELDS()
};
template class RecordOf<AvatarInfo, 103>;
struct UsefulInfo : RecordOf<UsefulInfo, 104> {
  RECORD_FIELDS()
};
template class RecordOf<UsefulInfo, 104>;
struct UtensilInfo : RecordOf<UtensilInfo, 105> {
  RECORD_FIELDS()
};
template class RecordOf<UtensilInfo, 105>;
struct VideoAdRewardDef : RecordOf<VideoAdRewardDef, 106> {
  RECORD_FIELDS()
};
template class RecordOf<VideoAdRewardDef, 106>;
struct PurchasePresentDef : RecordOf<PurchasePresentDef, 107> {
  RECORD_FIELDS()
};
template class RecordOf<PurchasePresentDef, 107>;
struct PurchasePresentItemDef : RecordOf<PurchasePresentItemDef, 108> {
  RECORD_FIELDS()
};
template class RecordOf<PurchasePresentItemDef, 108>;
struct FriendlyDef : RecordOf<FriendlyDef, 109> {
  RECORD_FIELDS()
};
template class RecordOf<FriendlyDef, 109>;
// Param comes before Data here, with 110 and 111, the reverse of Kitchenware, where Data has 55
// and Param 56.
struct FriendlyParam : RecordOf<FriendlyParam, 110> {
  RECORD_FIELDS()
};
template class RecordOf<FriendlyParam, 110>;
struct FriendlyData : RecordOf<FriendlyData, 111> {
  RECORD_FIELDS()
};
template class RecordOf<FriendlyData, 111>;
struct ARExpansionGoodsDef : RecordOf<ARExpansionGoodsDef, 112> {
  RECORD_FIELDS()
};
template class RecordOf<ARExpansionGoodsDef, 112>;
struct TouchDef : RecordOf<TouchDef, 113> {
  RECORD_FIELDS()
};
template class RecordOf<TouchDef, 113>;
struct HideYolkmoteDef : RecordOf<HideYolkmoteDef, 114> {
  RECORD_FIELDS()
};
template class RecordOf<HideYolkmoteDef, 114>;
struct CommentDef : RecordOf<CommentDef, 115> {
  RECORD_FIELDS()
};
template class RecordOf<CommentDef, 115>;
struct GetItemResult : RecordOf<GetItemResult, 116> {
  RECORD_FIELDS()
};
template class RecordOf<GetItemResult, 116>;
struct MonthlyPremiumBonusDef : RecordOf<MonthlyPremiumBonusDef, 117> {
  RECORD_FIELDS()
};
template class RecordOf<MonthlyPremiumBonusDef, 117>;
struct EventData : RecordOf<EventData, 118> {
  RECORD_FIELDS()
};
template class RecordOf<EventData, 118>;
struct PromotionVideoDef : RecordOf<PromotionVideoDef, 119> {
  RECORD_FIELDS()
};
template class RecordOf<PromotionVideoDef, 119>;
struct PromotionBannerSettingDef : RecordOf<PromotionBannerSettingDef, 120> {
  RECORD_FIELDS()
};
template class RecordOf<PromotionBannerSettingDef, 120>;
struct IdentifiedPresentDef : RecordOf<IdentifiedPresentDef, 121> {
  RECORD_FIELDS()
};
template class RecordOf<IdentifiedPresentDef, 121>;
struct VoiceParam : RecordOf<VoiceParam, 122> {
  RECORD_FIELDS()
};
template class RecordOf<VoiceParam, 122>;
struct DeliverPointTableDef : RecordOf<DeliverPointTableDef, 123> {
  RECORD_FIELDS()
};
template class RecordOf<DeliverPointTableDef, 123>;
// SetItemDef and SetItemBuyData are neighbours at 124 and 125, while SetItemAlternativeParam
// closes the list at 130.
struct SetItemDef : RecordOf<SetItemDef, 124> {
  RECORD_FIELDS()
};
template class RecordOf<SetItemDef, 124>;
struct SetItemBuyData : RecordOf<SetItemBuyData, 125> {
  RECORD_FIELDS()
};
template class RecordOf<SetItemBuyData, 125>;
struct ComicDef : RecordOf<ComicDef, 126> {
  RECORD_FIELDS()
};
template class RecordOf<ComicDef, 126>;
struct PromotionInterstitialSettingDef : RecordOf<PromotionInterstitialSettingDef, 127> {
  RECORD_FIELDS()
};
template class RecordOf<PromotionInterstitialSettingDef, 127>;
struct OnlyShowItemDef : RecordOf<OnlyShowItemDef, 128> {
  RECORD_FIELDS()
};
template class RecordOf<OnlyShowItemDef, 128>;
struct ShareBonusDef : RecordOf<ShareBonusDef, 129> {
  RECORD_FIELDS()
};
template class RecordOf<ShareBonusDef, 129>;
// The highest number in this list. A further record takes one that isn't used yet, but check the
// headers in this directory first, because they give numbers to records too.
struct SetItemAlternativeParam : RecordOf<SetItemAlternativeParam, 130> {
  RECORD_FIELDS()
};
template class RecordOf<SetItemAlternativeParam, 130>;

}  // namespace yolkmote
