#pragma once

#include "vorel/core/TaskQueue.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/SpineModel.h"

namespace vorel {

/// The player's creature, as a button: tapped like any other, turned by dragging, rubbed by quick
/// strokes back and forth. A creature without a skeleton shows its picture.
/// Its layout has the model "spineModel" and the sprite "imageGroup" with the picture "image"; both
/// carry the tweens named below. Skeletons frame the creature by their bones "left_top" and
/// "right_bottom".
class ManuallySpineButton : public ContainerButton {
 public:
  /// From the least important one, which no other lets start, to the most important one.
  static constexpr const char *TWEEN_PRESSED = "pressed", *TWEEN_RELEASE = "released",
                              *TWEEN_ITEM_0 = "item0", *TWEEN_ITEM_1 = "item1",
                              *TWEEN_FEVER = "fever", *TWEEN_SHOOT = "shoot";
  /// Milliseconds of a touch that neither turn nor rub.
  static constexpr uint32_t MANUALLY_THRESHOLD = 200;
  static constexpr int32_t SWING_TIME = 3000;   ///< milliseconds to both sides and back
  static constexpr double RUB_THRESHOLD = 100;  ///< the length of a stroke; half for the first

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit ManuallySpineButton(Ptr<Texture> texture = nullptr);
  void dispose() override;

  /// Loads the creature as a task of the queue. A picture keeps its place unless `offset` lets the
  /// creature's own offset move it.
  void setup(const Ptr<TaskQueue>& queue, int32_t id, bool offset = false,
             Later<void()> callback = {});
  /// Another creature at once, from SpineModel::preload; pictures are loaded.
  void change(int32_t id, const LoadedSkeleton& skeleton);
  void finish();
  /// Where the creature stands, as seen from the button's parent; set it before the creature.
  void setOrigin(double x, double y) { origin_ = {x, y}; }

  Rectangle getSpineBounds() const;
  Ptr<DisplayObject> getSpineDisplayObject() const;
  double getGuideArrowPosOffsX() const { return disabledSpine_ ? image_->width() / 2 : 0; }
  double getGuideArrowPosOffsY() const { return disabledSpine_ ? image_->height() : 0; }

  void setManuallySpineTime(double rate);  ///< 0 to 1, from one side to the other
  /// Swings for so long, while advanceTime() is called every frame.
  void startSwingAnime(double seconds, Later<void()> callback = {});
  void advanceTime(double seconds);
  /// Plays the layout's tween of that name. True, without a callback, when a more important one is
  /// running; false when there is none.
  bool startTween(const std::string& twname, bool once = false,
                  TweenService::Callback completionCallback = {});
  bool isTweening() const { return !currentTween_.empty() && currentTween_ != TWEEN_PRESSED; }
  double releaseTweenTime = 0;  ///< seconds

  using Callback = std::function<void()>;
  void setTouchBeganCallback(Callback callback) { touchBeganCallback_ = std::move(callback); }
  void setTouchEndedCallback(Callback callback) { touchEndedCallback_ = std::move(callback); }
  void setReleaseBeganCallback(Callback callback) { releaseBeganCallback_ = std::move(callback); }
  void setRubCallback(Callback callback) { rubCallback_ = std::move(callback); }
  /// An object over the creature whose touch events are passed on to the button.
  void setDispatcher(const Ptr<DisplayObject>& dispatcher) { dispatcher_ = dispatcher; }

 protected:
  void press() override { startTween(TWEEN_PRESSED, true); }
  void release() override;
  void showEnabled() override;
  void showDisabled() override;
  const quorral::Touch* findTouch(const quorral::TouchEvent& event) const override;
  void handleTouch(const quorral::Touch* touch) override;
  void loseTouch() override;

 private:
  enum class Swing { NONE, LEFT, RIGHT };
  enum class Direction { LEFT, RIGHT };

  CreatureLook prepare(int32_t id);
  void showSkeleton(const std::string& name, const LoadedSkeleton& skeleton);
  void placeByBones();
  void showImage(const Ptr<Texture>& texture, double offsetX, double offsetY);

  void beginStroke(const quorral::Touch& touch);
  void followStroke(const quorral::Touch& touch, bool forwarded);
  void turn(double rate);

  Ptr<SpineModel> spineModel_;
  Ptr<quorral::Sprite> imageGroup_;
  Ptr<quorral::Image> image_;
  bool disabledSpine_ = false;
  std::optional<Point> origin_;
  std::weak_ptr<DisplayObject> dispatcher_;
  Callback touchBeganCallback_, touchEndedCallback_, releaseBeganCallback_, rubCallback_;
  int32_t lastRequest_ = 0;  ///< for a creature; what arrives for earlier ones is dropped

  std::string currentTween_;
  int32_t lastTween_ = 0;

  // Milliseconds of the game clock.
  uint32_t touchStartTime_ = 0, lastSwingTime_ = 0;
  double lastOrientationRate_ = 0.5;
  Swing swing_ = Swing::NONE;
  int32_t swingTime_ = 0;  ///< into the period

  double rubX_ = 0;  ///< where the stroke began, on the stage
  int32_t rubCount_ = 0;
  Direction rubDirection_ = Direction::LEFT;
  bool doneRub_ = false;   ///< the stroke is counted
  bool firstRub_ = false;  ///< the strokes that follow need their full length
};

}  // namespace vorel
