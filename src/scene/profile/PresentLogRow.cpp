/*
 * Turns one present record into the texts, picture and button of a list row.
 */
#include "scene/profile/PresentLogRow.h"

#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "ui/kit/Lists.h"
#include "ui/kit/TimeTexts.h"

namespace yolkmote {

void showPresentLog(Row& row, const PresentLogData& log, const std::string& receiver,
                    const std::function<void(int32_t)>& openDetail) {
  // An id that the master data doesn't know leaves the creature's name empty in the message; the
  // row is filled all the same.
  const auto creature = GameSetting::getYolkmote(log.itemId);
  row.setPlayer("icon", log);
  row.setText("level", std::to_string(log.playerRank));
  row.setText("name", log.playerName);
  row.setText("time", momentText("profile.presentLog.time", log.time));
  row.setText("message", uiText("profile.presentLog.message", log.playerName, receiver,
                                creature ? creature->name : ""));
  row.setShown("detailButton", openDetail != nullptr);
  // The giver's id is copied into the handler, so a tap doesn't need `log` to be alive still.
  if (openDetail)
    row.onTap("detailButton", [openDetail, giver = log.encodedUid] { openDetail(giver); });
}

}  // namespace yolkmote
