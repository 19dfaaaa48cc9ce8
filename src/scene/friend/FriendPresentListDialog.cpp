#include "scene/friend/FriendPresentListDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ValueLists.h"
#include "data/player/YolkmotePart.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/present/Presents.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

void FriendPresentListDialog::layoutBuilt(const BuildResult&) {
  showHeldCreature(*this, yolkmoteId_);
  rows_.setup(*this, "list", "_FriendPresentListItem", {.left = 18, .empty = "empty"},
              [this](Row& row, const Profile& profile) { bind(row, profile); });
  fetch(PacketUtil::createWithInt(Words::GENERAL_GET_WANTED_FRIENDS, yolkmoteId_),
        guard(this, [this](const Value& answer) {
          auto profiles = toRecords<UserProfileData>(answer);
          std::erase_if(profiles, [&](const Profile& profile) {
            return checkDeliver_ && YolkmoteUtil::getDeliverPoint(*profile, yolkmoteId_) == 0;
          });
          rows_.show(std::move(profiles));
        }));
  onUpdate([this] {
    setText("num", std::to_string(held()));
    rows_.refresh();
  });
  closeOnTap("btn_back");
}

int32_t FriendPresentListDialog::held() const {
  return UserDataWrapper::yolkmotePart().getNumYolkmote(yolkmoteId_);
}

void FriendPresentListDialog::bind(Row& row, const Profile& profile) {
  showProfile(row, *profile);
  row.setText("area", areaLine(profile->area));
  row.part<vorel::ContainerButton>("presentButton")->setColor(held() > 0 ? 0xFFFFFF : 0x808080);
  row.onTap("presentButton", [this, profile] { give(profile); });
}

void FriendPresentListDialog::give(const Profile& profile) {
  if (held() <= 0) return tellNoneToGive();
  const Later<void()> reopen =
      guard(this, [this] { closeThen(always([id = yolkmoteId_] { show(id); })); });
  offerPresent(*this, yolkmoteId_, profile, {.noLongerMutual = reopen, .noLongerWanted = reopen});
}

}  // namespace yolkmote
