#include "ui/menu/ExtraResponses.h"

#include <algorithm>

#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/AbilityPart.h"
#include "data/player/AvatarPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/FriendPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/LinkagePart.h"
#include "data/player/MissionPart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/StampPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/UtensilPart.h"
#include "data/player/VideoAdPart.h"
#include "data/player/YolkmotePart.h"
#include "platform/runtime/Text.h"
#include "scene/ranking/RankingRewardGetDialog.h"
#include "ui/items/ItemGetDialog.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

using Player = UserDataWrapper;
using Keys = TuvServletConstants;

/// "a,b" as two numbers; what is missing or no number is 0.
struct Pair {
  explicit Pair(const std::string& text) {
    const auto parts = StringUtil::split(text, ',');
    first = runtime::toInt(parts[0]);
    if (parts.size() > 1) second = runtime::toInt(parts[1]);
  }
  int32_t first = 0, second = 0;
};

// ---- points of a ranking -------------------------------------------------------------------

void showPointNotice(const RankingDef& ranking, int32_t points, Later<void()> callback) {
  const EventPart& events = Player::eventPart();
  const std::string unit = events.getRankingPointText();
  tell(StringUtil::format(events.getRankingPointGetText(), ranking.title, unit, withCommas(points)),
       uiText("ranking.get.pts.title", unit), callback);
}

void showPointRewards(const RankingDef& ranking, const RankingContentDef& content,
                      const std::vector<int32_t>& reached) {
  const auto reward = GameSetting::getRankingReward(content.rewardId);
  if (!reward || orEmpty(reward->pointRewards).empty() || reached.empty())
    return ResidentMenuUI_Yolkmote::showRankingGlobalPointRewards();

  const EventPart& events = Player::eventPart();
  const std::string unit = events.getRankingPointText();
  std::vector<Ptr<ItemParam>> items;
  std::vector<std::string> messages;
  for (const int32_t points : reached) {
    const auto& steps = *reward->pointRewards;
    const auto step =
        std::ranges::find_if(steps, [&](const auto& each) { return each && each->argi == points; });
    if (step == steps.end() || orEmpty((*step)->screeningItems).empty()) continue;
    if (!(*step)->screeningItems->front()) continue;
    items.push_back((*step)->screeningItems->front());
    messages.push_back(StringUtil::format(events.getRankingPointRewardText(), ranking.title, unit,
                                          withCommas(points)));
  }
  RankingRewardGetDialog::show(
      ranking.id, items, always([] { ResidentMenuUI_Yolkmote::showRankingGlobalPointRewards(); }),
      messages, {uiText("ranking.tab.pts.reward", unit)});
}

void addRankingPoints(const Value& extra) {
  if (const auto ranking = GameSetting::getRanking(extra.at(1).asInt()))
    showPointNotice(*ranking, extra.at(2).asInt(), {});
}

void rewardRankingPoints(const Value& extra) {
  const auto ranking = GameSetting::getRanking(extra.at(1).asInt());
  if (!ranking) return;
  const auto& contents = orEmpty(ranking->content);
  const int32_t index = extra.at(4).asInt();
  if (index < 0 || index >= std::ssize(contents) || !contents[index]) return;
  showPointNotice(
      *ranking, extra.at(2).asInt(),
      always([ranking, content = contents[static_cast<size_t>(index)],
              reached = toInts(extra.at(3))] { showPointRewards(*ranking, *content, reached); }));
}

// ---- lists ---------------------------------------------------------------------------------

void updateMissions(const Value& extra) {
  MissionPart& missions = Player::missionPart();
  missions.updateMission(extra.at(1));
  if (!extra.at(2).isNull()) missions.updateDailyMissionKeyList(toInts(extra.at(2)));
  if (extra.at(3).size() > 0) missions.setNextDailyMissionSupplySecs(extra.at(3).at(0).asInt());
}

void giveLinkBonus(const Value& extra) {
  player().setBitFlag(1, true);
  ItemGetDialog::show(extra.at(1).as<GetItemResult>(), {}, uiText("sns.link.bonus.desc"),
                      uiText("sns.link.bonus.title"));
}

const std::map<std::string, void (*)(const Value& extra), std::less<>> LIST_HANDLERS = {
    {Keys::RESPONSE_EXTRA_MODIFIED_MISSION, updateMissions},
    {Keys::RESPONSE_EXTRA_TOUCH_INFO,
     [](const Value& extra) { player().updateTouchInfo(extra.at(1).as<TouchInfo>()); }},
    {Keys::RESPONSE_EXTRA_SET_ITEM,
     [](const Value& extra) { ResidentMenuUI_Yolkmote::noteBought(extra.at(1)); }},
    {Keys::RESPONSE_EXTRA_ABILITY,
     [](const Value& extra) {
       Player::abilityPart().updateAbilities(toRecords<UserAbilityData>(extra.at(1)));
     }},
    {Keys::RESPONSE_EXTRA_FEATURE,
     [](const Value& extra) { Player::featurePart().updateFeatures(toInts(extra.at(1))); }},
    {Keys::RESPONSE_EXTRA_KITCHENWARE,
     [](const Value& extra) {
       Player::kitchenwarePart().addKitchenwares(toRecords<KitchenwareData>(extra.at(1)));
     }},
    {Keys::RESPONSE_EXTRA_RECIPE_NOTE,
     [](const Value& extra) {
       Player::recipeNotePart().addRecipeNotes(toRecords<RecipeNoteData>(extra.at(1)));
     }},
    {Keys::RESPONSE_EXTRA_YOLKMOTE,
     [](const Value& extra) { player().addRecipes(toRecords<YolkmoteData>(extra.at(1))); }},
    {Keys::RESPONSE_EXTRA_AVATAR,
     [](const Value& extra) { Player::avatarPart().updateAvatars(extra.at(1).as<AvatarInfo>()); }},
    {Keys::RESPONSE_EXTRA_DECORATION,
     [](const Value& extra) {
       Player::decorationPart().updateDecorations(extra.at(1).as<DecorationInfo>());
     }},
    {Keys::RESPONSE_EXTRA_STAMP,
     [](const Value& extra) { Player::stampPart().updateStamps(extra.at(1).as<StampInfo>()); }},
    {Keys::RESPONSE_EXTRA_USEFUL,
     [](const Value& extra) { Player::usefulPart().updateUsefuls(extra.at(1).as<UsefulInfo>()); }},
    {Keys::RESPONSE_EXTRA_UTENSIL,
     [](const Value& extra) {
       Player::utensilPart().updateUtensils(extra.at(1).as<UtensilInfo>());
     }},
    {Keys::RESPONSE_EXTRA_LINKAGE,
     [](const Value& extra) { Player::linkagePart().update(toRecords<LinkageData>(extra.at(1))); }},
    {Keys::RESPONSE_EXTRA_SNS_LINK_BONUS, giveLinkBonus},
    {Keys::RESPONSE_EXTRA_EVENT,
     [](const Value& extra) {
       Player::eventPart().update(toRecords<EventData>(extra.at(1)));
       Player::yolkmotePart().markRecipes();
     }},
    {Keys::RESPONSE_EXTRA_ID_PRESENT,
     [](const Value& extra) { player().updateNumAcquiredIdentifiedPresent(toInts(extra.at(1))); }},
    {Keys::RESPONSE_EXTRA_RANKING_POINT_ADD, addRankingPoints},
    {Keys::RESPONSE_EXTRA_RANKING_POINT_REWARD, rewardRankingPoints},
    {Keys::RESPONSE_EXTRA_RANKING_GLOBAL_POINT_REWARD,
     [](const Value& extra) {
       player().pushRankingGlobalPointRewardParam(extra.at(1).asInt(), extra.at(3).asInt(),
                                                  toInts(extra.at(2)));
     }},
};

// ---- texts ---------------------------------------------------------------------------------

void reloadSetting(const std::string& extra, const std::string& version) {
  Engine::showLoading(extra);
  GameSetting::setupForVersion(runtime::toInt(version),
                               always([extra] { Engine::hideLoading(extra); }));
}

void updateVideoRewards(const std::string& value) {
  const Pair acquiredAndSecs(value);
  Player::videoAdPart().updateNumAcquiredReward(acquiredAndSecs.first);
  Player::videoAdPart().updateRestTimeSecs(acquiredAndSecs.second);
}

void updateMonthlyPass(const std::string& secs) {
  const int32_t end = runtime::toInt(secs);
  player().setFinishMonthlyBonusTimeSec(end);
  if (end > 0) player().setNoticeMonthlyBonusTimeSec(0);
}

struct TextHandler {
  const char* key;
  void (*handle)(const std::string& value);
};

/// The first key that starts the text counts.
const TextHandler TEXT_HANDLERS[] = {
    {Keys::RESPONSE_EXTRA_NUM_PRESENTS,
     [](const std::string& value) {
       const Pair counts(value);
       player().setNumUnreadInfoAndPresents(counts.first);
       player().setNumFriendPresents(counts.second);
     }},
    {Keys::RESPONSE_EXTRA_NUM_FOLLOWERS,
     [](const std::string& value) {
       const Pair counts(value);
       Player::friendPart().setNumFollowers(counts.first);
       Player::friendPart().setNumFriends(counts.second);
     }},
    {Keys::RESPONSE_EXTRA_NUM_FOLLOWS,
     [](const std::string& value) {
       const Pair counts(value);
       Player::friendPart().setNumFollows(counts.first);
       Player::friendPart().setNumFriends(counts.second);
     }},
    {Keys::RESPONSE_EXTRA_RATE_INTER_ADS,
     [](const std::string& value) { settings().setInterstitialAdsRate(value); }},
    {Keys::RESPONSE_EXTRA_RATE_BANNER_ADS,
     [](const std::string& value) {
       settings().setBannerAdsRate(value);
       BannerAdvertisingManager::ratesChanged();
     }},
    {Keys::RESPONSE_EXTRA_RATE_VIDEO_ADS,
     [](const std::string& value) { settings().setVideoAdsRate(value); }},
    {Keys::RESPONSE_EXTRA_PRIORITY_VIDEO_ADS,
     [](const std::string& value) { settings().setPriorityvideoAdsCompanyList(value); }},
    {Keys::RESPONSE_EXTRA_VIDEO_AD_REWARD, updateVideoRewards},
    {Keys::RESPONSE_EXTRA_TOUCH,
     [](const std::string& value) {
       if (const int32_t money = runtime::toInt(value))
         ResidentMenuUI_Yolkmote::addFreeMoney(money);
     }},
    {Keys::RESPONSE_EXTRA_TOUCH_UPDATE,
     [](const std::string& value) {
       ResidentMenuUI_Yolkmote::setFreeMoney(runtime::toInt(value));
     }},
    {Keys::RESPONSE_EXTRA_NEW_FRIEND,
     [](const std::string& value) { Player::friendPart().setNumNewFriend(runtime::toInt(value)); }},
    {Keys::RESPONSE_EXTRA_PRESENT_MONEY,
     [](const std::string& value) {
       player().setNumPresentMoneyFromFriend(runtime::toInt(value));
     }},
    {Keys::RESPONSE_EXTRA_ASSIST,
     [](const std::string& value) { player().setNumAssistFromFriend(runtime::toInt(value)); }},
    {Keys::RESPONSE_EXTRA_HIDE_YOLKO,
     [](const std::string& value) { player().hideYolkoId = runtime::toInt(value); }},
    {Keys::RESPONSE_EXTRA_OFFERWALL,
     [](const std::string& value) {
       player().updateDisabledOfferwallFlag(runtime::toInt(value) == 1);
     }},
    {Keys::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, updateMonthlyPass},
    {Keys::RESPONSE_EXTRA_MENU_ITEMS,
     [](const std::string& value) { player().updateMenuItems(StringUtil::split(value, ',')); }},
    {Keys::RESPONSE_EXTRA_TOUCH_COUNT,
     [](const std::string& value) { player().setSendTouchCount(runtime::toInt(value)); }},
    {Keys::RESPONSE_EXTRA_NOTICE_PREMIUM,
     [](const std::string& value) {
       player().setNoticeMonthlyBonusTimeSec(runtime::toInt(value));
     }},
};

void handleExtraResponseString(const std::string& text) {
  const std::string_view reload = Keys::RESPONSE_EXTRA_RELOAD_SETTING;
  if (text.starts_with(reload)) return reloadSetting(text, text.substr(reload.size()));
  for (const auto& [key, handle] : TEXT_HANDLERS) {
    if (text.starts_with(key)) return handle(text.substr(std::string_view(key).size()));
  }
}

void handleList(const Value& extra) {
  if (!extra.at(0).isText()) return;
  const auto handler = LIST_HANDLERS.find(extra.at(0).asText());
  if (handler != LIST_HANDLERS.end()) handler->second(extra);
}

}  // namespace

bool handleExtraResponse(const Value& extra) {
  if (!Player::isInitialized()) return false;
  Logger::debug("extra {}", extra);
  if (extra.isText()) {
    handleExtraResponseString(extra.asText());
  } else if (extra.isList()) {
    handleList(extra);
  } else if (const auto mail = extra.maybe<SystemMailData>()) {
    player().pushDialogSystemMail(mail);
  } else if (const auto notices = extra.maybe<NoticeFlagData>()) {
    Player::data()->noticeFlagData = notices;
  }
  return true;
}

}  // namespace yolkmote
