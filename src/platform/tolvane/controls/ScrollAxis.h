#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace tolvane {

/// One direction of a scroller: how far it may go, where it is, and how it moves by itself. In
/// points and seconds.
class ScrollAxis {
 public:
  double position = 0, minimum = 0, maximum = 0;
  double room = 0;              ///< what can be seen at once
  std::string policy = "auto";  ///< "on", "off", or "auto": when there is more than can be seen

  double pageSize = 0;  ///< 0 takes the room
  int32_t pageIndex = 0, maximumPageIndex = 0;

  bool canScroll() const;
  double inside(double place) const;
  double page() const { return pageSize > 0 ? pageSize : room; }
  /// The page nearest to the position; at the very end it is the last one.
  int32_t nearestPage() const;
  double positionOfPage(int32_t index) const;
  void refreshPageCount();

  /// A finger takes hold at `finger`, moves, and moves on; beyond an edge the content gives way
  /// less and less.
  void grab(double finger);
  void drag(double finger, bool elastic);
  bool isHeld() const { return held_; }
  /// How far the finger has dragged since it took hold.
  double dragged() const { return finger_ - grabbedAt_; }
  /// Notes the speed of the content; once a frame while it is held.
  void measure(double seconds);
  /// The speed over the last frames, the newest counting most. The notes are used up.
  double takeMeanVelocity();
  double velocity = 0;
  std::vector<double> earlierVelocities;  ///< at most four, oldest first

  /// Lets go: the content runs on and settles, and springs back from beyond an edge.
  void coast(double pointsPerSecond);
  /// How far it runs when nothing is in its way.
  static double distanceAt(double pointsPerSecond);
  void glide(double target, double seconds);
  void stop();
  bool isMoving() const { return motion_ != Motion::NONE; }
  /// Whether it moves to a place that was chosen.
  bool isGliding() const { return motion_ == Motion::GLIDE; }
  void advance(double seconds, bool elastic);

 private:
  enum class Motion { NONE, COAST, GLIDE };
  void run(double seconds, bool elastic);
  void springBack(double edge, double seconds);

  Motion motion_ = Motion::NONE;
  bool held_ = false;
  double grabbedAt_ = 0, finger_ = 0, origin_ = 0, measured_ = 0;
  double speed_ = 0;
  double from_ = 0, to_ = 0, elapsed_ = 0, duration_ = 0;
};

}  // namespace tolvane
