#include "scene/menu/BlockUserListDialog.h"

#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalUserBlockData.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

void BlockUserListDialog::show() {
  const auto blocked = DataStorage::loadUserBlockData();
  if (blocked->profiles.empty()) return tell(uiText("block.none"));
  push<BlockUserListDialog>(blocked);
}

void BlockUserListDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btnClose");
  players_.setup(*this, "list", "_BlockUserListItem",
                 {.gap = 20, .top = 20, .left = 10, .bottom = 10, .empty = "empty"},
                 [this](Row& row, const Profile& profile) { bind(row, profile); });
  players_.show(blocked_->profiles);
}

void BlockUserListDialog::bind(Row& row, const Profile& profile) {
  row.setText("name", profile->playerName);
  row.setPlayer("icon", *profile);
  row.setText("level", std::to_string(profile->playerRank));
  row.setText("area",
              uiText("profile.area", uiText("profile.area." + std::to_string(profile->area))));
  row.setText("comment", GameSetting::getComment(profile->getComment()));
  row.onTap("btnCancel", [this, profile] { removeBlock(profile); });
}

void BlockUserListDialog::removeBlock(const Profile& profile) {
  confirm(uiText("block.cancel.confirm"), "", guard(this, [this, profile] {
            blocked_->removeBlock(profile);
            players_.update(blocked_->profiles);
          }));
}

}  // namespace yolkmote
