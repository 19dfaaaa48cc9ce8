#pragma once

#include "platform/tolvane/controls/ScrollContainer.h"

namespace vorel {

/// Pans a picture with one finger and scales it with two. Its speeds go by frames. The picture is
/// never larger than by nature, and always covers the container up to the margins.
class ScalableScrollContainer : public tolvane::ScrollContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ScalableScrollContainer();

  /// One of the children becomes what is panned and scaled.
  void setup(const runtime::Ptr<quorral::Sprite>& target);
  /// How far the picture may stay away from the container's sides.
  void setTargetPadding(double left, double right, double top, double bottom);
  /// Brings the picture back to where it covers the container.
  void reviseInTarget();
  void manualScalable(double scale);
  void updateViewPort();
  /// Ends the movement.
  void finishTouch();
  /// A disabled container ignores touches.
  void disable(bool disabled);
  bool isScrolling() const override;

  /// Whether two fingers scale.
  bool useSwipe = true;

 protected:
  void refresh() override;

 private:
  enum class State { DISABLED, NONE, MOVE, SCALE };

  void onTouch(quorral::TouchEvent& event);
  void pinch(const quorral::Touch& first, const quorral::Touch& second);
  void readTargetBounds();
  void placeMask();
  void advance();

  State state_ = State::NONE;
  runtime::Ptr<quorral::Sprite> target_;
  runtime::Ptr<quorral::Quad> mask_;
  quorral::Rectangle targetBounds_;  ///< in the moving part
  double left_ = 0, right_ = 0, top_ = 0, bottom_ = 0;
  quorral::Point delta_, decay_;
};

}  // namespace vorel
