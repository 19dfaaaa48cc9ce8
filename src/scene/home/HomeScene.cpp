// How home loads, what it refreshes, and its clocks.
#include <numbers>

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Friends.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/AbilityPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeWidgets.h"
#include "scene/kitchen/CookingScene.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

using quorral::Sprite;

namespace {

constexpr double RAINBOW_SECONDS_A_TURN = 10;

void turnRainbow(const Ptr<DisplayObject>& rainbow, double seconds) {
  const bool shines = UserDataWrapper::abilityPart().existsKind(AbilityParam::KIND_TOUCH);
  if (shines && !rainbow->visible()) TweenAnimator::startItself(rainbow, "start");
  rainbow->setVisible(shines);
  if (!shines) return;
  rainbow->setRotation(rainbow->rotation() +
                       2 * std::numbers::pi * seconds / RAINBOW_SECONDS_A_TURN);
}

size_t countEvents() {
  const auto& events = UserDataWrapper::eventPart().getEventMap();
  return events ? events->size() : 0;
}

}  // namespace

HomeWidgets::HomeWidgets(HomeScene& home)
    : scroller(
          home.part<Sprite>(""), home, [&home](int32_t page) { home.setScrollPageIndex(page); },
          [&home](double rate) { home.scrolled(rate); }),
      creature(home.part<vorel::ManuallySpineButton>("yolkmoteButton")),
      shield(home.part("yolkmoteQuad"), creature),
      rainbow(home.part("bombEffect")),
      fadingGroup(home.part("fadingGroup")),
      serif(home.part<Sprite>("rightSerifGroup"), home.part<Sprite>("leftSerifGroup")),
      touchText(home.part<Sprite>("touchTextGroup")),
      heaven(home),
      delusion(home),
      completed(home, "completedButton", NoticeButtonUI::TYPE_COMPLETE),
      empty(home, "emptyButton", NoticeButtonUI::TYPE_EMPTY),
      profile(home, "profileButton"),
      infoIcon(home),
      eventNotice(home),
      movie(home),
      zadevov(home),
      message(home) {
  for (int32_t type = 0; type < KitchenwareDef::TYPE_NUM; ++type)
    kitchenwares.emplace_back(home, type);
}

HomeWidgets::~HomeWidgets() {
  serif.dispose();
}

HomeScene::HomeScene(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam)
    : Screen("HomeLayout_1"),
      kitchenwareType_(kitchenwareType),
      navigateParam_(navigateParam),
      cookingScene_(std::make_shared<CookingScene>(guard(this, [this] { cookingShown(); }),
                                                   guard(this, [this] { cookingLeft(); }))) {
  if (kitchenwareType >= 0) player().setHomeScrollPosition(UserDataWrapper::HOME_LEFT);
}

HomeScene::~HomeScene() = default;

void HomeScene::dispose() {
  if (isDisposed()) return;
  cookingScene_->dispose();
  Screen::dispose();
  ui_ = nullptr;
  heavenItem_ = delusionItem_ = touchText_ = nullptr;
  tutorialCreatures_.clear();
}

void HomeScene::openKitchen(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam) {
  goTo(STATE_HOME, [=] { return std::make_shared<HomeScene>(kitchenwareType, navigateParam); });
}

bool HomeScene::isTutorial() {
  return !player().isCompletedTutorial();
}

// ---- the time of day -----------------------------------------------------------------------

int32_t HomeScene::getTimeType() {
  const int32_t hour = TimeZoneUtil::getDateInstance(TimeZoneUtil::epochMillisToOffsetSecs()).hours;
  if (hour < 4 || hour >= 18) return TIME_TYPE_NIGHT;
  return hour < 12 ? TIME_TYPE_MORNING : TIME_TYPE_NOON;
}

void HomeScene::showTimeOfDay(Parts& room) {
  constexpr uint32_t SKIES[] = {0xB5FAFF, 0x7ECFF7, 0x4A85AD};
  const int32_t time = getTimeType();
  const bool night = time == TIME_TYPE_NIGHT;
  room.part<quorral::Quad>("bgQuad")->setColor(SKIES[time]);
  room.part<quorral::Quad>("mountain")->setColor(night ? 0x89B3E1 : 0xFFFFFF);
  const auto weather = room.part<vorel::SpineModel>("weatherSpineModel");
  weather->show();
  weather->changeAnimation(night ? "start2_loop" : "start_loop");
}

void HomeScene::playHomeMusic() {
  const int32_t index = getTimeType() == TIME_TYPE_NIGHT ? 1 : 0;
  SoundManager::playMusic(UserDataWrapper::eventPart().getEventBGM(index), -1);
}

// ---- loading: layouts and the server's news, then the room, then what depends on the creature

void HomeScene::setupProgress(Later<void(double)> onProgress) {
  Screen::setupProgress(guard(this, [this, onProgress] {
    load([this] { setup(); }, always([onProgress] { onProgress(1); }));
  }));
}

void HomeScene::addTasks() {
  for (const auto& [layout, extractor] :
       {std::pair("_HeavenItem", &heavenItem_), std::pair("_DelusionItem", &delusionItem_),
        std::pair("_TouchText", &touchText_)}) {
    loadTemplate(layout, guard(this, [into = extractor](const auto& loaded) { *into = loaded; }));
  }
  cookingScene_->loadCookingScene(queue);
  fetch(PacketUtil::create(TuvServletConstants::HOME_GET_INFO),
        guard(this, [this](const Value& answer) { takeInfo(answer); }));
  for (const auto& path : getVoicePaths({player().getPlacedYolkmoteId()}))
    SoundManager::loadVoiceForTask(queue, path);
  if (isTutorial()) preloadTutorialCreatures();
}

void HomeScene::takeInfo(const Value& answer) {
  player().updateTouchInfo(answer.at(0).maybe<TouchInfo>());
  player().removeDropItemEvent();
  player().removeHeavenEvent();
  questionData_ = answer.at(1).maybe<QuestionInfo>();
  delusionRestTimes_ = toInts(answer.at(2));
  const auto freePlay = toInts(answer.at(3));
  enabledGachaFreePlay_ = !freePlay.empty() && freePlay[0] != 0;
  player().resetMailNoticeIconIds();
  player().updateMailNoticeIconIds(toInts(answer.at(4)));
}

void HomeScene::layoutBuilt(const BuildResult&) {
  ui_ = std::make_unique<HomeWidgets>(*this);
  ui_->scroller.setupLeftAndRightButton();
  wireCreature();
  wireButtons();
}

void HomeScene::ready() {
  loadRoom();
  createHideYolko();
  ResidentMenuUI_Yolkmote::getInstance()->loadMenuUI(queue);
  showProfilePicture();
  ui_->message.setup(questionData_);
  if (player().isFirstYolkmoteTouch()) {
    setPicture("firstYolkmoteTouchBG.picture", "bg-tutorial");
    setShown("firstYolkmoteTouchBG", true);
  }
}

void HomeScene::loadRoom() {
  const int32_t id = player().getPlacedYolkmoteId();
  const auto creature = GameSetting::getYolkmote(id);
  if (creature) ui_->creature->setup(queue, id, true);
  setShown("dish", creature && creature->dish);
  roomName_ = YolkmoteUtil::getRoomName(UserDataWrapper::decorationPart().getHomeDecorationId());
  setPicture("room", roomName_);
}

void HomeScene::arrangeAroundCreature() {
  const quorral::Rectangle place = ui_->creature->getBounds(part("yolkmoteGroup")->parent());
  ui_->serif.setup(place);
  ui_->touchText.setup(queue, player().getPlacedYolkmoteId(), touchText_, place);
}

void HomeScene::setup() {
  ResidentMenuUI_Yolkmote::getInstance()->completeMenuUI();
  arrangeAroundCreature();
  ui_->scroller.resetViewPort();
  const bool inRoom = player().lastHomeScrollPositionIsRight() || isTutorial();
  if (inRoom) {
    ui_->scroller.scrollToPageIndex(HomeScroller::PAGE_ROOM, 0);
  } else {
    ui_->scroller.setupLeft();
  }
  scrolled(inRoom ? 1 : 0);
  showTimeOfDay(*this);
  ui_->heaven.setup(heavenItem_);
  ui_->delusion.setup(delusionItem_, delusionRestTimes_);
  ui_->zadevov.setup();
  onUpdate([this] { updateScene(); });
  updateScene();
}

void HomeScene::addedToContainer() {
  play("infoButton", "show");
  if (player().isFirstYolkmoteTouch()) {
    showResidentMenuUI(VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY);
    SoundManager::fadeOutMusic(0.5);
  } else {
    showResidentMenuUI(VISIBLE_ON_SPRITE_WITH_UPPER_ABILITY);
    playHomeMusic();
  }
  Engine::lockTouchInput(classKey<HomeScene>());
  if (isTutorial()) hideButton4Tutorial();
  setBackButtonCallback(always([] {
    if (!isTutorial() && !Engine::getGuideTalkPanel()) YolkmoteUtil::confirmGameExit();
  }));
}

// ---- running -------------------------------------------------------------------------------

void HomeScene::updateScene() {
  player().updateNumNewRecipe();
  for (auto& slot : ui_->kitchenwares) slot.setup();
  ui_->completed.setup();
  ui_->empty.setup();
  ui_->movie.update();
  ui_->zadevov.update();
  updateButtons();
  const std::string event = UserDataWrapper::eventPart().getBackgroundName();
  const std::string mountain = event.empty() ? "bg-mountain2" : event;
  if (std::exchange(mountainName_, mountain) != mountain) setPicture("mountain", mountain);
  ui_->eventNotice.setupAndShow();
  ui_->infoIcon.setupAndShow();
  ui_->runningEvents = countEvents();
}

void HomeScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  if (!ui_) return;
  if (ui_->heaven.advanceTime()) heavenEnded();
  ui_->shield.advanceTime();
  ui_->serif.advanceTime(seconds);
  turnRainbow(ui_->rainbow, seconds);
  ui_->delusion.advanceTime();
  ui_->scroller.advanceTime(seconds);
  ui_->creature->advanceTime(seconds);
  if (ui_->hideYolko) ui_->hideYolko->advanceTime(seconds);
  if (!nextUpdateTime_ || Engine::hasCome(*nextUpdateTime_)) tick();
}

void HomeScene::tick() {
  nextUpdateTime_ = Engine::now() + UPDATE_INTERVAL;
  for (auto& slot : ui_->kitchenwares) slot.advanceTime();
  ui_->zadevov.advanceTime();
  // What is left of the abilities, and the next events, come with the extras of the answer.
  const bool abilityEnded = UserDataWrapper::abilityPart().advanceTime();
  const bool eventEnded = countEvents() < std::exchange(ui_->runningEvents, countEvents());
  if (abilityEnded || eventEnded)
    request(PacketUtil::create(TuvServletConstants::GENERAL_EXTRA), {.extrasFirst = true},
            always(updateScenes));
  ui_->completed.setup();
  ui_->empty.setup();
  if (!isTutorial()) ui_->delusion.count();
  ui_->eventNotice.advanceTime();
  ui_->infoIcon.advanceTime();
}

void HomeScene::removedPushedSceneFromContainer() {
  Screen::removedPushedSceneFromContainer();
  if (ui_) ui_->scroller.throwHorizontally();
}

// ---- the two pages -------------------------------------------------------------------------

void HomeScene::setScrollPageIndex(int32_t pageIndex) {
  scrollPageIndex_ = pageIndex;
  ui_->heaven.setScrollPageIndex(pageIndex);
  ui_->shield.setScrollPageIndex(pageIndex);
}

void HomeScene::scrolled(double rate) {
  const double alpha = std::max(0.0, (rate - 0.5) / 0.5);
  ui_->fadingGroup->setAlpha(alpha);
  ui_->fadingGroup->setVisible(alpha > 0 && !isTutorial());
}

void HomeScene::setHorizontalScrollPolicy(const std::string& policy) {
  // In the first play only the guide turns the page.
  ui_->scroller.setHorizontalScrollPolicy(isTutorial() ? "off" : policy);
}

void HomeScene::scrollToKitchen(std::function<void()> arrived) {
  ui_->scroller.scrollToPageIndex(HomeScroller::PAGE_KITCHEN, HomeScroller::TIME_SCROLL,
                                  guard(this, std::move(arrived)));
}

}  // namespace yolkmote
