#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct UserProfileData;

/// The rewards of the friendliness levels that were passed, one page for each. It only shows them.
class FriendlyRewardDialog : public ModalScene {
 public:
  /// From the level last shown up to the one that the player's data holds for that friend.
  struct Entry {
    int32_t encodedUid, shownLevel;
    Ptr<UserProfileData> profile;  ///< null when he is no friend any more
  };
  /// Calls back at once when there is nothing to show.
  static void show(const std::vector<Entry>& entries, const Later<void()>& callback = {},
                   int32_t state = VISIBLE_ON_ALL);

  /// `steps` are entries of one level each.
  FriendlyRewardDialog(std::vector<Entry> steps, const Later<void()>& callback, int32_t state);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void fillStep();

  const std::vector<Entry> steps_;
  size_t currentIndex_ = 0;
};

}  // namespace yolkmote
