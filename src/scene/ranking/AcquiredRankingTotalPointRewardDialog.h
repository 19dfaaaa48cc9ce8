#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The rewards for the points of all players together. It works through the player's notices of
/// them, the latest first.
class AcquiredRankingTotalPointRewardDialog : public ModalScene {
 public:
  struct Page {
    Ptr<ItemParam> item;
    std::string message;
  };

  static void show(Later<void()> callback = {});
  AcquiredRankingTotalPointRewardDialog(std::vector<Page> pages, const Later<void()>& callback);

  /// On to the next item.
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void fill();

  std::vector<Page> pages_;  ///< of the notices so far
};

}  // namespace yolkmote
