#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct SystemMailData;
struct UserProfileData;

/// A creature or money that another player has sent.
class FriendPresentDialog : public ModalScene {
 public:
  /// Without a `sender` he is looked for among the friends, and only then his room is offered.
  /// `callback` does not run when the player leaves for it.
  static void show(const Ptr<SystemMailData>& mail, const Ptr<UserProfileData>& sender,
                   const Later<void()>& callback) {
    push<FriendPresentDialog>(mail, sender, callback);
  }
  FriendPresentDialog(Ptr<SystemMailData> mail, Ptr<UserProfileData> sender,
                      const Later<void()>& callback);

 private:
  void layoutBuilt(const BuildResult&) override;
  void showSentence(const Ptr<UserProfileData>& sender);
  void visitSender();

  const Ptr<SystemMailData> mail_;
  const Ptr<UserProfileData> sender_;
};

}  // namespace yolkmote
