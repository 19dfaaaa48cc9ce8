#include "scene/title/TitleScene.h"

#include <algorithm>

#include "common/NativeExtensions.h"
#include "common/YolkmoteUtil.h"
#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/VideoAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Image.h"
#include "platform/runtime/Clock.h"
#include "scene/opening/OpeningScene.h"
#include "scene/title/CacheCheckSelectDialog.h"
#include "scene/title/DownloadFirstRsrcDialog.h"
#include "scene/title/InitialScene.h"
#include "scene/title/TakeoverSelectDialog.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/StringUtil.h"
#include "vorel/display/PressButton.h"
#include "vorel/display/SpineModel.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {

namespace {

std::string resourceLocale() {
  return RsrcManager::getRsrcLocale(Engine::getLocale());
}

/// One of the two creatures that greet on the title.
std::string greeterName() {
  return std::string("title-yolko") + (runtime::random() >= 0.5 ? "0" : "1") + "_spine";
}

std::string logoName() {
  const std::string locale = resourceLocale();
  return locale == "ja" ? "title-title_spine" : "title-title_spine_" + locale;
}

}  // namespace

TitleScene::TitleScene()
    : Screen("TitleLayout_Yolkmote"),
      notConnectedServer_(!HttpConnector::main().isServerReached()) {
  vorel::PartialBitmapFont::forceHighQuality = true;
  BannerAdvertisingManager::showBannerAds();
  if (DataStorage::getLocalData()->canShowVideo()) VideoAdvertisingManager::setup();
}

// ---- loading -------------------------------------------------------------------------------

void TitleScene::addTasks() {
  RsrcManager::applicationStandUpDone = true;
  ResidentMenuUI_Yolkmote::createAndSetup(queue);
  NativeExtensions::setKeepScreenFlag(true);
}

void TitleScene::ready() {
  ResidentMenuUI_Yolkmote::getInstance()->completeAdUI();
  startMusic();
}

void TitleScene::layoutBuilt(const BuildResult&) {
  part<quorral::TextField>("version")->setText(StringUtil::format(
      GameSetting::getInitUIText("title.version"), Engine::applicationVersion()));
  onTap("btnTakeover", [this] { triggeredTakeoverButton(); });
  onTap("btnInfo", [] { YolkmoteUtil::showInfoPage(); });
  onTap("btnCache", [] { CacheCheckSelectDialog::show(true); });
  onTap("btnLocale", [this] { triggeredLocaleButton(); });
  part("btnLocale")->setVisible(YolkmoteUtil::isMultiLang());
  part<vorel::PressButton>("btnTakeover")->setEnabled(!notConnectedServer_);
  part<vorel::PressButton>("btnCache")->setEnabled(!notConnectedServer_);
  part("quad")->setTouchable(true);
  part("quad")->addEventListener(quorral::TouchEvent::TOUCH,
                                 [this](Event& event) { onTouch(event); });

  starModel_ = part<vorel::SpineModel>("starSpineModel");  // the layout names its skeleton
  titleModel_ = loadModel("titleSpineModel", logoName());
  yolkmoteModel_ = loadModel("yolkmoteSpineModel", greeterName());
  if (resourceLocale() != "ja") loadTapPicture(resourceLocale());
}

Ptr<vorel::SpineModel> TitleScene::loadModel(const std::string& path, const std::string& name) {
  const auto model = part<vorel::SpineModel>(path);
  queue->addTask(guard(this, [this, model, name] {
    model->load(name, guard(this, [this] { queue->taskDone(); }));
  }));
  return model;
}

/// A language without a picture of its own shows the English one.
void TitleScene::loadTapPicture(const std::string& locale) {
  const auto loaded = guard(this, [=, this](const Ptr<quorral::Texture>& picture) {
    if (!picture && locale != "en") return loadTapPicture("en");
    if (!picture) return;
    const auto image = part<quorral::Image>("imgTap");
    image->setTexture(picture);
    image->setWidth(picture->width());
  });
  TextureCollector::loadTextureForTask(queue, "title1@text_" + locale, loaded);
}

void TitleScene::startMusic() {
  const LocalData& settings = *DataStorage::getLocalData();
  SoundManager::setMusicVolume(std::min(settings.musicVolume, 1.0));
  SoundManager::setEffectVolume(std::min(settings.effectVolume, 1.0));
  SoundManager::setVoiceVolume(settings.voiceVolume);
  SoundManager::playMusic(SoundEffectConstants::BGM_TITLE_HOME, -1);
}

void TitleScene::addedToContainer() {
  showResidentMenuUI(ResidentMenuUI_Yolkmote::VISIBLE_ON_LOWER_SPRITE);
  setBackButtonCallback(always(YolkmoteUtil::confirmGameExit));
  starModel_->changeAnimation("start_loop");
  yolkmoteModel_->changeAnimation("idle_loop");
  starModel_->show();
  yolkmoteModel_->show();
}

void TitleScene::transitionOpenFinished() {
  SoundManager::playEffect(SoundEffectConstants::TITLE_CALL);
  titleModel_->changeAnimation("start", false, guard(this, [this] {
                                 titleModel_->changeAnimation("idol_loop");
                                 doneSpineAnime_ = true;
                               }));
  titleModel_->show();
}

// ---- the start gesture ---------------------------------------------------------------------

void TitleScene::onTouch(Event& event) {
  const auto& touches = static_cast<quorral::TouchEvent&>(event);
  const auto quad = part("quad");
  if (const auto* touch = touches.getTouch(*quad, quorral::TouchPhase::BEGAN)) press(touch->id);
  if (touches.getTouch(*quad, quorral::TouchPhase::ENDED)) release();
}

/// The touch in progress still reports its end.
void TitleScene::press(int32_t touchId) {
  touchId_ = touchId;
  displaySprite->setTouchable(false);
  yolkmoteModel_->changeAnimation("tap_start", false, guard(this, [this] {
                                    if (phase_ == PHASE_RELEASE) return start();
                                    phase_ = PHASE_PRESSED;
                                  }));
}

void TitleScene::release() {
  if (phase_ == PHASE_PRESSED) start();
  phase_ = PHASE_RELEASE;
}

/// An end under a lock is never heard: another finger may have opened a dialog.
void TitleScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  const bool isDown = quorral::Display::current().touchProcessor().isDown(touchId_);
  if (phase_ != PHASE_PRESSED || isDown) return;
  phase_ = PHASE_NONE;
  yolkmoteModel_->changeAnimation("idle_loop");
  displaySprite->setTouchable(true);
}

void TitleScene::start() {
  yolkmoteModel_->changeAnimation("release_start");
  checkTutorialProgressAndLogin();
  SoundManager::playEffect(SoundEffectConstants::TITLE_START_SE);
  if (doneSpineAnime_) SoundManager::playEffect(SoundEffectConstants::TITLE_START_VOICE);
  displaySprite->setTouchable(true);
}

// ---- where to ------------------------------------------------------------------------------

void TitleScene::checkTutorialProgressAndLogin() {
  processLogin(guard(this, [] {
    const bool isNew = !UserDataWrapper::data()->doneFirstLogin;
    const Later<void()> go = always(isNew ? goOpeningScene : goHome);
    if (!checkNeedDownloadFirstRsrc()) return go();
    DownloadFirstRsrcDialog::show(isNew, go);
  }));
}

bool TitleScene::checkNeedDownloadFirstRsrc() {
  LocalData& settings = *DataStorage::getLocalData();
  if (!settings.isNeedDownloadFirstRsrc()) return false;
  if (GameSetting::hasScreeningFlag(ScreeningDef::FLAG_FIRST_PART_DL)) return true;
  settings.setNeedDownloadFirstRsrc(false);
  DataStorage::saveLocalData();
  return false;
}

void TitleScene::goOpeningScene() {
  sendUnderOverlay(PacketUtil::create(TuvServletConstants::GENERAL_ENTER_OPENING),
                   always([](const Value& areaIds) {
                     const bool readTerms =
                         player().equalsTutorialProgress(NoticeFlagData::PROGRESS_GENDER_AND_NAME);
                     const int32_t phase = readTerms ? OpeningScene::PROGRESS_GENDER_AND_NAME
                                                     : OpeningScene::OPENING_PHASE_TERMS_OF_SERVICE;
                     Engine::switchScene(std::make_shared<OpeningScene>(phase, areaIds),
                                         TransitionEffect::TYPE_NONE, 0);
                   }));
}

// ---- buttons -------------------------------------------------------------------------------

void TitleScene::triggeredTakeoverButton() {
  LocalMessageDialog::show(
      LocalMessageDialog::TYPE_CONTINUE, GameSetting::getInitUIText("takeover.about.desc"),
      guard(this,
            [this](int32_t answer) {
              if (answer == LocalMessageDialog::RESULT_NEGATIVE) return;
              TakeoverSelectDialog::show(guard(
                  this, [this](Later<void()> callback) { processLogin(std::move(callback)); }));
            }),
      GameSetting::getInitUIText("takeover.about.title"),
      ResidentMenuUI_Yolkmote::VISIBLE_ON_LOWER_BACK);
}

/// While the new language is fetched nobody may log in from this title.
void TitleScene::chooseLanguage(bool needCancel) {
  InitialScene::showLocaleSelect(guard(this,
                                       [this, before = Engine::getLocale()] {
                                         if (before == Engine::getLocale()) return;
                                         displaySprite->setTouchable(false);
                                         Engine::showLoading();
                                         InitialScene::reloadForLocale(
                                             true, always([] { InitialScene::switchNextScene(); }));
                                       }),
                                 needCancel);
}

}  // namespace yolkmote
