// What home offers to one who arrives: one talk of the guide, or the chain of all that is new.
#include "common/DialogSystemMailChecker.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/UtensilShop.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/collection/AcquiredKitchenwareDialog.h"
#include "scene/collection/AcquiredRecipeNoteDialog.h"
#include "scene/friend/PresentMoneyAndFriendlyDialog.h"
#include "scene/home/HomeWidgets.h"
#include "scene/info/AssistNoticeDialog.h"
#include "scene/info/ComicDialog.h"
#include "scene/info/FeatureNoticeDialog.h"
#include "scene/linkage/LinkageAchievementDialog.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

using Notice = NoticeFlagData;

namespace {

/// Each calls on when it is done, or at once when it has nothing to show.
void (*const CHAIN[])(Later<void()>) = {DialogSystemMailChecker::checkDialogMail,
                                        AcquiredKitchenwareDialog::show,
                                        AcquiredRecipeNoteDialog::show,
                                        ResidentMenuUI_Yolkmote::checkClearedMission,
                                        LinkageAchievementDialog::show,
                                        PresentMoneyAndFriendlyDialog::show,
                                        AssistNoticeDialog::show,
                                        ResidentMenuUI_Yolkmote::showRankingGlobalPointRewards,
                                        ResidentMenuUI_Yolkmote::checkReceipt};

template <int32_t TYPE>
bool has() {
  return hasFeature(TYPE);
}
template <int32_t UTENSIL>
bool isSold() {
  return sellsUtensil(GameSetting::def(), UTENSIL);
}
bool hasEventMission() {
  return UserDataWrapper::missionPart().getNumEventMission() > 0;
}
bool hasRanking() {
  return !UserDataWrapper::eventPart().getRankingIds(true, true).empty();
}

struct HomeTalk {
  int32_t notice;
  bool (*alsoNeeds)() = nullptr;
  const char* liveButton = nullptr;  ///< the one that stays touchable
};

/// In the order in which they are tried.
const HomeTalk TALKS[] = {
    {Notice::NOTICE_AR_CAMERA_HOME_INDUCTION, has<FeatureDef::TYPE_AR>},
    {Notice::NOTICE_COOKING_ITEM_INFO, isSold<UtensilDef::UTENSIL_TIMING_PLATE>, "shopButton"},
    {Notice::NOTICE_FIRST_ITEM_INFO, has<FeatureDef::TYPE_USEFUL>, "usefulButton"},
    {Notice::NOTICE_MISSION_INFO, has<FeatureDef::TYPE_MISSION>, "challengeButton"},
    {Notice::NOTICE_MISSION_DAILY_INFO, has<FeatureDef::TYPE_MISSION_DAILY>, "challengeButton"},
    {Notice::NOTICE_MISSION_EVENT_INFO, hasEventMission, "eventButton"},
    {Notice::NOTICE_FRIEND_LIST, has<FeatureDef::TYPE_FRIEND>, "friendButton"},
    {Notice::NOTICE_MICROWAVE_ATTENTION, isSold<UtensilDef::UTENSIL_MICROWAVE>, "shopButton"},
    {Notice::NOTICE_RANKING_EVENT_INFO, hasRanking, "eventButton"},
    {Notice::NOTICE_DECO_GUIDE, has<FeatureDef::TYPE_ROOM_DECO>, "usefulButton"},
    {Notice::NOTICE_GACHA_INFO, has<FeatureDef::TYPE_GACHA>},
    {Notice::NOTICE_GOLD_EGG_INTRO},
    {Notice::NOTICE_SNS_ICON, has<FeatureDef::TYPE_SNS_ICON>},
    {Notice::NOTICE_HIDE_YOLKO_GUIDE}};

const HomeTalk* talkOf(int32_t notice) {
  const auto talk = std::ranges::find(TALKS, notice, &HomeTalk::notice);
  return talk == std::end(TALKS) ? nullptr : talk;
}

/// What a talk keeps out of reach.
constexpr const char* BUTTONS[] = {"menuButton",       "shopButton",      "infoButton",
                                   "infoIconButton",   "movieButton",     "usefulButton",
                                   "friendButton",     "challengeButton", "gachaButton",
                                   "cameraButton",     "profileButton",   "collectionButton",
                                   "yolkmoteButton",   "eventButton",     "eventNoticeButton",
                                   "kitchenwareGroup", "completedButton", "emptyButton"};

/// By the numbers that the talks give them.
constexpr const char* ARROW_TARGETS[] = {
    "friendButton", "usefulButton",   "challengeButton", "kitchenware0.button", "shopButton",
    "cameraButton", "yolkmoteButton", "eventButton",     HideYolkmote::BUTTON};

enum NoticeAction {
  FREE_BUTTONS,
  TO_KITCHEN,
  PRESENT_CAMERA,
  PRESENT_GACHA,
  PRESENT_SNS_ICON,
  TO_ROOM,
  RANKING_STORY,
  START_HIDDEN_CREATURE
};

void endTalk() {
  if (const auto panel = Engine::getSceneFromStack<GuideTalkPanel>()) panel->finish();
}

}  // namespace

void HomeScene::transitionOpenFinished() {
  if (isTutorial()) return processTutorial();
  if (checkNoticeTutorial()) return;
  Engine::unlockTouchInput(classKey<HomeScene>());
  if (kitchenwareType_ < 0 || kitchenwareType_ >= std::ssize(ui_->kitchenwares))
    return checkVariousDialog(false);
  ui_->kitchenwares[kitchenwareType_].triggered(navigateParam_);
}

void HomeScene::checkVariousDialog(bool callCookingBack, size_t step) {
  // A mail may have led to another screen, or the player has gone there between two steps.
  if (Engine::sceneStack().front().get() != this) return;
  if (step < std::size(CHAIN)) {
    return CHAIN[step](guard(this, [=, this] { checkVariousDialog(callCookingBack, step + 1); }));
  }
  ui_->message.show();
  const bool startsCreature = std::exchange(appearHideYolkoCookingBack_, false) || !callCookingBack;
  if (startsCreature && ui_->hideYolko) return ui_->hideYolko->startMove();
  InterstitialAdvertisingManager::showInterstitialAds();
}

// ---- the guide's talks ---------------------------------------------------------------------

bool HomeScene::isStartableConditionByNotice(int32_t notice) {
  const HomeTalk* talk = talkOf(notice);
  return talk && player().isCanStartNoticeFlag(notice) && (!talk->alsoNeeds || talk->alsoNeeds());
}

bool HomeScene::checkNoticeTutorial() {
  return std::ranges::any_of(
      TALKS, [this](const HomeTalk& talk) { return checkNoticeTargetTutorial(talk.notice); });
}

bool HomeScene::checkNoticeTargetTutorial(int32_t notice) {
  if (!isStartableConditionByNotice(notice)) return false;
  if (notice != Notice::NOTICE_GOLD_EGG_INTRO) setTouchableButton4Tutorial(false);
  if (const char* button = talkOf(notice)->liveButton) part(button)->setTouchable(true);
  return processNoticeTutorial(
      notice, guard(this, [this](int32_t index) { noticeTutorialAction(index); }),
      guard(this, [this](int32_t index) { return getGuideArrowPos(index); }),
      always([] { Engine::hideLoading(classKey<HomeScene>()); }));
}

void HomeScene::setTouchableButton4Tutorial(bool touchable) {
  for (const char* button : BUTTONS) part(button)->setTouchable(touchable);
  ui_->scroller.setTutorialFlag(!touchable);
  // Not by the remembered page: placing a creature makes that the room while the wall still shows.
  ui_->scroller.setLeftButtonVisible(scrollPageIndex_ == HomeScroller::PAGE_ROOM);
  ui_->scroller.setRightButtonVisible(scrollPageIndex_ != HomeScroller::PAGE_ROOM);
  setHorizontalScrollPolicy(touchable ? "auto" : "off");
}

void HomeScene::noticeTutorialAction(int32_t index) {
  switch (index) {
    case FREE_BUTTONS:
      return setTouchableButton4Tutorial(true);
    case TO_KITCHEN:
      return ui_->scroller.scrollLeft();
    case PRESENT_CAMERA:
      return FeatureNoticeDialog::show(FeatureDef::TYPE_AR);
    case PRESENT_GACHA:
      return FeatureNoticeDialog::show(FeatureDef::TYPE_GACHA);
    case PRESENT_SNS_ICON:
      return FeatureNoticeDialog::show(FeatureDef::TYPE_SNS_ICON);
    case TO_ROOM:
      return ui_->scroller.scrollRight();
    case RANKING_STORY:
      return showRankingStory();
    case START_HIDDEN_CREATURE:
      if (ui_->hideYolko && !ui_->hideYolko->isLost()) return ui_->hideYolko->startMove();
      // Without his picture nobody could find him, and the talk would wait for ever.
      setTouchableButton4Tutorial(true);
      endTalk();
  }
}

void HomeScene::showRankingStory() {
  playHomeMusic();
  const auto ids = UserDataWrapper::eventPart().getRankingIds(true, true);
  const auto ranking = ids.empty() ? nullptr : GameSetting::getRanking(ids.front());
  const auto& comics = GameSetting::def().comicMap;
  if (ranking && comics.contains(ranking->storyComicId)) {
    return ComicDialog::show(
        ranking->id, comics.at(ranking->storyComicId), nullptr,
        guard(this, [this] { resumeNoticeTutorial(Notice::NOTICE_RANKING_EVENT_INFO); }));
  }
  setTouchableButton4Tutorial(true);
  endTalk();
}

GuidePlace HomeScene::getGuideArrowPos(int32_t index) const {
  if (index < 0 || index >= std::ssize(ARROW_TARGETS) || !findPart(ARROW_TARGETS[index])) return {};
  return placeOf(ARROW_TARGETS[index]);
}

}  // namespace yolkmote
