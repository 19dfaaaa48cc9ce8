#pragma once

#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/controls/RangeControl.h"

namespace tolvane {

/// A thumb that is dragged along a track, or jumps to where the track is touched.
class TrackControl : public RangeControl {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// "single": the minimum track runs along the whole length; "split": it ends at the thumb, where
  /// the maximum track begins.
  const std::string& trackLayoutMode() const { return trackLayoutMode_; }
  void setTrackLayoutMode(const std::string& mode) { change(trackLayoutMode_, mode); }

  /// The parts are there from the style on.
  const Ptr<Button>& thumb() const { return thumb_; }
  const Ptr<Button>& minimumTrack() const { return minimumTrack_; }
  const Ptr<Button>& maximumTrack() const { return maximumTrack_; }
  bool isDragging() const { return touchId_ >= 0; }

 protected:
  TrackControl();
  void initialize() override;
  void refresh() override;
  void childResized() override { invalidate(); }

  /// The ends of the track between which the thumb moves, along the direction.
  virtual std::pair<double, double> trackEnds() const { return {0, length()}; }
  virtual double thumbLength() const;
  /// Whether the minimum lies at the bottom or the right.
  virtual bool isReversed() const { return false; }

  double length() const { return isVertical() ? size().height : size().width; }
  double breadth() const { return isVertical() ? size().width : size().height; }
  /// Stretches a part along the track, and places it across the middle.
  void lay(Control& part, double from, double to);

  Ptr<Button> thumb_, minimumTrack_, maximumTrack_;

 private:
  void onTouch(const quorral::TouchEvent& event);
  void dragTo(const quorral::Touch& touch);
  void endDrag();
  double thumbStart() const;

  std::string trackLayoutMode_ = "single";
  int32_t touchId_ = -1;
  double grip_ = 0;  ///< where on the thumb the finger holds it
};

}  // namespace tolvane
