#pragma once

#include <string>

#include "data/compati/FeatureDefs.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/YolkmoteDefs.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// The master data: every text, rule and definition, by key or id. It is replaced as a whole;
/// records taken from an earlier one stay valid. Nobody changes them.
///
/// Newer data may come while screens are open, and lack what they show. So a definition is still
/// found by its id as long as the program runs; only the maps of def() tell what there is now.
class GameSetting {
 public:
  // These two are defined beside the resource manager, which loads for them.
  /// Loads the cached copy of the current language, else the packaged one.
  static void setup(Later<void()> completed);
  /// Downloads and installs the server's copy of that version. A silent failure is never told.
  static void setupForVersion(int32_t version, Later<void()> completed, bool silent = false);
  /// Makes the record the current master data, with all that follows from it.
  static void install(Ptr<GameDef> def);
  /// The same for newer data, which comes during play.
  static void replace(Ptr<GameDef> def);
  /// The bytes as they are, or inflated when they are compressed.
  static Bytes checkAndUncompress(const Bytes& bytes);
  /// Reads the bytes of a master-data file, compressed or not; throws when they are broken.
  static Ptr<GameDef> decode(const Bytes& bytes);

  static const GameDef& def();
  /// -1 makes the next check take the server's copy.
  static void setVersion(int32_t version);

  // Texts. A missing one reads as "?" and its key, which callers may test for.
  static std::string getUIText(const std::string& key);
  static std::string getInitUIText(const std::string& key);  ///< for screens before the login
  /// What layouts read: texts that the start needs win over the later ones.
  static TextMap<std::string> getLayoutTexts();
  static std::string getOtherText(const std::string& key);
  static std::string getInitOtherText(const std::string& key);
  static int32_t getInitOtherInt(const std::string& key, int32_t otherwise = 0);
  static std::string getGuideText(const std::string& key);
  static std::string getTextPlain(const std::string& key);  ///< a missing one reads as its key
  static std::optional<std::string> getOtherTextWithOutKey(const std::string& key);
  static std::optional<std::string> getGuideTextWithOutKey(const std::string& key);
  /// One element of a comma-separated text; "\," is a comma inside an element.
  static std::string getUITextArray(const std::string& key, int32_t index);
  static std::string getNotice(int32_t index);
  static int32_t getHintNum();
  /// The voices to a text, or null.
  static const std::vector<Value>* getUIVoice(const std::string& key);
  static const std::string& getRuleLocale() { return getRule().locale; }
  /// Whether the device's language has letters that the packaged faces lack.
  static bool needsSystemFont();

  static bool hasScreeningFlag(int32_t index) { return getScreeningFlagValue(index) != 0; }
  static int32_t getScreeningFlagValue(int32_t index);

  // Definitions by id; null when there is none.
  static Ptr<KitchenwareDef> getKitchenware(int32_t id) {
    return find(&GameDef::kitchenwareMap, id);
  }
  static Ptr<RecipeNoteDef> getRecipeNote(int32_t id) { return find(&GameDef::recipeNoteMap, id); }
  static Ptr<YolkmoteDef> getYolkmote(int32_t id) { return find(&GameDef::yolkmoteMap, id); }
  static Ptr<VoiceDef> getVoice(int32_t id) { return find(&GameDef::voiceMap, id); }
  static Ptr<GachaDef> getGacha(int32_t id) { return find(&GameDef::gachaMap, id); }
  static Ptr<StampDef> getStamp(int32_t id) { return find(&GameDef::stampMap, id); }
  static Ptr<UsefulDef> getUseful(int32_t id) { return find(&GameDef::usefulMap, id); }
  static Ptr<UtensilDef> getUtensil(int32_t id) { return find(&GameDef::utensilMap, id); }
  static Ptr<DecorationDef> getDecoration(int32_t id) { return find(&GameDef::decorationMap, id); }
  static Ptr<MissionDef> getMission(int32_t id) { return find(&GameDef::missionMap, id); }
  static Ptr<LinkageDef> getLinkage(int32_t id) { return find(&GameDef::linkageMap, id); }
  static Ptr<AvatarDef> getAvatar(int32_t id) { return find(&GameDef::avatarMap, id); }
  static Ptr<QuestionDef> getQuestion(int32_t id) { return find(&GameDef::questionMap, id); }
  static Ptr<CommentDef> getCommentDef(int32_t id) { return find(&GameDef::commentMap, id); }
  static Ptr<PromotionVideoDef> getPromotionVideo(int32_t id) {
    return find(&GameDef::promotionVideoMap, id);
  }
  static Ptr<IdentifiedPresentDef> getIdentifiedPresent(int32_t id) {
    return find(&GameDef::identifiedPresentMap, id);
  }
  static Ptr<OnlyShowItemDef> getOnlyShowItem(int32_t id) {
    return find(&GameDef::onlyShowMap, id);
  }
  static Ptr<ShareBonusDef> getShareBonus(int32_t id) { return find(&GameDef::shareBonusMap, id); }
  static Ptr<SetItemDef> getSetItem(int32_t id) { return find(&GameDef::setItemMap, id); }
  static Ptr<MetalShopDef> getMetalShop(int32_t id) { return find(&GameDef::metalShopTable, id); }
  static Ptr<MonthlyPremiumBonusDef> getMonthlyPremiumBonus(int32_t id) {
    return find(&GameDef::monthlyPremiumBonusTable, id);
  }
  static Ptr<RankingDef> getRanking(int32_t id) { return find(&GameDef::rankingMap, id); }
  static Ptr<RankingRewardDef> getRankingReward(int32_t id) {
    return find(&GameDef::rankingRewardMap, id);
  }
  static Ptr<ARExpansionGoodsDef> getARExpansionGoods(int32_t id);

  // Single records; an empty one stands in until the master data has it.
  static const RuleDef& getRule() { return orEmpty(def().rule); }
  static const TouchDef& getTouch() { return orEmpty(def().touch); }
  static const DelusionDef& getDelusion() { return orEmpty(def().delusion); }
  static const FeatureDef& getFeature() { return orEmpty(def().feature); }
  static const FriendlyDef& getFriendly() { return orEmpty(def().friendly); }
  static const VideoAdRewardDef& getVideoAdReward() { return orEmpty(def().videoAdReward); }

  // Lookups with rules of their own.
  /// The goods of the next expansion of the AR camera; type 1 is stamps, all else creatures.
  static Ptr<ARExpansionGoodsDef> getARExpansionGoodsAtCount(int32_t type, int32_t extensionCount);
  static Ptr<KitchenwareDef> getKitchenwareByType(int32_t type, int32_t grade);
  static std::string getComment(int32_t id);  ///< that of comment 1 for an unknown id
  static bool existsDecorationPrice();
  static Ptr<PurchasePresentDef> getPurchasePresent(int32_t price);
  static bool isPrivately(int32_t kind, int32_t id);  ///< an owned item that lists leave out
  static bool isEnableBannerByPlatformVersion(const std::string& platformVersion,
                                              const std::string& company);
  static bool existsRankingContent(int32_t rankingId, int32_t contentType);

  // Both tables must have values.
  static double getSequenceValue(const SequenceTable& table, int32_t index);
  /// Between two entries lies a straight line; the outer ones go on beyond the ends.
  static double getLinearValue(const LinearTable& table, int32_t index);

 private:
  /// What earlier data had, and def() no longer has.
  static const GameDef& former();
  template <class T>
  static Ptr<T> find(IdMap<Ptr<T>> GameDef::*map, int32_t id) {
    const auto record = valueAt(def().*map, id);
    return record ? record : valueAt(former().*map, id);
  }
  template <class T>
  static const T& orEmpty(const Ptr<T>& record) {
    static const T empty;
    return record ? *record : empty;
  }
};

}  // namespace yolkmote
