#pragma once

#include "scene/home/hidden/HidingWay.h"
#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// A small visitor who moves through the home in the way of his kind, and pays for being found. He
/// moves on the scene's own clock, so dialogs and switches never end his way for him.
class HideYolkmote : public HomePart {
 public:
  static constexpr const char* BUTTON = "hideYolkmote";

  /// Unseen until startMove().
  HideYolkmote(HomeScene& home, int32_t id);
  ~HideYolkmote() override;

  void startMove();
  void advanceTime(double seconds);
  /// He was found, or has walked away, and is seen no more.
  bool isLost() const { return phase_ == LOST; }

 private:
  enum Phase { HIDING, MOVING, FOUND, LEAVING, LOST };

  void appearAs(const Ptr<quorral::Texture>& picture);
  void move();
  void triggered();
  void endAnime();
  void fade();

  const int32_t id_;
  const HidingWay way_;
  Ptr<quorral::Sprite> figure_;
  Phase phase_ = HIDING;
  double time_ = 0;  ///< seconds into the cycle, or into the leaving
  double leavesFromY_ = 0;
};

}  // namespace yolkmote
