#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

class FriendScene_Yolkmote;
struct UserProfileData;

/// A player who was found on a social network, as he is there and here, with the way to ask him.
class SnsFriendDetailDialog : public ModalScene {
 public:
  /// A `friendScene` sends the request, so that its tabs follow. `asked` runs once he is followed.
  static void show(const Ptr<UserProfileData>& profile, int32_t snsType,
                   const Ptr<FriendScene_Yolkmote>& friendScene, Later<void()> asked) {
    push<SnsFriendDetailDialog>(profile, snsType, friendScene, std::move(asked));
  }
  SnsFriendDetailDialog(Ptr<UserProfileData> profile, int32_t snsType,
                        const Ptr<FriendScene_Yolkmote>& friendScene, Later<void()> asked);

  bool isBusy() const override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void apply();

  const Ptr<UserProfileData> profile_;
  const int32_t snsType_;
  const runtime::Weak<FriendScene_Yolkmote> friendScene_;
  const Later<void()> asked_;
};

}  // namespace yolkmote
