#pragma once

#include "data/device/DataStorage.h"
#include "engine/BaseScene.h"

namespace yolkmote {

/// The way from the start of the program to the maker's logo, without a picture of its own: opens
/// what is stored, loads the master data and brings it up to date, lets the player choose a
/// language, and makes sure that this device has an identity.
class InitialScene : public BaseScene {
 public:
  InitialScene();

  /// To the title, or on the first call to the screens before it. From now on errors lead to a new
  /// title.
  static void switchNextScene(bool goTitle = true);
  /// Lets the player choose a language and stores it. Whether it changed shows the engine's locale.
  static void showLocaleSelect(Later<void()> callback, bool needCancel);
  /// Drops everything that was loaded for the last language and loads it for the current one.
  /// `download` brings master data that came from the server in the same version again.
  static void reloadForLocale(bool download, Later<void()> callback);

  void dispose() override;

 protected:
  void setupProgress(Later<void(double)> onProgress) override;

 private:
  class Step;

  void startUp();
  void askForUiid();
  void reportStorageError(const StorageError& error, const std::string& textKey);
  static void loadSettings();
  static void speakKnownLanguage();
  void checkGameSettingVersion();
  void handleVersion(const Value& answer, const Ptr<Step>& step);
  void giveUpLater(const Ptr<Step>& step, void (*givenUp)());
  void setupAdsAndFonts();
  void setupBannerProbability();
  void setupFinish();
  void chooseLanguage();
  void useOnlyLanguage();
  void obtainUiid();

  /// A step of this run of the start; nothing once an error has made it start again.
  Later<void()> next(void (InitialScene::*step)());

  Later<void(double)> onProgress_;
  Ptr<TaskQueue> secondQueue_;  ///< what is loaded once the master data is up to date
  int32_t run_ = 0;
  bool hasUiid_ = false, hasAds_ = false, hasTouchEffects_ = false;
};

}  // namespace yolkmote
