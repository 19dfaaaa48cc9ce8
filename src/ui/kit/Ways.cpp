/*
 * Opens the mission and friend screens, telling goTo() from the player's notice flags whether the
 * guide is kept.
 */
#include "ui/kit/Ways.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

using Notice = NoticeFlagData;

void goToMissions() {
  // One of the three mission notices that can start is enough to keep the guide.
  goTo(MenuConstants::STATE_MISSION,
       {.keepsGuide = player().isCanStartNoticeFlag(Notice::NOTICE_MISSION_INFO) ||
                      player().isCanStartNoticeFlag(Notice::NOTICE_MISSION_DAILY_INFO) ||
                      player().isCanStartNoticeFlag(Notice::NOTICE_MISSION_EVENT_INFO)});
}

void goToFriends() {
  YolkmoteUtil::playFriendSE();
  goTo(MenuConstants::STATE_FRIEND,
       {.keepsGuide = player().isCanStartNoticeFlag(Notice::NOTICE_FRIEND_LIST)});
}

}  // namespace yolkmote
