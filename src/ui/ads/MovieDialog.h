#pragma once

#include "ui/kit/ModalScene.h"

namespace vorel {
class MoviePlayer;
}

namespace yolkmote {

struct PromotionVideoDef;

/// Plays a promotion video of the house over the whole screen, counts its seconds down, and shows
/// its end card if it has one. A film that can't be played counts as finished.
class MovieDialog : public ModalScene {
 public:
  /// The callback comes once the dialog is gone.
  static void show(int32_t id, const Later<void()>& callback = {});

  MovieDialog(Ptr<PromotionVideoDef> video, const Later<void()>& callback);

  double getSceneFrameRate() override { return 60; }
  void advanceTime(double seconds) override;
  void dispose() override;

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void closing() override;

  std::string movieName() const;
  std::string endCardName() const;
  void setupEndCard();
  void placeEndCard(const Ptr<quorral::Texture>& texture);
  void startPlaying();
  void finished();
  void dropPlayer();

  const Ptr<PromotionVideoDef> video_;
  Ptr<vorel::MoviePlayer> player_;
  int32_t secondsShown_ = -1;
  bool hasPausedSound_ = false;
};

}  // namespace yolkmote
