/*
 * Picks the presents to list from the player's log and connects their rows to the giver's detail.
 * Friendship is checked when the list is made, so presents from someone who is no longer a friend
 * drop out.
 */
#include "scene/profile/OwnPresentLog.h"

#include "data/compati/Friends.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendDetailDialog.h"
#include "scene/profile/PresentLogRow.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

void goToProfile() {
  goTo(MenuConstants::STATE_PROFILE);
}

void openDetail(int32_t encodedUid) {
  const auto profile = UserDataWrapper::friendPart().getFriendProfile(encodedUid);
  // The giver may have no friend profile by the time of the tap; then nothing opens.
  if (!profile) return;
  FriendDetailDialog::show(
      {.profile = profile,
       .removeFunc = always([profile] { removeFriend(profile, always(goToProfile)); }),
       .backFromRoomFunc = always(goToProfile)});
}

}  // namespace

std::vector<Ptr<PresentLogData>> presentsFromFriends() {
  const auto& all = player().getPresentLogs();
  std::vector<Ptr<PresentLogData>> presents;
  // The log is walked from its end, so a stored order of 1, 2, 3 is listed as 3, 2, 1.
  std::copy_if(all.rbegin(), all.rend(), std::back_inserter(presents), [](const auto& log) {
    return UserDataWrapper::friendPart().existsInFriend(log->encodedUid);
  });
  return presents;
}

void showOwnPresent(Row& row, const Ptr<PresentLogData>& log) {
  showPresentLog(row, *log, player().getPlayerName(), openDetail);
}

}  // namespace yolkmote
