#include "ui/menu/ResidentMenuUI_Yolkmote.h"

#include "common/ads/BannerManager.h"
#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Shutdown.h"
#include "ui/menu/LowerPart.h"
#include "ui/menu/UpperPart.h"

namespace yolkmote {

namespace {

constexpr double UPPER_X = 320, LOWER_Y = 1000;

Ptr<ResidentMenuUI_Yolkmote>& instance() {
  static Ptr<ResidentMenuUI_Yolkmote> menu;
  return menu;
}

}  // namespace

// ---- life ----------------------------------------------------------------------------------

ResidentMenuUI_Yolkmote::ResidentMenuUI_Yolkmote() : BaseScene(TYPE_FREE) {}
ResidentMenuUI_Yolkmote::~ResidentMenuUI_Yolkmote() = default;

const Ptr<ResidentMenuUI_Yolkmote>& ResidentMenuUI_Yolkmote::getInstance() {
  return instance();
}

void ResidentMenuUI_Yolkmote::createAndSetup(const Ptr<TaskQueue>& queue) {
  if (instance()) return;
  instance() = std::make_shared<ResidentMenuUI_Yolkmote>();
  runtime::atShutdown(clearInstance);
  instance()->loadStrip(queue);
}

void ResidentMenuUI_Yolkmote::clearInstance() {
  if (const auto menu = std::exchange(instance(), nullptr)) menu->dispose();
}

void ResidentMenuUI_Yolkmote::dispose() {
  upper_ = nullptr;
  lower_ = nullptr;
  banner_ = nullptr;
  BaseScene::dispose();
}

void ResidentMenuUI_Yolkmote::loadStrip(const Ptr<TaskQueue>& queue) {
  const auto built = guard(this, [this, queue](const Engine::BuildResult& result) {
    displaySprite = result.sprite();
    displaySprite->setVisible(false);
    strip_ = displaySprite->child<quorral::Sprite>("spAdBG");
    std::string locale = RsrcManager::getRsrcLocale(Engine::getLocale());
    if (locale == "ko") locale = "ja";
    const auto picture = strip_->child<quorral::Image>("imgPR");
    TextureCollector::loadTextureForTask(
        queue, "webview0@pr_" + locale,
        always([picture](const Ptr<quorral::Texture>& texture) { picture->setTexture(texture); }),
        TextureCollector::CACHEMODE_GLOBAL);
    banner_ = std::make_unique<BannerManager>(strip_->child<vorel::ImageButton>("banner"),
                                              GameSetting::def().bannerTable, queue);
    addChild(displaySprite);
    scenePermanent = true;
  });
  Engine::setupLayoutForTask(queue, "MenuLayout_Yolkmote", built,
                             TextureCollector::CACHEMODE_GLOBAL);
  Engine::setupLayoutForTask(queue, "_CounterAmount",
                             guard(this,
                                   [this](const Engine::BuildResult& result) {
                                     amountTemplate_ =
                                         SpriteExtractor::forGross(result.sprite(), result);
                                   }),
                             TextureCollector::CACHEMODE_GLOBAL);
}

void ResidentMenuUI_Yolkmote::completeAdUI() {
  if (!std::exchange(stripDone_, true)) changeAdBGLayout();
}

void ResidentMenuUI_Yolkmote::loadMenuUI(const Ptr<TaskQueue>& queue) {
  if (upper_) return;
  Engine::setupLayoutForTask(queue, "_UpperMenu_Yolkmote",
                             guard(this,
                                   [this](const Engine::BuildResult& result) {
                                     upperSprite_ = result.sprite();
                                     upperSprite_->setPivotX(UPPER_X);
                                     upperSprite_->setX(UPPER_X);
                                   }),
                             TextureCollector::CACHEMODE_GLOBAL);
  Engine::setupLayoutForTask(queue, "_LowerMenu_Yolkmote",
                             guard(this,
                                   [this](const Engine::BuildResult& result) {
                                     lowerSprite_ = result.sprite();
                                     lowerSprite_->setY(LOWER_Y);
                                   }),
                             TextureCollector::CACHEMODE_GLOBAL);
}

void ResidentMenuUI_Yolkmote::completeMenuUI() {
  if (upper_) return;
  upper_ = std::make_unique<UpperPart>(upperSprite_);
  lower_ = std::make_unique<LowerPart>(lowerSprite_);
  for (CounterUI* counter : {&upper_->metal, &upper_->money})
    counter->setAmountTemplate(amountTemplate_);
  addChild(upperSprite_);
  addChild(lowerSprite_);
  updateUserInfo();
  initUpperPart();
}

void ResidentMenuUI_Yolkmote::advanceTime(double seconds) {
  BaseScene::advanceTime(seconds);
  if (!upper_) return;
  upper_->advanceTime(seconds);
  lower_->ability.look();
}

// ---- what shows ----------------------------------------------------------------------------

void ResidentMenuUI_Yolkmote::show(int32_t visibleFlags) {
  if (!instance() || !instance()->strip_) return;
  instance()->updateVisibles(visibleFlags);
  instance()->displaySprite->setVisible(true);
  Engine::pushScene(instance());
}

void ResidentMenuUI_Yolkmote::setVisibleState(int32_t visibleFlags) {
  if (instance()) instance()->updateVisibles(visibleFlags);
}

void ResidentMenuUI_Yolkmote::updateVisibles(int32_t flags) {
  if (isHomeState()) flags &= ~BTN_ROOM;
  if (strip_) strip_->setVisible(flags & VISIBLE_ON_LOWER_SPRITE);
  if (!upper_) return;
  lower_->showButtons(flags & BTN_BACK, flags & BTN_ROOM);
  upper_->setVisible(flags & VISIBLE_ON_UPPER_SPRITE);
  lower_->setVisible(flags & VISIBLE_ON_LOWER_SPRITE);
  const bool above = flags & VISIBLE_UPPER_ABILITY;
  upper_->ability.setVisible(above);
  lower_->ability.setVisible(!above && (flags & VISIBLE_LOWER_ABILITY));
}

void ResidentMenuUI_Yolkmote::setBackButtonAction(Later<void()> action) {
  if (instance() && instance()->lower_) instance()->lower_->backButtonCallback = std::move(action);
}

void ResidentMenuUI_Yolkmote::setRoomButtonAction(Later<void()> action) {
  if (instance() && instance()->lower_) instance()->lower_->roomButtonCallback = std::move(action);
}

void ResidentMenuUI_Yolkmote::setSceneFrameRate(double framesPerSecond) {
  if (instance()) instance()->frameRate_ = framesPerSecond;
}

void ResidentMenuUI_Yolkmote::setSkipUnchangedFrames(bool skip) {
  if (instance()) instance()->skipUnchangedFrames_ = skip;
}

UpperPart* ResidentMenuUI_Yolkmote::upper() {
  return instance() ? instance()->upper_.get() : nullptr;
}

void ResidentMenuUI_Yolkmote::setEnabledMetalButton(bool enabled) {
  if (auto* bar = upper()) bar->setEnabled(bar->metal, enabled);
}
void ResidentMenuUI_Yolkmote::setEnabledMoneyButton(bool enabled) {
  if (auto* bar = upper()) bar->setEnabled(bar->money, enabled);
}
void ResidentMenuUI_Yolkmote::setTouchableMetalButton(bool touchable) {
  if (auto* bar = upper()) bar->setOpensShops(touchable);
}

void ResidentMenuUI_Yolkmote::update() {
  if (auto* bar = upper()) bar->update();
  if (instance()) instance()->reloadTabbetBanner();
}

void ResidentMenuUI_Yolkmote::updateUserInfo() {
  if (auto* bar = upper()) bar->showLevel(player().getRank());
}

// ---- the banner strip ----------------------------------------------------------------------

void ResidentMenuUI_Yolkmote::changeBannerBGLayout() {
  if (instance()) instance()->changeAdBGLayout();
}

void ResidentMenuUI_Yolkmote::changeAdBGLayout() {
  if (!strip_) return;
  const bool hasAds = Engine::isJapanIp() || canShowTabbetBanner();
  for (const char* name : {"quad", "imgPR", "imgDot"})
    strip_->child<quorral::DisplayObject>(name)->setVisible(hasAds);
  strip_->child<quorral::DisplayObject>("imgNoAd")->setVisible(!hasAds);
}

void ResidentMenuUI_Yolkmote::reloadTabbetBanner() {
  if (!strip_) return;
  const bool isVisible = banner_ && banner_->isVisible();
  banner_ = std::make_unique<BannerManager>(strip_->child<vorel::ImageButton>("banner"),
                                            GameSetting::def().bannerTable);
  banner_->setVisible(isVisible);
  banner_->start();
}

bool ResidentMenuUI_Yolkmote::canShowTabbetBanner() {
  return instance() && instance()->banner_ && instance()->banner_->hasShowingBanner();
}
void ResidentMenuUI_Yolkmote::visibleTabbetBanner(bool visible) {
  if (instance() && instance()->banner_) instance()->banner_->setVisible(visible);
}
void ResidentMenuUI_Yolkmote::startTabbetBanner() {
  if (instance() && instance()->banner_) instance()->banner_->start();
}

// ---- currencies ----------------------------------------------------------------------------

void ResidentMenuUI_Yolkmote::initUpperPart() {
  if (auto* bar = upper()) bar->init();
}

void ResidentMenuUI_Yolkmote::updateCounter() {
  if (UserDataWrapper::isInitialized()) initUpperPart();
}

void ResidentMenuUI_Yolkmote::updateMetal(const std::string& animation) {
  if (auto* bar = upper()) bar->metal.update(player().getMetal(), animation);
}
void ResidentMenuUI_Yolkmote::updateMoney(const std::string& animation) {
  if (auto* bar = upper()) bar->money.update(player().getMoney(), animation);
}
void ResidentMenuUI_Yolkmote::addMoneySeparately(int32_t amount, const std::string& animation) {
  if (auto* bar = upper()) bar->money.apply(amount, animation);
}
void ResidentMenuUI_Yolkmote::addMoneyActual(int32_t amount) {
  if (auto* bar = upper()) bar->money.addActual(amount);
}

/// Without a menu nothing changes, not even the record.
void ResidentMenuUI_Yolkmote::change(void (UserDataWrapper::*operation)(int32_t), int32_t amount,
                                     void (*roll)(const std::string&),
                                     const std::string& animation) {
  if (!instance()) return;
  (player().*operation)(amount);
  roll(animation);
}

void ResidentMenuUI_Yolkmote::addFreeMetal(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::addFreeMetal, amount, updateMetal, animation);
}
void ResidentMenuUI_Yolkmote::addChargeMetal(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::addChargeMetal, amount, updateMetal, animation);
}
void ResidentMenuUI_Yolkmote::consumeMetal(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::consumeMetal, amount, updateMetal, animation);
}
void ResidentMenuUI_Yolkmote::consumeChargeMetal(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::consumeChargeMetal, amount, updateMetal, animation);
}
void ResidentMenuUI_Yolkmote::setFreeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::setFreeMoney, amount, updateMoney, animation);
}
void ResidentMenuUI_Yolkmote::addFreeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::addFreeMoney, amount, updateMoney, animation);
}
void ResidentMenuUI_Yolkmote::addChargeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::addChargeMoney, amount, updateMoney, animation);
}
void ResidentMenuUI_Yolkmote::consumeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::consumeMoney, amount, updateMoney, animation);
}
void ResidentMenuUI_Yolkmote::consumeFreeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::consumeFreeMoney, amount, updateMoney, animation);
}
void ResidentMenuUI_Yolkmote::consumeChargeMoney(int32_t amount, const std::string& animation) {
  change(&UserDataWrapper::consumeChargeMoney, amount, updateMoney, animation);
}

}  // namespace yolkmote
