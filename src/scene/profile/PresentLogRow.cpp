#include "scene/profile/PresentLogRow.h"

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Friends.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

namespace {

std::string timeText(int32_t secs) {
  const auto time =
      runtime::localTime(static_cast<int64_t>(TimeZoneUtil::offsetSecsToEpochMillis(secs)));
  const auto padded = [](int32_t number) { return StringUtil::decimalFormat("00", number); };
  return uiText("profile.presentLog.time", time.year, padded(time.month), padded(time.day),
                padded(time.hours), padded(time.minutes));
}

}  // namespace

void showPresentLog(Row& row, const PresentLogData& log, const std::string& receiver,
                    const std::function<void(int32_t)>& openDetail) {
  const auto creature = GameSetting::getYolkmote(log.itemId);
  row.setPlayer("icon", log);
  row.setText("level", std::to_string(log.playerRank));
  row.setText("name", log.playerName);
  row.setText("time", timeText(log.time));
  row.setText("message", uiText("profile.presentLog.message", log.playerName, receiver,
                                creature ? creature->name : ""));
  row.setShown("detailButton", openDetail != nullptr);
  if (openDetail)
    row.onTap("detailButton", [openDetail, giver = log.encodedUid] { openDetail(giver); });
}

}  // namespace yolkmote
