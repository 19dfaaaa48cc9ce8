#pragma once

#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// Finds one rewarded video and starts it: from the day's priority list, else by the rates, else
/// from any network, else a promotion video of the house. The server hears of it first.
class VideoAdvertisingManager : public VideoMedia {
 public:
  /// Only the first call counts. `wasPreloading` false: the networks have had no time to load, so
  /// the first request waits for them.
  static void setup(bool wasPreloading = true);
  static bool isSetuped();

  /// When nothing can play, a message says so and the callback is never called.
  static void showVideoAds(VideoCallback callback);
  /// From that call until the video begins.
  static bool isStarting();
  /// The asker is gone: what hasn't begun yet never will.
  static void cancel();

  // Of the video under way.
  static int32_t currentVideoID();
  static bool isPriority();
  static void resetCurrentVideoID();
};

}  // namespace yolkmote
