#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct UserProfileData;

/// The friends to whom a creature can be given.
class FriendPresentListDialog : public ModalScene {
 public:
  /// With `checkDeliver` only those for whom it earns ranking points.
  static void show(int32_t yolkmoteId, bool checkDeliver = false) {
    push<FriendPresentListDialog>(yolkmoteId, checkDeliver);
  }
  FriendPresentListDialog(int32_t yolkmoteId, bool checkDeliver)
      : ModalScene({.layout = "FriendPresentListDialog"}),
        yolkmoteId_(yolkmoteId),
        checkDeliver_(checkDeliver) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void bind(Row& row, const Ptr<UserProfileData>& profile);
  void give(const Ptr<UserProfileData>& profile);
  int32_t held() const;

  const int32_t yolkmoteId_;
  const bool checkDeliver_;
  Rows<Ptr<UserProfileData>> rows_;
};

}  // namespace yolkmote
