// A visit of the kitchen, and the three states of its slot.
#include "scene/kitchen/CookingScene.h"

#include "data/HurrySteps.h"
#include "engine/resources/TextureCollector.h"
#include "scene/collection/AcquiredDialog.h"
#include "scene/kitchen/CookingWidgets.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/roulette/RouletteDialog.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

using namespace kitchen;

namespace {
constexpr const char* FADING = "kitchen fades";
constexpr uint32_t UPDATE_INTERVAL = 1000;
constexpr int32_t ACTION_HURRY = 2;

Later<void()> endOfTask(const Ptr<TaskQueue>& queue) {
  return always([queue] { queue->taskDone(); });
}
}  // namespace

CookingScene::CookingScene(Later<void()> showCallback, Later<void()> backCallback)
    : Screen("CookingLayout", TYPE_MODAL_COVER),
      showCallback_(std::move(showCallback)),
      backCallback_(std::move(backCallback)) {
  scenePermanent = true;
  onUpdate([this] { updateScene(); });
}

CookingScene::~CookingScene() = default;

void CookingScene::dispose() {
  ui_.reset();
  templates_ = {};
  Screen::dispose();
}

// ---- loading -------------------------------------------------------------------------------

void CookingScene::loadCookingScene(const Ptr<TaskQueue>& homeQueue) {
  homeQueue->addTask(guard(
      this, [this, done = endOfTask(homeQueue)] { setupProgress(always([done] { done(); })); }));
}

void CookingScene::addTasks() {
  for (const auto& [layout, copier] : {std::pair{"_RecipeItem", &templates_.note},
                                       {"_RecipeLock", &templates_.lockedNote},
                                       {"_RecipePurchase", &templates_.noteToBuy},
                                       {"_RecipeYolkmote", &templates_.recipe},
                                       {"_Material", &templates_.material}}) {
    loadTemplate(layout, guard(this, [to = copier](Ptr<SpriteExtractor> loaded) { *to = loaded; }));
  }
}

void CookingScene::ready() {
  ui_ = std::make_unique<Widgets>(*this);
  displaySprite->setVisible(false);
  onTap("kitchenwareButton", [this] { openRoulette(); });
  wireCountdown();
  wirePaging();
}

void CookingScene::setupCookingScene(const Ptr<TaskQueue>& homeQueue, int32_t kitchenwareType,
                                     const std::optional<NavigateParam>& navigateParam) {
  navigateParam_ = slots().isCooking(kitchenwareType) ? std::nullopt : navigateParam;
  homeQueue->addTask(guard(this, [this, kitchenwareType, done = endOfTask(homeQueue)] {
    setupVisit(kitchenwareType, done);
  }));
}

/// The state is set up last, since it poses the kitchenware's model.
void CookingScene::setupVisit(int32_t kitchenwareType, Later<void()> done) {
  kitchenwareType_ = kitchenwareType;
  enterState(STATE_NONE);
  hideBook();
  setPageChangeEnable(true);
  const auto pictures = [this] {
    loadTexture("bg-background_kitchenware" + std::to_string(kitchenwareType_),
                guard(this, [this](const Ptr<Texture>& texture) { setTexture("bg", texture); }));
    ui_->kitchenware.setup(kitchenwareType_);
  };
  const auto state = [this] {
    const auto aimedAt =
        navigateParam_ ? GameSetting::getKitchenware(navigateParam_->kitchenwareId) : nullptr;
    if (navigateParam_ && navigateParam_->recipeNoteId > 0)
      ui_->recipes.setup(navigateParam_->recipeNoteId);
    const int32_t grade = aimedAt ? aimedAt->grade : 0;
    ui_->notes.setCurrentGrade(grade);
    setup(grade);
  };
  load(pictures, guard(this, [this, state, done] { load(state, done); }));
}

void CookingScene::loadTexture(const std::string& name, Later<void(Ptr<Texture>)> loaded) {
  visitPictures_.emplace_back(name, loaded);
  TextureCollector::loadTextureForTask(queue, name, std::move(loaded));
}

void CookingScene::clearCache() {
  for (const auto& [name, show] : std::exchange(visitPictures_, {})) {
    show(nullptr);
    TextureCollector::clearAtName(name);
  }
  ui_->kitchenware.release();
  ui_->unlock.release();
}

// ---- coming and going ----------------------------------------------------------------------

void CookingScene::addedToContainer() {
  lockInput(true);
  setVisibleState(inTutorial() ? VISIBLE_ON_WITHOUT_LOWER_BUTTON : VISIBLE_ON_ALL);
  setRoomButtonCallback(guard(this, [this] { backButtonCallback(); }));
  displaySprite->setVisible(true);
  setShown("spCurtain", false);
}

void CookingScene::transitionOpenFinished() {
  const NavigateParam aim = std::exchange(navigateParam_, {}).value_or(NavigateParam());
  const auto note = GameSetting::getRecipeNote(aim.recipeNoteId);
  const auto opening = [this, note] {
    if (!note) return show(PAGE_TURNS);
    ui_->kitchenware.change(KitchenwareUI::KITCHENWARE_ANIME_START);
    showRecipeUI(false);
    backLeadsTo([this] { setupForRecipeNote(); });
  };
  load(opening, guard(this, [this, note, aim] {
         lockInput(false);
         if (note && note->existsInRecipe(aim.yolkmoteId))
           setupForConfirm(aim.yolkmoteId, note->id);
       }));
  Engine::lockTouchInput(FADING);
  TweenAnimator::startItself(displaySprite, "fadeIn", true, guard(this, [this] {
                               Engine::unlockTouchInput(FADING);
                               showCallback_();
                             }));
  play("spPageBtn", "start");
}

void CookingScene::backButtonCallback() {
  BaseScene::backButtonCallback();
  updateScenes();
  ui_->kitchenware.sound.stop();
  SoundManager::stopEffectAll();
  // Home asks at once who hides there and which talk is due: the answer's extras tell it.
  ResidentMenuUI_Yolkmote::sendChangeState(STATE_HOME, backCallback_, false, true);
}

void CookingScene::fadeOut() {
  Engine::lockTouchInput(FADING);
  ui_->balloon.halt();
  play("", "fadeOut", guard(this, [this] {
         SoundManager::stopEffectAll();
         enterState(STATE_NONE);
         clearCache();
         Engine::unlockTouchInput(FADING);
         Engine::popScene(self<CookingScene>());
       }));
}

/// The scene also changes behind a dialog, whose back key it must leave alone.
void CookingScene::setBackButtonCallback(Later<void()> callback) {
  currentBackButtonCallback = inTutorial() ? Later<void()>() : std::move(callback);
  if (Engine::isTopScene(this)) BaseScene::setBackButtonCallback(currentBackButtonCallback);
}

void CookingScene::backLeadsTo(std::function<void()> action) {
  setBackButtonCallback(guard(this, std::move(action)));
}

void CookingScene::focusLost() {
  if (ui_) ui_->kitchenware.sound.focusLost();
}

/// Behind the roulette nothing sounds here, and its drum roll is its own affair.
void CookingScene::focusGainedFinish() {
  if (ui_ && !Engine::containsSceneStack<RouletteDialog>()) ui_->kitchenware.sound.focusGained();
}

// ---- the slot's state ----------------------------------------------------------------------

void CookingScene::enterState(SlotState state) {
  const bool begins = std::exchange(state_, state) != state && state == STATE_COOKING;
  part("kitchenwareButton")->setTouchable(state == STATE_FINISHED);
  for (const char* control : {"cookingSprite", "cookingButtons"})
    setShown(control, state == STATE_COOKING);
  if (begins) play("cookingButtons", "show");
  state == STATE_COOKING ? ui_->balloon.setup(kitchenwareType_) : ui_->balloon.hide();
}

void CookingScene::setup(int32_t grade) {
  if (slots().finishedCooking(kitchenwareType_)) {
    enterState(STATE_FINISHED);
    ui_->kitchenware.prepareFor(KitchenwareUI::KITCHENWARE_ANIME_COMPLETED);
  } else if (slots().isCooking(kitchenwareType_)) {
    enterState(STATE_COOKING);
    ui_->countdown.setup(kitchenwareType_);
    ui_->kitchenware.prepareFor(KitchenwareUI::KITCHENWARE_ANIME_COOKING);
  } else {
    enterState(STATE_NONE);
    ui_->notes.setup(kitchenwareType_, grade);
    ui_->kitchenware.prepareFor(KitchenwareUI::KITCHENWARE_ANIME_START);
  }
  ui_->materials.setup(kitchenwareType_);
}

void CookingScene::show(Motion motion) {
  if (slots().finishedCooking(kitchenwareType_)) {
    showCookedUI();
  } else if (slots().isCooking(kitchenwareType_)) {
    motion == COOKING_STARTS ? closeBook() : hideBook();
    ui_->kitchenware.change(KitchenwareUI::KITCHENWARE_ANIME_COOKING, motion == COOKING_STARTS);
  } else {
    ui_->kitchenware.change(KitchenwareUI::KITCHENWARE_ANIME_START);
    showRecipeNoteUI(motion == PAGE_TURNS);
  }
  ui_->materials.show(motion == COOKING_STARTS);
  backLeadsTo([this] { backButtonCallback(); });
}

void CookingScene::showCookedUI() {
  enterState(STATE_FINISHED);
  hideBook();
  const bool burnt = !inTutorial() && slots().isCookingTooMatchTime(kitchenwareType_);
  ui_->kitchenware.change(burnt ? KitchenwareUI::KITCHENWARE_ANIME_FAILED
                                : KitchenwareUI::KITCHENWARE_ANIME_COMPLETED);
}

void CookingScene::setupAndShow(int32_t grade, Motion motion, Later<void()> done) {
  load([&] { setup(grade); }, guard(this, [=, this] { load([&] { show(motion); }, done); }));
}

void CookingScene::refresh() {
  setupAndShow(0, STILL, {});
}

void CookingScene::setupForRecipeNote(int32_t grade, Motion motion, Later<void()> done) {
  lockInput(true);
  setupAndShow(grade < 0 ? ui_->notes.currentGrade() : grade, motion, guard(this, [this, done] {
                 lockInput(false);
                 setPageChangeEnable(true);
                 done();
                 processTutorial();
               }));
}

void CookingScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  if (state_ != STATE_COOKING || Engine::now() - lastTick_ < UPDATE_INTERVAL) return;
  lastTick_ = Engine::now();
  if (!slots().isCooking(kitchenwareType_)) return refresh();  // the dish is gone
  ui_->countdown.advanceTime();
  if (slots().finishedCooking(kitchenwareType_)) showCookedUI();
}

void CookingScene::updateScene() {
  ui_->recipes.refresh();
  ui_->confirm.update();
  if (state_ == STATE_COOKING) ui_->balloon.setup(kitchenwareType_);
}

void CookingScene::openRoulette() {
  SoundManager::stopEffectAll();
  const auto behindCurtain = guard(this, [this] {
    lockInput(true);
    updateScene();
    ui_->kitchenware.forgetAnimation();
    setPageChangeEnable(true);
    setupAndShow(0, STILL, guard(this, [this] { lockInput(false); }));
  });
  const auto checkMissions = always([] { ResidentMenuUI_Yolkmote::checkClearedMission(); });
  RouletteDialog::show(kitchenwareType_, behindCurtain,
                       guard(this, [checkMissions] { showAcquired(checkMissions); }));
}

// ---- the tutorial --------------------------------------------------------------------------

void CookingScene::processTutorial() {
  if (!inTutorial()) return;
  resumeTalkIn("CookingScene",
               guard(this,
                     [this](int32_t action) {
                       if (action == ACTION_HURRY) hurryForTutorial();
                     }),
               guard(this, [this](int32_t index) { return getGuideArrowPos(index); }));
}

void CookingScene::hurryForTutorial() {
  const HurrySteps steps(GameSetting::getRule(), slots().getRestCookingTime(kitchenwareType_));
  request(PacketUtil::createWithInt(Words::COOKING_HURRY_UP,
                                    {kitchenwareType_, steps.last, !inTutorial()}),
          always([](const Value& answer) {
            if (!refusalOf(answer)) slots().addKitchenware(answer.at(0).as<KitchenwareData>());
          }),
          guard(this, [this](const Value& answer) {
            if (!refusalOf(answer)) refresh();
          }));
}

GuidePlace CookingScene::getGuideArrowPos(int32_t index) const {
  switch (index) {
    case 0:
      return ui_->notes.placeOfFirstCard();
    case 1:
      return ui_->recipes.placeOfFirstCard();
    case 2:
      return ui_->confirm.placeOf("btn_cooking");
    default:
      return {};
  }
}

}  // namespace yolkmote
