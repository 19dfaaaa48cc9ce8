/*
 * Ties a marker to one camera target and counts how long tracking has been lost. Each update finds
 * the target in the frame, places the marker by it, tints its image and then watches for loss.
 * Until setup has added a target that the frame's map contains, update returns before doing any of
 * this.
 */
#include "scene/ar/TrackingManager.h"

#include "engine/Engine.h"

namespace yolkmote {

TrackingManager::TrackingManager(CameraPicture& camera, Ptr<quorral::Sprite3D> marker,
                                 std::function<void()> lostForGood)
    : camera_(camera),
      marker_(std::move(marker)),
      markImage_(marker_->child<quorral::Image>("markImage")),
      lostForGood_(std::move(lostForGood)) {
  marker_->setVisible(false);
  marker_->setScaleX(0);
}

void TrackingManager::setup() {
  reset();
  targetId_ = camera_.addTarget();
}

void TrackingManager::reset() {
  if (targetId_ > 0) camera_.ar.removeTarget(std::exchange(targetId_, -1));
  isTracking_ = wasTracked_ = false;
  forgetLoss();
}

void TrackingManager::forgetLoss() {
  // The overlay is hidden only if this count had brought it up: after 1600 ms it goes, after 900
  // ms nothing is touched.
  if (std::exchange(lostTime_, 0) > AR_LOST_EFFECT_START_TIME) Engine::hideLoading();
}

void TrackingManager::update(const ARParam& frame) {
  const auto target = frame.targetMap.find(targetId_);
  if (target == frame.targetMap.end()) return;
  isTracking_ = frame.isTracking();
  if (!camera_.isRecognizing) return;
  if (isTracking_ && !camera_.isFacing && marker_->visible()) placeMarker(target->second, frame);
  markImage_->setColor(frame.recognized ? 0xFFFFFF : 0xFF0000);
  watchLoss(frame);
}

void TrackingManager::placeMarker(const TargetData& target, const ARParam& frame) {
  // Stays set once a distance other than 0 has come in; until then the marker is drawn at scale 0.
  wasTracked_ |= target.cameraDistance != 0;
  rates_ = {target.screenPosX, target.screenPosY};
  const int32_t rotation = frame.cameraDeviceRot;
  // Rates are mirrored by device rotation: at 180, (0.2, 0.3) becomes (0.8, 0.7); at 270 only x
  // changes, giving (0.8, 0.3).
  const quorral::Point place =
      camera_.toPlace({rotation == 180 || rotation == 270 ? 1 - rates_.x : rates_.x,
                       rotation == 180 ? 1 - rates_.y : rates_.y});
  const double scale = wasTracked_ ? CameraPicture::scaleAt(target.cameraDistance) : 0;
  marker_->setX(place.x);
  marker_->setY(place.y);
  marker_->setRotationX(frame.cameraRot.x);
  marker_->setRotationY(frame.cameraRot.y);
  marker_->setRotationZ(frame.cameraRot.z);
  marker_->setScaleX(scale);
  marker_->setScaleY(scale);
  // Asked anew on each placing, so the target keeps to the middle while the camera moves.
  camera_.ar.unproject(targetId_, camera_.middle().x, camera_.middle().y);
}

void TrackingManager::watchLoss(const ARParam& frame) {
  if (frame.sceneMappingState != ARParam::SCENE_MAPPING_STATE_LOCALIZE &&
      frame.sceneMappingState != ARParam::SCENE_MAPPING_STATE_LOCALIZE_IMPOSSIBLE)
    return forgetLoss();
  lostTime_ += Engine::elapsed();
  if (lostTime_ > AR_LOST_EFFECT_START_TIME) Engine::showLoadingWithoutLock();
  if (lostTime_ > AR_LOST_LIMIT_TIME) lostForGood_();
}

}  // namespace yolkmote
