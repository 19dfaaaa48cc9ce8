#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

class LocalUserBlockData;
struct UserProfileData;

/// The players whom this device has blocked. The server knows nothing of it.
class BlockUserListDialog : public ModalScene {
 public:
  /// Only a message when there is nobody.
  static void show();

  explicit BlockUserListDialog(Ptr<LocalUserBlockData> blocked)
      : ModalScene({.layout = "BlockUserListDialog"}), blocked_(std::move(blocked)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  using Profile = Ptr<UserProfileData>;

  void bind(Row& row, const Profile& profile);
  void removeBlock(const Profile& profile);

  const Ptr<LocalUserBlockData> blocked_;
  Rows<Profile> players_;
};

}  // namespace yolkmote
