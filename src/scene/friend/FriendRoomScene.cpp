#include "scene/friend/FriendRoomScene.h"

#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/EventPart.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendDetailDialog.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "scene/friend/HeartGaugeGroup.h"
#include "scene/friend/PresentMoneyAndFriendlyDialog.h"
#include "scene/friend/room/PresentMoneyUI.h"
#include "scene/friend/room/QuestionUI.h"
#include "scene/friend/room/RoomKitchen.h"
#include "ui/kit/GoTo.h"
#include "ui/room/HomeScroller.h"
#include "ui/room/TouchShield.h"
#include "ui/room/TouchTextGroup.h"
#include "util/Chance.h"
#include "vorel/display/ManuallySpineButton.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using quorral::Sprite;

namespace {

void playTouchSound() {
  SoundManager::playEffect(oneOf(
      {SoundEffectConstants::HOME_YOLKMOTE_TAP_1, SoundEffectConstants::HOME_YOLKMOTE_TAP_2}));
}

}  // namespace

struct FriendRoomScene::Widgets {
  explicit Widgets(FriendRoomScene& room)
      : scroller(
            room.displaySprite, room, [&room](int32_t page) { room.setScrollPageIndex(page); },
            [&room](double rate) { room.scrolled(rate); }, true),
        creature(room.part<vorel::ManuallySpineButton>("yolkmoteButton")),
        shield(room.part("yolkmoteQuad"), creature),
        touchWords(room.part<Sprite>("touchTextGroup")),
        title(room.part<Sprite>("titleGroup")),
        hearts(room.part<Sprite>("heartGroup")),
        money(room.part<Sprite>("presentMoneyGroup")),
        question(room.part<Sprite>("questionGroup"), room),
        kitchen(room, room.profile_) {}

  HomeScroller scroller;
  const Ptr<vorel::ManuallySpineButton> creature;
  TouchShield shield;
  TouchTextGroup touchWords;
  UIBase title;
  HeartGaugeGroup hearts;
  PresentMoneyUI money;
  QuestionUI question;
  RoomKitchen kitchen;
};

FriendRoomScene::FriendRoomScene(Profile profile, Later<void()> backFromRoomFunc)
    : Screen("FriendRoomLayout"),
      profile_(std::move(profile)),
      backFromRoomFunc_(std::move(backFromRoomFunc)) {}

FriendRoomScene::~FriendRoomScene() = default;

void FriendRoomScene::dispose() {
  if (ui_) ui_->touchWords.dispose();
  Screen::dispose();
}

// ---- loading: layouts and the room's record, then what that names, then what depends on those ---

void FriendRoomScene::setupProgress(Later<void(double)> onProgress) {
  Screen::setupProgress(guard(this, [this, onProgress] {
    load([this] { arrange(); }, always([onProgress] { onProgress(1); }));
  }));
}

void FriendRoomScene::addTasks() {
  loadTemplate("_TouchText",
               guard(this, [this](Ptr<SpriteExtractor> loaded) { touchText_ = loaded; }));
  loadTemplate("_CounterAmount",
               guard(this, [this](Ptr<SpriteExtractor> loaded) { amountLabel_ = loaded; }));
  fetch(PacketUtil::createWithInt(Words::FRIEND_ENTER_ROOM, profile_->encodedUid),
        guard(this, [this](const Value& answer) {
          userRoomInfo_ = answer.maybe<UserRoomInfo>();
          if (!userRoomInfo_) return;
          player().updateFriendlyData(userRoomInfo_->friendlyData);
          player().updateFriendPresentMoneyParam(profile_->encodedUid,
                                                 orEmpty(userRoomInfo_->friendPresentMoneyParam));
        }));
}

void FriendRoomScene::layoutBuilt(const BuildResult&) {
  ui_ = std::make_unique<Widgets>(*this);
  wireCreature();
  wireWays();
  onTap("detailButton", [this] { showDetail(); });
  onTap("assistButton", [this] { ui_->scroller.scrollToPageIndex(HomeScroller::PAGE_KITCHEN); });
}

void FriendRoomScene::ready() {
  setPicture("room", YolkmoteUtil::getRoomName(userRoomInfo_ ? userRoomInfo_->decorationId : 0));
  setPictureOrOwn("mountain", UserDataWrapper::eventPart().getBackgroundName());
  setPlayer("titleGroup.icon", *profile_);
  ui_->title.setText("level", std::to_string(profile_->playerRank));
  ui_->title.setText("name", uiText("friendRoom.room.name", profile_->playerName));
  ui_->title.setText("friendly", friendlinessText(profile_->encodedUid));
  if (!userRoomInfo_) return;
  const auto creature = GameSetting::getYolkmote(userRoomInfo_->placedYolkmoteId);
  if (creature) ui_->creature->setup(queue, creature->id, true);
  setShown("dish", creature && creature->dish);
  ui_->question.setup(userRoomInfo_->questionId);
  ui_->kitchen.setup(userRoomInfo_);
}

void FriendRoomScene::arrange() {
  ui_->scroller.resetViewPort();
  ui_->scroller.scrollToPageIndex(HomeScroller::PAGE_ROOM, 0);
  scrolled(1);
  const auto weather = part<vorel::SpineModel>("weatherSpineModel");
  weather->show();
  weather->changeAnimation("start_loop");
  for (const char* button : {"prevRoomButton", "nextRoomButton"})
    setShown(button, friends().getNumFriends() > 1 && friends().getFriendList().size() > 1);
  if (!userRoomInfo_) return;
  ui_->touchWords.setup(queue, userRoomInfo_->placedYolkmoteId, touchText_,
                        ui_->creature->getBounds(part("yolkmoteGroup")->parent()));
  const int32_t uid = profile_->encodedUid;
  ui_->money.setup(amountLabel_,
                   player().getMaxPresentMoneyToFriend(uid, defaultMoneyCap(*profile_)) -
                       player().currentFriendPresentMoney(uid));
  onUpdate([this] { showFriendliness(); });
}

// ---- coming and going --------------------------------------------------------------------------

void FriendRoomScene::addedToContainer() {
  Engine::lockTouchInput(classKey<FriendRoomScene>());
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY);
  Engine::setInterruptFunctionAtSwitchScene(guard(this, [](Later<void()> proceed) {
    PresentMoneyAndFriendlyDialog::show(std::move(proceed));
  }));
}

void FriendRoomScene::transitionOpenFinished() {
  Engine::unlockTouchInput(classKey<FriendRoomScene>());
  if (!userRoomInfo_) return tellNoLongerFriends(always([] { goTo(STATE_FRIEND); }));
  showFriendliness();
  FriendlyRewardDialog::show({{profile_->encodedUid, userRoomInfo_->lastFriendlyLevel, profile_}},
                             guard(this, [this] { startGuide(); }));
}

void FriendRoomScene::startGuide() {
  constexpr int32_t SHOW_QUESTION = 2;  // the steps before it are the pages
  const auto step = [this](int32_t index) {
    if (index < SHOW_QUESTION) ui_->scroller.scrollToPageIndex(index);
    if (index == SHOW_QUESTION) ui_->question.show();
  };
  if (!processNoticeTutorial(NoticeFlagData::NOTICE_FRIEND_ROOM, guard(this, step)))
    ui_->question.show();
}

void FriendRoomScene::wireWays() {
  const auto visit = [this](const Profile& other) {
    if (other) Engine::switchScene(std::make_shared<FriendRoomScene>(other, backFromRoomFunc_));
  };
  onTap("prevRoomButton", [=, this] { visit(friends().getPrevFriend(profile_)); });
  onTap("nextRoomButton", [=, this] { visit(friends().getNextFriend(profile_)); });
  onTap("goBackButton", [this] { backFromRoomFunc_ ? backFromRoomFunc_() : goTo(STATE_FRIEND); });
}

void FriendRoomScene::showDetail() {
  const auto remove = [this] { removeFollow(*this, profile_, always([] { goTo(STATE_FRIEND); })); };
  FriendDetailDialog::show(
      {.profile = profile_, .removeFunc = guard(this, remove), .disabledRoomButton = true},
      VISIBLE_ON_LOWER_UI_ALL);
}

// ---- the visit ---------------------------------------------------------------------------------

void FriendRoomScene::showFriendliness() {
  ui_->title.setText("friendly", friendlinessText(profile_->encodedUid));
  ui_->hearts.setValue(player().getFriendly(profile_->encodedUid));
}

void FriendRoomScene::wireCreature() {
  vorel::ManuallySpineButton& creature = *ui_->creature;
  const auto origin = part("origin");
  creature.setOrigin(origin->x(), origin->y());
  ui_->shield.yolkmoteQuad->addEventListener(
      quorral::TouchEvent::TOUCH, [&creature](Event& event) { creature.invokeListeners(event); });
  // So that rubbing doesn't turn the page.
  creature.setTouchBeganCallback([this] { ui_->scroller.setHorizontalScrollPolicy("off"); });
  creature.setTouchEndedCallback([this] { ui_->scroller.setHorizontalScrollPolicy("auto"); });
  creature.setRubCallback([this] { touched(true); });
  onTap("yolkmoteButton", [this] { touched(false); });
  creature.setReleaseBeganCallback([this] {
    playTouchSound();
    ui_->shield.raise();
  });
}

void FriendRoomScene::touched(bool isRub) {
  if (!Engine::isTopScene(this) || !userRoomInfo_) return;
  addMoney();
  ui_->touchWords.show(isRub);
  if (isRub) playTouchSound();
}

void FriendRoomScene::addMoney() {
  const int32_t uid = profile_->encodedUid, cap = defaultMoneyCap(*profile_);
  if (!player().isEnabledPresentMoneyToFriend(uid, cap)) return;
  const int32_t amount = player().presentMoneyToFriend(uid, profile_->playerRank, cap);
  ui_->money.add(amount);
  DataStorage::getLocalData()->incrementPendingFriendTouchEventCount(uid, amount);
}

void FriendRoomScene::setScrollPageIndex(int32_t pageIndex) {
  if (ui_) ui_->shield.setScrollPageIndex(pageIndex);
  setShown("titleGroup", pageIndex == HomeScroller::PAGE_ROOM);
}

void FriendRoomScene::scrolled(double rate) {
  if (!ui_) return;
  const double inRoom = std::max(2 * rate - 1, 0.0);
  ui_->money.setAlpha(inRoom);
  ui_->money.setVisible(inRoom > 0 && userRoomInfo_);
  ui_->kitchen.fade(inRoom, std::max(1 - 2 * rate, 0.0));
}

void FriendRoomScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  if (!ui_) return;
  ui_->shield.advanceTime();
  ui_->money.advanceTime(seconds);
  ui_->hearts.advanceTime();
  ui_->kitchen.advanceTime(seconds);
}

}  // namespace yolkmote
