#pragma once

#include "platform/quorral/display/Sprite3D.h"
#include "scene/ar/CameraPicture.h"

namespace yolkmote {

/// The marker that shows where the next creature lands, and the watch over lost tracking.
class TrackingManager {
 public:
  /// Milliseconds without tracking until the overlay shows, and until `lostForGood` is called.
  static constexpr int32_t AR_LOST_EFFECT_START_TIME = 1500, AR_LOST_LIMIT_TIME = 4000;

  TrackingManager(CameraPicture& camera, Ptr<quorral::Sprite3D> marker,
                  std::function<void()> lostForGood);

  /// Gives the marker a new target, which has to be tracked before anybody can be placed.
  void setup();
  /// Takes the marker's target away.
  void reset();
  void update(const ARParam& frame);
  /// Ends the count of lost time, and its overlay.
  void forgetLoss();

  void setVisibleTargetMarker(bool visible) { marker_->setVisible(visible); }
  quorral::Point getTargetPosition() const { return rates_; }
  bool isPlaceableYolkmote() const { return wasTracked_; }
  bool isTracking() const { return isTracking_; }

 private:
  void placeMarker(const TargetData& target, const ARParam& frame);
  void watchLoss(const ARParam& frame);

  CameraPicture& camera_;
  const Ptr<quorral::Sprite3D> marker_;
  const Ptr<quorral::Image> markImage_;
  const std::function<void()> lostForGood_;
  int32_t targetId_ = -1, lostTime_ = 0;
  bool isTracking_ = false, wasTracked_ = false;
  quorral::Point rates_;
};

}  // namespace yolkmote
