#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// Rewards for watching videos: how many are left, and how long the player waits for the next.
class VideoAdPart : public UserDataPart {
 public:
  void updateNumAcquiredReward(int32_t num) { data().numAcquiredVideoAdReward = num; }
  /// Also tells the settings when videos are to be prepared again.
  void updateRestTimeSecs(int32_t secs);
  int32_t getRestTimeSecs();  ///< 0 when the waiting is over
  int32_t getRestNum() const;
  bool isLast() const { return getRestNum() == 1; }
  bool isAcquirable() const { return getRestNum() > 0; }
  bool isAcquiredOneOrMoreTimes() const { return data().numAcquiredVideoAdReward > 0; }
  /// The server has to be asked for the state of the next period.
  bool needsUpdate() { return isAcquiredOneOrMoreTimes() && getRestTimeSecs() <= 0; }

 private:
  int32_t restTimeSecs_ = 0;
  int32_t updateTimeSecs_ = 0;
};

}  // namespace yolkmote
