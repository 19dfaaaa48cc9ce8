#pragma once

#include "ui/kit/Screen.h"

namespace vorel {
class SpineModel;
}

namespace yolkmote {

/// The title. A tap logs in, brings the master data up to date, builds the player's record and
/// leads home, or to the first login.
class TitleScene : public Screen {
 public:
  TitleScene();

  /// Logs in and builds the player's record. The callback runs only when all went well; the loading
  /// overlay stays for the next screen to end.
  void processLogin(Later<void()> callback);
  void advanceTime(double seconds) override;

 protected:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

 private:
  using Model = Ptr<vorel::SpineModel>;

  // Loading.
  Model loadModel(const std::string& path, const std::string& name);
  void loadTapPicture(const std::string& locale);
  static void startMusic();

  // The start gesture: a press plays an animation, and the login begins when that has ended and the
  // finger is up again.
  enum Phase { PHASE_NONE, PHASE_PRESSED, PHASE_RELEASE };
  void onTouch(Event& event);
  void press(int32_t touchId);
  void release();
  void start();

  // Login and routing.
  static void sendInitAtLogin(const Later<void()>& callback);
  static void startServices();
  void checkTutorialProgressAndLogin();
  static bool checkNeedDownloadFirstRsrc();
  static void goOpeningScene();

  void triggeredTakeoverButton();
  void triggeredLocaleButton() { chooseLanguage(true); }
  void chooseLanguage(bool needCancel);

  const bool notConnectedServer_;
  Model starModel_, titleModel_, yolkmoteModel_;
  Phase phase_ = PHASE_NONE;
  int32_t touchId_ = 0;
  bool doneSpineAnime_ = false;
};

}  // namespace yolkmote
