#include "scene/title/InitialScene.h"

#include "common/NativeExtensions.h"
#include "common/YolkmoteUtil.h"
#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/motion/TouchEffect.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "net/ApplicationSettings.h"
#include "net/HttpConnector.h"
#include "scene/title/CautionScene.h"
#include "scene/title/CompanyLogoScene.h"
#include "scene/title/LanguageSelectDialog.h"
#include "scene/title/TitleScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/WebViewDialog.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

constexpr double ANSWER_SECS = 6.5;  ///< how long the start waits for a request
constexpr double NEXT_FRAME = 0.001;
constexpr int32_t FLAG_BANNER_RATES = ScreeningDef::FLAG_CHECK_INIT_BANNER;

void forgetHost() {
  ApplicationSettings::setLastServletHost("");
}

}  // namespace

/// A task of the queue that several events may end: the first does.
class InitialScene::Step {
 public:
  explicit Step(const Ptr<TaskQueue>& queue) : queue_(queue) {}

  bool isDone() const { return isDone_; }
  void finish() {
    if (!std::exchange(isDone_, true)) queue_->taskDone();
  }

 private:
  Ptr<TaskQueue> queue_;
  bool isDone_ = false;
};

InitialScene::InitialScene() : BaseScene(TYPE_COVER_ALL) {}

void InitialScene::dispose() {
  onProgress_ = {};  // it holds this scene
  BaseScene::dispose();
}

void InitialScene::switchNextScene(bool goTitle) {
  Engine::setRecoverSceneFunction(always([] {
    player().questRoomType = 0;
    // No curtain may stay closed over the title.
    Engine::openTransition({}, -1, true);
    Engine::switchScene(std::make_shared<TitleScene>());
  }));
  if (goTitle) return Engine::switchScene(std::make_shared<TitleScene>());
  if (Engine::isIosPlatform()) return Engine::switchScene(std::make_shared<CautionScene>());
  Engine::switchScene(std::make_shared<CompanyLogoScene>());
}

// ---- the start, step by step ---------------------------------------------------------------

void InitialScene::setupProgress(Later<void(double)> onProgress) {
  onProgress_ = std::move(onProgress);
  MessageDialog::createSingleton();
  WebViewDialog::createSingleton();
  Engine::showLoading();
  Engine::setRecoverSceneFunction(guard(this, [this] { startUp(); }));
  startUp();
}

Later<void()> InitialScene::next(void (InitialScene::*step)()) {
  return guard(this, [this, run = run_, step] {
    if (run == run_) (this->*step)();
  });
}

void InitialScene::startUp() {
  ++run_;
  try {
    hasUiid_ = DataStorage::loadUiid();
    HttpConnector::main().setServletHost(ApplicationSettings::getDefaultServletHost());
    loadSettings();
    // Whatever the server says from here on is told in the player's language.
    GameSetting::setup(
        next(hasUiid_ ? &InitialScene::checkGameSettingVersion : &InitialScene::askForUiid));
  } catch (const PlayerLostError& error) {
    reportStorageError(error, "message.error.player_lost");
  } catch (const StorageError& error) {
    reportStorageError(error, "message.error.player_locked");
  }
}

void InitialScene::askForUiid() {
  DataStorage::generateAndSetUiid(guard(this, [this, run = run_](bool hasUiid) {
    if (run != run_) return;
    hasUiid_ = hasUiid;
    checkGameSettingVersion();
  }));
}

/// The settings can only be read for a player: the message comes in the device's language.
void InitialScene::reportStorageError(const StorageError& error, const std::string& textKey) {
  Logger::error("storage", error);
  DataStorage::resetLocalData();
  speakKnownLanguage();
  GameSetting::setup(guard(this, [this, textKey] {
    MessageDialog::show(MessageDialog::TYPE_ERROR, GameSetting::getUIText(textKey),
                        guard(this, [this](int32_t) { startUp(); }));
  }));
}

void InitialScene::loadSettings() {
  try {
    DataStorage::loadLocalData();
  } catch (const std::exception& error) {
    Logger::warn("data broken: ", error);
    DataStorage::resetLocalData();
  }
  speakKnownLanguage();
}

/// Who plays in a language that is gone is asked for one, as at the first start.
void InitialScene::speakKnownLanguage() {
  if (RsrcManager::hasLocalGameSetting(Engine::getLocale())) return;
  Engine::setLocale(RsrcManager::hasLocalGameSetting("en") ? "en" : "ja");
  settings().needSelectLocale = true;
}

void InitialScene::checkGameSettingVersion() {
  queue->addTask(guard(this, [this, run = run_] {
    const auto step = std::make_shared<Step>(queue);
    HttpConnector::main().getGameSettingVersionWithoutLogin(
        "g", 0, guard(this, [this, run, step](const Value& answer) {
          if (run != run_) return step->finish();
          handleVersion(answer, step);
        }));
    giveUpLater(step, forgetHost);
  }));
  queue->registerOnProgress(
      guard(this, [this, loaded = next(&InitialScene::setupAdsAndFonts)](double progress) {
        if (progress >= 1) loaded();
      }));
  if (!std::exchange(hasTouchEffects_, true)) TouchEffect::init(queue);
  queue->startTask(std::exchange(onProgress_, {}));
}

void InitialScene::handleVersion(const Value& answer, const Ptr<Step>& step) {
  if (!answer.isList() || !answer.at(0).isInt()) {
    forgetHost();
    return step->finish();
  }
  Engine::setCountryCode(answer.at(1).toInt());
  const int32_t version = answer.at(0).asInt();
  if (version == GameSetting::def().version) return step->finish();
  GameSetting::setupForVersion(version, always([step] { step->finish(); }), true);
}

/// The start goes on without an answer that takes too long.
void InitialScene::giveUpLater(const Ptr<Step>& step, void (*givenUp)()) {
  const auto check = guard(this, [=, this, run = run_] {
    if (step->isDone()) return;
    if (run == run_) {
      HttpConnector::main().cancel();
      givenUp();
    }
    step->finish();
  });
  quorral::Display::current().juggler().delayCall(check, ANSWER_SECS);
}

void InitialScene::setupAdsAndFonts() {
  secondQueue_ = std::make_shared<TaskQueue>();
  if (!std::exchange(hasAds_, true)) NativeExtensions::adsSetup(secondQueue_);
  secondQueue_->addTask(guard(this, [this] {
    const auto loaded = always([queue = secondQueue_] { queue->taskDone(); });
    juggler->delayCall(always([loaded] { YolkmoteUtil::initFont(loaded); }), NEXT_FRAME);
  }));
  const bool wantsRates = GameSetting::hasScreeningFlag(FLAG_BANNER_RATES);
  const auto finished =
      next(wantsRates ? &InitialScene::setupBannerProbability : &InitialScene::setupFinish);
  secondQueue_->startTask(guard(this, [this, finished](double progress) {
    if (progress >= 1) juggler->delayCall(finished, NEXT_FRAME);
  }));
}

void InitialScene::setupBannerProbability() {
  Engine::showLoading();  // until the next scene or dialog comes
  queue->addTask(guard(this, [this, run = run_] {
    const auto step = std::make_shared<Step>(queue);
    HttpConnector::main().getBannerProbability("b", 0,
                                               guard(this, [this, run, step](const Value& answer) {
                                                 if (run == run_ && answer.isText()) {
                                                   settings().setBannerAdsRate(answer.asText());
                                                   if (!settings().needSelectLocale)
                                                     BannerAdvertisingManager::showBannerAds();
                                                 }
                                                 step->finish();
                                               }));
    giveUpLater(step, [] {});
  }));
  queue->registerOnProgress(
      guard(this, [this, finished = next(&InitialScene::setupFinish)](double progress) {
        if (progress >= 1) juggler->delayCall(finished, NEXT_FRAME);
      }));
}

void InitialScene::setupFinish() {
  if (settings().needSelectLocale || !YolkmoteUtil::isOffered(Engine::getLocale()))
    return YolkmoteUtil::isMultiLang() ? chooseLanguage() : useOnlyLanguage();
  ResidentMenuUI_Yolkmote::setupExtraResponse();
  if (hasUiid_) return switchNextScene(false);
  obtainUiid();
}

// ---- language ------------------------------------------------------------------------------

void InitialScene::chooseLanguage() {
  const auto finish = next(&InitialScene::setupFinish);
  showLocaleSelect(always([before = Engine::getLocale(), finish] {
                     if (before == Engine::getLocale()) return finish();
                     reloadForLocale(false, finish);
                   }),
                   false);
}

/// A game in one language doesn't ask.
void InitialScene::useOnlyLanguage() {
  settings().needSelectLocale = false;
  if (Engine::getLocale() == "ja") return setupFinish();
  settings().setLocale("ja");
  DataStorage::saveLocalData();
  Engine::setLocale("ja");
  YolkmoteUtil::initFont(always([finish = next(&InitialScene::setupFinish)] {
    GameSetting::setup(always([finish] {
      GameSetting::setVersion(-1);
      finish();
    }));
  }));
}

void InitialScene::showLocaleSelect(Later<void()> callback, bool needCancel) {
  const Later<void(const std::string&)> chosen = always([callback](const std::string& locale) {
    if (!locale.empty()) {
      settings().setLocale(locale);
      settings().needSelectLocale = false;
      DataStorage::saveLocalData();
      Engine::setLocale(locale);
    }
    callback();
  });
  YolkmoteUtil::isMultiLang() ? LanguageSelectDialog::show(chosen, needCancel) : chosen("ja");
}

void InitialScene::reloadForLocale(bool download, Later<void()> callback) {
  settings().setNeedDownloadFirstRsrc(Engine::getLocale() != "ja");
  Engine::clearCache();
  TextureCollector::clearAll(TextureCollector::CACHEMODE_GLOBAL);
  // What can't be deleted is refused when it is read.
  Engine::attempt(RsrcManager::clearFileCache);
  RsrcManager::getInstance().setupFileCheckMap({});
  ResidentMenuUI_Yolkmote::clearInstance();

  // Until it has the new language, the master data counts as outdated: should the download fail,
  // the next login repeats it.
  const int32_t version = GameSetting::def().version;
  GameSetting::setVersion(-1);
  const Later<void()> loaded = always([callback] {
    // Only now the file list tells whether this language has faces of its own.
    YolkmoteUtil::initFont(always([callback] {
      // A question about a lost answer goes with the dialog, and nobody else would end its request.
      if (MessageDialog::isShow()) HttpConnector::main().cancel();
      MessageDialog::clearSingleton();
      MessageDialog::createSingleton();
      callback();
    }));
  });
  const bool isNewer = download && version != -1;
  const Later<void()> fetch = always([=] {
    GameSetting::setVersion(-1);
    isNewer ? GameSetting::setupForVersion(version, loaded) : loaded();
  });
  // The package's texts come first, and stay when the download is given up.
  const bool isPackaged = RsrcManager::hasLocalGameSetting(Engine::getLocale());
  YolkmoteUtil::initFont(
      always([=] { isPackaged || !isNewer ? GameSetting::setup(fetch) : fetch(); }));
}

// ---- identity ------------------------------------------------------------------------------

/// Goes on until a server gives one: without it nobody can log in.
void InitialScene::obtainUiid() {
  const auto retry = next(&InitialScene::obtainUiid);
  DataStorage::generateAndSetUiid(guard(this, [this, retry](bool hasUiid) {
    if (hasUiid) return switchNextScene(false);
    MessageDialog::show(MessageDialog::TYPE_CONNECTION_ERROR_ATLOGIN,
                        GameSetting::getUIText("message.connection.error.atlogin"),
                        always([retry](int32_t answer) {
                          if (answer != MessageDialog::RESULT_POSITIVE) return retry();
                          WebViewDialog::showMaintenance(always([retry](int32_t) { retry(); }));
                        }));
  }));
}

}  // namespace yolkmote
