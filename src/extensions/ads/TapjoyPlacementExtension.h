#pragma once

#include "extensions/ads/AdSdk.h"
#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The video and the offerwall of a connected Tapjoy library, and the points earned there.
class TapjoyPlacementExtension {
 public:
  TapjoyPlacementExtension(AdSdk& sdk, std::string videoName, std::string offerwallName);
  TapjoyPlacementExtension(const TapjoyPlacementExtension&) = delete;

  bool canShowTapjoy() { return sdk_.isReady(AdSdk::VIDEO, videoName_); }
  /// A video that was shown counts as watched, however early it is closed.
  void showVideo(VideoCallback callback);
  bool canShowOfferWallTapjoy() { return isOfferwallAvailable_ && isOfferwallReady(); }
  void showOfferwall();
  /// Spends the whole balance and answers it; 0 when it couldn't be spent, so no point is paid
  /// twice. During another query it only takes the place of that one's callback.
  void getTapjoyPoint(Later<void(int32_t)> callback);

  const runtime::Life& life() const { return life_; }

 private:
  enum Query { NONE, ASKING, PINGING, SPENDING };

  bool isOfferwall(const std::string& name) const {
    return name != videoName_ && name == offerwallName_;
  }
  bool isOfferwallReady() { return sdk_.isReady(AdSdk::OFFERWALL, offerwallName_); }
  void listenToContent();
  void listenToPoints();
  void dismissed(const std::string& name);
  void spendAfterPing();
  void endQuery(Query step, int32_t points);

  AdSdk& sdk_;
  const std::string videoName_, offerwallName_;
  bool isOfferwallAvailable_ = false, wasVisited_ = false;
  VideoFinish finish_{VideoMedia::ADS_VIDEO_TAPJOY};

  Query query_ = NONE;
  int32_t balance_ = 0;
  Later<void(int32_t)> receiver_;
  std::weak_ptr<const void> ping_;  ///< lives while the connector holds the ping
  runtime::Life life_;
};

}  // namespace yolkmote
