#pragma once

#include <utility>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// Where a rewarded video comes from, as the server knows it.
struct VideoMedia {
  static constexpr int32_t ADS_VIDEO_NONE = -1, ADS_VIDEO_MAIO = 0, ADS_VIDEO_TAPJOY = 1,
                           ADS_VIDEO_NEND = 3, ADS_VIDEO_UNITY_ADS = 4,
                           ADS_VIDEO_IRONSOURCE_ADS = 5, ADS_VIDEO_SELF_ADS = 6,
                           ADS_VIDEO_CHARTBOOOST_ADS = 7;
  static constexpr int32_t ADS_VIDEO_NUM = 6;
};

/// Hears of the end of a video. One that was skipped, or has failed, earns nothing.
using VideoCallback = runtime::Later<void(int32_t medium, bool skipped)>;

/// The input lock that the video offer holds while a video runs.
constexpr const char* VIDEO_OFFER_LOCK = "video offer";

/// Tells the end of a video once, however many events a company sends for it.
class VideoFinish {
 public:
  explicit VideoFinish(int32_t medium) : medium_(medium) {}

  /// Replaces a callback that still waits.
  void await(VideoCallback callback) { callback_ = std::move(callback); }
  void watched() { report(false); }
  void skipped() { report(true); }
  void report(bool skipped) { std::exchange(callback_, {})(medium_, skipped); }

 private:
  const int32_t medium_;
  VideoCallback callback_;
};

}  // namespace yolkmote
