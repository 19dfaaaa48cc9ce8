#pragma once

#include "scene/kitchen/LoopSound.h"
#include "scene/kitchen/roulette/Assistants.h"
#include "scene/kitchen/roulette/Needle.h"
#include "scene/kitchen/roulette/RibbonUI.h"
#include "ui/kit/Screen.h"

namespace vorel {
class SpineModel;
}

namespace yolkmote {

/// The roulette that judges a finished dish; it comes and goes behind a curtain. The server decides
/// the result: the dialog draws the ring, tells where the needle was stopped, and lets it rest
/// where the server knows it does.
class RouletteDialog : public Screen {
 public:
  /// `closedCurtain`: the screen is covered, and the kitchen may change. `openedCurtain`: the
  /// dialog is gone.
  static void show(int32_t kitchenwareType, Later<void()> closedCurtain,
                   Later<void()> openedCurtain);

  RouletteDialog(int32_t kitchenwareType, Later<void()> closedCurtain, Later<void()> openedCurtain);
  void dispose() override;
  double getSceneFrameRate() override { return FRAME_RATE; }
  void advanceTime(double seconds) override;
  /// Closes the curtain and leaves.
  void backButtonCallback() override;

  static constexpr double FRAME_RATE = 60;

 protected:
  void addTasks() override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void focusLost() override { drumRoll_.focusLost(); }
  void focusGainedFinish() override { drumRoll_.focusGained(); }

 private:
  struct Verdict {
    int32_t result;
    int32_t retryPrice;  ///< in metal; below 0 a film, 0 no retry
  };

  // RouletteDialog.cpp: the stage.
  void readRoulette(const Value& answer);
  void showCompletedMarks();
  void update();
  void updateRibbons();
  Boosters boosters() const;
  RouletteRing ring() const;
  void offerWayBack(bool offered);
  void loadModel(const std::string& skeleton, std::function<void()> loaded);
  void dropModel();
  /// Closes and opens the curtain of that kind; touches wait meanwhile.
  void drawCurtain(const std::string& kind, std::function<void()> behind,
                   std::function<void()> opened);
  void offerRepair();
  static Answer paying(int32_t metal);
  void chooseBoosters();

  // RouletteSpin.cpp: from the first tap to the result.
  void resetNeedle();
  void start();
  void stopByHand();
  void stopped();
  void settleNeedle();
  void presentResult();
  void offerRetry();
  void retry(int32_t price);
  void fetchResult();

  const int32_t kitchenwareType_;
  const Later<void()> closedCurtain_, openedCurtain_;
  Ptr<YolkmoteDef> dish_;
  std::vector<Ptr<PossibleRouletteParam>> outcomes_;
  int32_t repairPrice_ = 0, offset_ = 0, autoStop_ = -1;
  std::vector<int32_t> selectedUsefulIds_;
  Assistants assistants_;

  bool waitsForStart_ = true;
  std::optional<Needle> needle_;  ///< from the start until the result is presented
  std::optional<Verdict> verdict_;
  LoopSound drumRoll_;
  Ptr<DisplayObject> pointer_;
  Ptr<vorel::SpineModel> model_;
  std::optional<RibbonUI> burntRibbon_, boosterRibbon_;
};

}  // namespace yolkmote
