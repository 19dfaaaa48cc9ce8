#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

class RankingInfoWrapper;

/// The podium of a ranking event: the player's place and points, his next prize, and the level of
/// all players together. Its layout decides which of the controls it offers.
class RankingScene : public Screen {
 public:
  /// Shows the first record that the master data knows.
  explicit RankingScene(const std::map<int32_t, std::vector<Ptr<RankingInfo>>>& infosByRanking);

 private:
  explicit RankingScene(Ptr<RankingInfoWrapper> view);

  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;

  void wireButtons();
  void showTeam();
  void showNextPrize();
  void showStanding();
  void showLevel();
  void showComics();
  /// Hides the part until the picture has come, and for good without one.
  void revealWith(const std::string& path, const std::string& image, const std::string& picture);

  const Ptr<RankingInfoWrapper> view_;  ///< null: there is nothing to show
  Ptr<ItemParam> nextPrize_;
  std::map<std::string, std::string> awaited_;  ///< the picture last asked for, by path
};

}  // namespace yolkmote
