#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The rewards for the player's own points, one after the other.
class RankingRewardGetDialog : public ModalScene {
 public:
  /// A message for each item; the last title stays for the items after it.
  static void show(int32_t rankingId, const std::vector<Ptr<ItemParam>>& items,
                   Later<void()> callback, const std::vector<std::string>& messages,
                   const std::vector<std::string>& titles = {});
  RankingRewardGetDialog(int32_t rankingId, std::vector<Ptr<ItemParam>> items,
                         const Later<void()>& callback, std::vector<std::string> messages,
                         std::vector<std::string> titles);

  /// On to the next item.
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;
  void fill();

  const std::vector<Ptr<ItemParam>> items_;
  const std::vector<std::string> messages_, titles_;
};

}  // namespace yolkmote
