#pragma once

#include "platform/quorral/events/SwipeRecognizer.h"
#include "scene/ar/CameraPicture.h"
#include "scene/ar/EditUI.h"
#include "ui/room/TouchTextGroup.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

class Screen;

/// One creature in the camera's picture: it follows its target, or lies where the player has put
/// it.
class YolkmoteView {
 public:
  /// `touched` is called when the player taps or drags it.
  YolkmoteView(CameraPicture& camera, Ptr<vorel::ManuallySpineButton> button, int32_t yolkmoteId,
               std::function<void(YolkmoteView&)> touched);
  ~YolkmoteView();

  /// It stays unseen until `ready` is called.
  void load(Screen& scene, Ptr<SpriteExtractor> touchWords, Later<void()> ready);
  /// Its first place, in rates; on the scene it falls there.
  void enter(quorral::Point place);
  void update(const ARParam& frame);
  /// Lays the frame around it, and hides that while it is busy.
  void updateFrame(EditUI& editUI) const;
  void pull(const EditUI::Pull& pull);

  /// While it is parked it has no target and stays as it was last drawn.
  void park();
  void unpark();
  bool isParked() const { return targetId_ < 0; }
  void removeTarget();

  int32_t getYolkmoteID() const { return yolkmoteId_; }
  const Ptr<vorel::ManuallySpineButton>& button() const { return button_; }
  quorral::Point screenRates() const { return rates_; }
  double cameraDistance() const { return cameraDistance_; }
  const runtime::Life& life() const { return life_; }

 private:
  bool isAnimation() const { return words_.isShow() || button_->isTweening(); }
  void follow(const TargetData& target, const ARParam& frame);
  void lieFlat();
  void pose(double scale, double rotation, double turn);
  void drag(const quorral::Touch& touch);
  void dragTarget(const quorral::Touch& touch);

  CameraPicture& camera_;
  const Ptr<vorel::ManuallySpineButton> button_;
  const int32_t yolkmoteId_;
  const std::function<void(YolkmoteView&)> touched_;
  const Ptr<quorral::Sprite> wordsSprite_;
  TouchTextGroup words_;
  quorral::SwipeRecognizer swipe_;
  int32_t targetId_;
  bool isLoaded_ = false, wasTracked_ = false;
  bool isAtRest_ = false;                      ///< in sight, and not falling
  double scaleOffset_ = 1, rotateOffset_ = 0;  ///< the player's own
  double reachAtScaleOne_ = 0;                 ///< of the finger on a handle
  double cameraDistance_ = 0;
  quorral::Point rates_ = {0.5, 0.5};
  std::optional<quorral::Point> dragPoint_;
  runtime::Life life_;
};

}  // namespace yolkmote
