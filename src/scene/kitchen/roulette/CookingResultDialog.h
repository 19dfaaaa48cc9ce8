#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What a cooking has brought. All of it is credited already.
struct CookingResult {
  int32_t yolkmoteId;
  bool isNew;
  int32_t result;  ///< a ROULETTE_ value of YolkmoteDef
  int32_t reward, extraYolkmote, extraRankingPoint;
  int32_t lastLevel;  ///< the player's rank before
  std::vector<Ptr<ItemParam>> bonusItems;
  std::vector<Value> bonusParams;
};

/// Presents the creature that came out. A tap leads on to the new level, the bonus and the question
/// whether it shall move into the room.
class CookingResultDialog : public ModalScene {
 public:
  /// In the tutorial the dialog ends at home, and `callback` never runs.
  static void show(const CookingResult& cooked, Later<void()> callback) {
    push<CookingResultDialog>(cooked, callback);
  }

  CookingResultDialog(CookingResult cooked, const Later<void()>& callback);
  double getSceneFrameRate() override;
  /// Goes on, like a tap.
  void backButtonCallback() override;

 protected:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

 private:
  void showExtras();
  void showBonus();
  void offerPlace();
  void leave();

  const CookingResult cooked_;
  bool goesOn_ = false;
};

}  // namespace yolkmote
