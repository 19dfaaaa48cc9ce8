#pragma once

#include "scene/gacha/GachaDraw.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// Plays a draw that the server has decided: the player cranks the machine, the eggs fall, a car
/// brings them, the big egg cracks, and the prizes are shown.
class GachaActionDialog : public Screen {
 public:
  /// The callback comes when the dialog has gone. Without draws it stays invisible, calls back as
  /// soon as it is open, and waits for startWithParam() or its close.
  static Ptr<GachaActionDialog> show(int32_t gachaId, GachaDraws draws, Later<void()> callback);
  /// Brings all that a draw shows into the caches.
  static void preload(int32_t gachaId, Later<void()> callback);

  GachaActionDialog(int32_t gachaId, GachaDraws draws, Later<void()> callback);

  void startWithParam(GachaDraws draws, Later<void()> callback);
  /// Closes it at once.
  void backButtonCallback() override;

 private:
  enum State { STATE_NONE, STATE_START, STATE_SHOOT, STATE_CAR, STATE_RESULT, STATE_PRIZES };

  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

  void start();
  void touchBegan();
  void touchEnded();
  void crank();
  void shoot();
  void dropEgg(size_t index);
  void loadCar();
  void driveCar();
  void skipAll();
  void crackEgg();
  void showPrizes();

  /// Lets a model of the layout play; `done` is dropped when the state has changed by then.
  void animate(const char* model, const std::string& animation, std::function<void()> done = {});
  void freeze(const char* model);
  void fade(const char* from, const char* to);
  bool isSingle() const { return draws_.size() == 1; }

  const int32_t gachaId_;
  GachaDraws draws_;
  Later<void()> callback_;
  State state_ = STATE_NONE;
  bool isTouched_ = false, wantsShot_ = false;
};

}  // namespace yolkmote
