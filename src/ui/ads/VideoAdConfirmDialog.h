#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Offers a reward for a film, plays the film, and answers whether it was watched. The reward
/// itself is the caller's business.
class VideoAdConfirmDialog : public ModalScene {
 public:
  static constexpr int32_t RESULT_POSITIVE = YES, RESULT_NEGATIVE = NO;
  static constexpr const char* TYPE_ZADEVOV = "start1";
  static constexpr const char* TYPE_OTHER = "start2";

  /// The texts are looked up already. `rest` above 0 tells how many rewards are left. `callback`
  /// gets the answer once the dialog is gone, `startCloseCallback` when it begins to leave.
  static void show(const std::string& type, const std::string& title, const std::string& message,
                   const std::string& caution, Later<void(int32_t)> callback, int32_t rest = 0,
                   int32_t residentMenuState = VISIBLE_ON_ALL,
                   Later<void(int32_t)> startCloseCallback = {});

  struct Offer {
    std::string type, title, message, caution;
    int32_t rest;
  };
  VideoAdConfirmDialog(Offer offer, int32_t residentMenuState, Later<void(int32_t)> callback,
                       Later<void(int32_t)> startCloseCallback);

  bool isBusy() const override;
  void advanceTime(double seconds) override;
  void dispose() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void transitionOpenFinished() override;
  void focusLost() override { isFocusLost_ = true; }
  void focusGainedFinish() override;
  void closing() override;

  void hideUntilRatesAreCurrent();
  void startVideo();
  void videoFinished(int32_t medium, bool skipped);
  void resumeSound();
  void showBannerAgain();

  const Offer offer_;
  Later<void(int32_t)> startCloseCallback_;
  std::optional<int32_t> videoShowingSec_;  ///< since when a film is waited for
  std::optional<int32_t> watchedMedium_;
  bool isFocusLost_ = false, hasPausedSound_ = false, hasHiddenBanner_ = false;
};

}  // namespace yolkmote
