#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

class FriendScene_Yolkmote;
struct UserProfileData;

/// Friends on the social networks who play, too. The networks' managers do the linking.
class SnsFriendListDialog : public ModalScene {
 public:
  static constexpr uint32_t TWITTER_COLOR = 0x1F7BC8, FACEBOOK_COLOR = 0x36469C;

  /// `friendScene` may be null.
  static void show(const Ptr<FriendScene_Yolkmote>& friendScene,
                   const Later<void()>& callback = {}) {
    push<SnsFriendListDialog>(friendScene, callback);
  }
  SnsFriendListDialog(const Ptr<FriendScene_Yolkmote>& friendScene, const Later<void()>& callback);

  /// Begins the list of the chosen network anew.
  void toggleSns();

 private:
  using Ids = std::vector<std::string>;

  void layoutBuilt(const BuildResult&) override;
  void shown() override { toggleSns(); }
  void wireRadios();
  void bindHeader(Row& row);
  void bindPlayer(Row& row, const Ptr<UserProfileData>& profile);
  void showOnlyHeader(const std::string& descKey);
  void procLink(bool force);
  void procLinkDissolve();
  Later<void(int32_t, int32_t)> resultHandler();
  void getSnsFriend(int32_t snsType, const Ids& ids);
  void playersFound(int32_t snsType, const Value& answer);

  const runtime::Weak<FriendScene_Yolkmote> friendScene_;
  int32_t currentSnsType_;
  Rows<Ptr<UserProfileData>> rows_;  ///< null is the header
};

}  // namespace yolkmote
