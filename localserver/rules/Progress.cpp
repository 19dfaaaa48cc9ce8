#include "localserver/rules/Progress.h"

#include "data/UtensilShop.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

using Flags = NoticeFlagData;
using Feature = FeatureDef;

namespace {

constexpr int32_t EGG_TIMER = 5;
/// What the talk about useful items has the player use.
constexpr int32_t FIRST_USEFUL = 1;

struct Step {
  int32_t rank = 0;
  int32_t utensil = 0;  ///< 0: none is needed
  std::vector<int32_t> features, notices;
};

const Step STEPS[] = {
    {.features = {Feature::TYPE_DELUSION, Feature::TYPE_USEFUL},
     .notices = {Flags::NOTICE_FIRST_PROFILE, Flags::NOTICE_MISSION_ATTENTION,
                 Flags::NOTICE_RECIPE_RELEASE, Flags::NOTICE_AR_CAMERA_INTRO,
                 Flags::NOTICE_RARE_VOICE, Flags::NOTICE_EVENT_KW_INFO}},
    {.utensil = UtensilDef::UTENSIL_PICTURE_BOOK, .features = {Feature::TYPE_COLLECTION}},
    {.utensil = UtensilDef::UTENSIL_TIMING_PLATE,
     .features = {Feature::TYPE_MANUAL_STOP},
     .notices = {Flags::NOTICE_COOKING_ITEM_ALREADY}},
    {.utensil = EGG_TIMER, .features = {Feature::TYPE_PLACE}},
    {.rank = 3, .features = {Feature::TYPE_RARE_VOICE, Feature::TYPE_MISSION}},
    {.rank = 4, .features = {Feature::TYPE_AR, Feature::TYPE_GACHA, Feature::TYPE_MISSION_DAILY}},
    {.rank = 5,
     .features = {Feature::TYPE_FRIEND, Feature::TYPE_SNS_ICON},
     .notices = {Flags::NOTICE_FRIEND_DETAIL, Flags::NOTICE_FRIEND_ROOM}},
    {.rank = 6, .features = {Feature::TYPE_ROULETTE_SPEED, Feature::TYPE_ROOM_DECO}},
};

bool owns(Call& call, int32_t utensil) {
  return held(call, ItemParam::KIND_UTENSIL, utensil) > 0;
}

template <int32_t UTENSIL>
bool knowsShopButLacks(Call& call) {
  return noticeState(call, Flags::NOTICE_FIRST_SHOPPING) == Flags::FLAG_DONE &&
         !owns(call, UTENSIL) && sellsUtensil(call.master, UTENSIL);
}

bool hasAChoiceOfRooms(Call& call) {
  return std::ranges::count_if(call.data().decorationMap,
                               [](const auto& entry) { return entry.second->acquired; }) > 1;
}

bool festivalRuns(Call& call) {
  return eventRuns(call, FESTIVAL);
}

struct HomeNotice {
  int32_t notice, rank;
  bool (*alsoNeeds)(Call&) = nullptr;

  bool isDue(Call& call) const {
    return call.data().rank >= rank && (!alsoNeeds || alsoNeeds(call));
  }
};

/// Between two talks he comes home once to himself, and to what home has to show.
struct HomeTalks {
  bool pause = false;
  KEPT(HomeTalks, pause)
};

/// What he has long used needs no talk: those that tell of metal and capsules come early.
const HomeNotice HOME_NOTICES[] = {
    {Flags::NOTICE_AR_CAMERA_HOME_INDUCTION, 4},
    {Flags::NOTICE_COOKING_ITEM_INFO, 3, knowsShopButLacks<UtensilDef::UTENSIL_TIMING_PLATE>},
    {Flags::NOTICE_FIRST_ITEM_INFO, 0},
    {Flags::NOTICE_GOLD_EGG_INTRO, 0},
    {Flags::NOTICE_GACHA_INFO, 4},
    {Flags::NOTICE_MISSION_INFO, 3},
    {Flags::NOTICE_MISSION_EVENT_INFO, 5, festivalRuns},
    {Flags::NOTICE_FRIEND_LIST, 5},
    {Flags::NOTICE_MICROWAVE_ATTENTION, 4, knowsShopButLacks<UtensilDef::UTENSIL_MICROWAVE>},
    {Flags::NOTICE_RANKING_EVENT_INFO, 5, canAttendRanking},
    {Flags::NOTICE_DECO_GUIDE, 6, hasAChoiceOfRooms},
    {Flags::NOTICE_MISSION_DAILY_INFO, 4},
    {Flags::NOTICE_SNS_ICON, 5},
    {Flags::NOTICE_HIDE_YOLKO_GUIDE, 3},
};

/// Answers whether there was one.
bool raiseNextTalk(Call& call) {
  const auto next = std::ranges::find_if(HOME_NOTICES, [&](const HomeNotice& each) {
    return noticeState(call, each.notice) == Flags::FLAG_NOTSET && each.isDue(call);
  });
  if (next == std::end(HOME_NOTICES)) return false;
  raiseNotice(call, next->notice);
  if (next->notice == Flags::NOTICE_FIRST_ITEM_INFO && hasRoom(call, useful(FIRST_USEFUL))) {
    grant(call, useful(FIRST_USEFUL));
    changed(call, Part::USEFUL, FIRST_USEFUL);
  }
  return true;
}

}  // namespace

int32_t tutorialStep(Call& call) {
  return call.data().noticeFlagData->tutorialProgress;
}

bool hasFinishedTutorial(Call& call) {
  return tutorialStep(call) >= Flags::PROGRESS_MAX;
}

void advanceTutorial(Call& call, int32_t step) {
  call.data().noticeFlagData->tutorialProgress =
      std::clamp(step, tutorialStep(call), Flags::PROGRESS_MAX);
  changed(call, Part::FLAGS);
}

bool hasFeature(Call& call, int32_t type) {
  return std::ranges::count(orEmpty(call.data().features), type) > 0;
}

void openFeature(Call& call, int32_t type) {
  if (hasFeature(call, type)) return;
  call.data().features->push_back(type);
  changed(call, Part::FEATURES);
}

int32_t noticeState(Call& call, int32_t notice) {
  return call.data().noticeFlagData->noticeFlags->at(notice);
}

void setNoticeState(Call& call, int32_t notice, int32_t state) {
  call.data().noticeFlagData->noticeFlags->at(notice) = static_cast<uint8_t>(state);
  changed(call, Part::FLAGS);
}

void raiseNotice(Call& call, int32_t notice) {
  if (!hasFinishedTutorial(call) || noticeState(call, notice) != Flags::FLAG_NOTSET) return;
  setNoticeState(call, notice, Flags::FLAG_SET);
}

void openWhatIsEarned(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  for (const Step& step : STEPS) {
    if (call.data().rank < step.rank || (step.utensil > 0 && !owns(call, step.utensil))) continue;
    for (const int32_t feature : step.features) openFeature(call, feature);
    for (const int32_t notice : step.notices) raiseNotice(call, notice);
  }
  openEarnedRecipes(call);
}

void raiseHomeNotice(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  const auto waits = [&](const HomeNotice& each) {
    return noticeState(call, each.notice) == Flags::FLAG_SET && each.isDue(call);
  };
  if (std::ranges::any_of(HOME_NOTICES, waits)) return;
  openWhatIsEarned(call);
  bool& pause = call.kept<HomeTalks>().pause;
  pause = !pause && raiseNextTalk(call);
  if (!pause) openEarnedRecipes(call, true);
}

}  // namespace yolkmote::server
