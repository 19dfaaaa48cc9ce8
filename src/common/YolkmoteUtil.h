#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/compati/Record.h"
#include "platform/runtime/Later.h"

namespace quorral {
class DisplayObject;
class Texture;
}  // namespace quorral

namespace yolkmote {

using runtime::Later;

/// What many screens ask about the game's things: their pictures and texts, the player's languages,
/// the rankings that run. Nothing is kept here.
class YolkmoteUtil {
 public:
  // ---- how an item looks and reads ----------------------------------------------------------
  // Names of pictures as the resource manager takes them. An item that the master data doesn't know
  // has neither picture nor text.
  static std::string getItemIconName(int32_t kind, int32_t id);
  static std::string getItemImageName(int32_t kind, int32_t id);
  static std::string getItemName(int32_t kind, int32_t id);
  static std::string getItemDesc(int32_t kind, int32_t id);
  static std::string getItemNum(int32_t kind, int32_t id, int32_t num);
  // Name and number in one text, or only one of them, as the kind wants it.
  static std::string getItemNameAndNum(int32_t kind, int32_t id, int32_t num);
  static std::string getItemNameAndMultNum(int32_t kind, int32_t id, int32_t num);
  static std::string getItemParamName(const ItemParam& item);
  static std::string getItemParamNum(const ItemParam& item);
  static std::string getItemParamNameAndNum(const ItemParam& item);
  static std::string getItemParamNameAndMultNum(const ItemParam& item);

  // A set shows the first of its items that the player can still receive, or its alternative.
  static std::string getAddableSetItemImageName(int32_t setId);
  static std::string getAddableSetItemName(int32_t setId);
  static std::string getAddableSetItemNum(int32_t setId);
  static bool isAlternativeItem(const Ptr<ItemParam>& item);

  /// The definition of an item that has one of its own, else null.
  static Ptr<Record> getItemDef(const ItemParam& item);
  static std::string getKitchenwareNameByRecipeNote(const RecipeNoteDef& note);
  static std::string getSpineName(int32_t yolkmoteId);
  /// What a home shows behind its creature. The first room stands in for one that there isn't.
  static std::string getRoomName(int32_t decorationId);
  static std::string getCollectionIconName(int32_t yolkmoteId);
  static std::string getARYolkmoteIconName(int32_t yolkmoteId);
  static std::string getYolkmoteRsrcIconName(int32_t rsrc);
  static std::string getARStampIconName(int32_t stampId);
  static std::string getARStampName(int32_t stampId);
  static std::string getDropItemIconName(const TouchEventParam& event);

  // ---- languages ---------------------------------------------------------------------------
  /// The game's language for one of the device.
  static std::string getEnableLocal(const std::string& language);
  static std::vector<std::string> getLanguages();  ///< that the player can choose from
  static bool isMultiLang() { return getLanguages().size() > 1; }
  /// False, too, for a language that newer master data no longer have.
  static bool isOffered(const std::string& language);
  static bool isTranslateByTf(const std::string& locale);
  /// Makes the faces of the current language ready.
  static void initFont(Later<void()> callback = {});

  // ---- rankings ----------------------------------------------------------------------------
  static int32_t getDeliverPoint(const UserProfileData& profile, int32_t yolkmoteId,
                                 bool isPresent = true);
  static bool isOpenRanking(int32_t contentType);
  /// The player's part in a ranking; null when it has none of that type for him.
  static Ptr<RankingContentDef> getRankingContent(const UserData& player, const RankingDef& ranking,
                                                  int32_t contentType);
  static Ptr<RankingContentDef> getRankingContent(const UserProfileData& player,
                                                  const RankingDef& ranking, int32_t contentType);

  // ---- texts, pages, sounds ----------------------------------------------------------------
  static std::string getSystemMailMessage(const SystemMailData& mail);
  static std::string getFriendUnlockConditionText();
  static std::string convertEuro(const std::string& price);
  static bool decorationEnbale();
  static void confirmGameExit();
  static void showHelpPage();
  static void showInfoPage();
  static void playFriendSE();
  static void cameraButtonSE();

  /// Centre x and y in the scene, width, height.
  static std::array<double, 4> getCenterPosAndWHOnEngine(const quorral::DisplayObject& object,
                                                         double offsetX = 0, double offsetY = 0);
  /// The picture on white; null for bytes that are no picture.
  static void loadByteArray2Texture(const runtime::Bytes& picture,
                                    Later<void(Ptr<quorral::Texture>)> callback);
  /// Links the player with an account of a social network; 0 is Twitter, 1 Facebook. The callback
  /// hears whether it is linked.
  static void registerSnsId(const std::string& snsUserId, int32_t snsType,
                            const std::string& pictureUrl, const std::string& cachePath,
                            Later<void(bool)> callback = {});
};

}  // namespace yolkmote
