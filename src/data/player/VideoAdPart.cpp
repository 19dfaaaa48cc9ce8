/*
 * Tracks the wait for the next video reward without a timer: the remaining seconds are stored with
 * the time they were valid, and reading them subtracts what has passed.
 */
#include "data/player/VideoAdPart.h"

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "util/Saturating.h"

namespace yolkmote {

void VideoAdPart::updateRestTimeSecs(int32_t secs) {
  restTimeSecs_ = secs;
  updateTimeSecs_ = TimeZoneUtil::epochMillisToOffsetSecs();
  // Preparation starts before the wait ends: 600 seconds from time 1000 with a lead of 60 give
  // 1540.
  DataStorage::getLocalData()->videoAdRewardUpdateTimeSecs = saturatingSubtract(
      saturatingAdd(secs, updateTimeSecs_), GameSetting::getRule().preLoadingVideoSecs);
  DataStorage::saveLocalData();
}

int32_t VideoAdPart::getRestTimeSecs() {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs(), elapsed = now - updateTimeSecs_;
  if (elapsed > 0) {
    restTimeSecs_ = std::max(0, saturatingSubtract(restTimeSecs_, elapsed));
    // Moving the base time along keeps the same seconds from being subtracted twice.
    updateTimeSecs_ = now;
  }
  return restTimeSecs_;
}

int32_t VideoAdPart::getRestNum() const {
  return saturate(std::ssize(orEmpty(GameSetting::getVideoAdReward().items)) -
                  data().numAcquiredVideoAdReward);
}

}  // namespace yolkmote
