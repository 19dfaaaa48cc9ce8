#pragma once

#include <any>

#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/quorral/events/Touch.h"
#include "platform/quorral/textures/Texture.h"

namespace vorel {

using quorral::DisplayObject;
using quorral::Point;
using quorral::Rectangle;
using quorral::Texture;
using runtime::Ptr;

/// What all buttons of the framework have in common: how touches become a tap, the growth under the
/// finger or the layout's tweens "pressed", "released", "enabled" and "disabled" in its place, the
/// sound of the button's type, and a touch area that is larger on phones.
/// A completed tap is sent as Event::TRIGGERED, which bubbles.
class PressButton : public quorral::Sprite {
 public:
  /// The types by name, and the sound that each plays when it is let go.
  static constexpr const char* TYPE_STRINGS[] = {"SILENT", "NORMAL", "OK",
                                                 "CANCEL", "CLOSE",  "PUSH"};
  static constexpr const char* TYPE_SOUND_EFFECT[] = {"",           "btn_normal", "btn_ok",
                                                      "btn_cancel", "btn_close",  "btn_push"};
  static constexpr int32_t PRESSED_EXPAND_PIXELS = 16;
  static constexpr int32_t HITMARGIN_HORIZONTAL = 3, HITMARGIN_VERTICAL_UPPER = 10,
                           HITMARGIN_VERTICAL_LOWER = 10;
  /// How far a finger may leave a pressed button, outside and inside a scroller.
  static constexpr double MAX_DRAG_DIST = 52, MAX_DRAG_DIST2 = 26;
  /// How far a scroller may carry a pressed button before it lets go.
  static constexpr double DRAG_DRIFT = 13;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// "up", "down", "over" or "disabled"; throws for any other. Empty until it is first set.
  const std::string& state() const { return state_; }
  void setState(const std::string& state);
  bool enabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);
  double alphaWhenDisabled() const { return alphaWhenDisabled_; }
  void setAlphaWhenDisabled(double alpha);
  /// One of TYPE_STRINGS; others are ignored.
  std::string buttonType() const { return TYPE_STRINGS[type_]; }
  void setButtonType(const std::string& name);

  /// Keeps every touch event that reaches the button from the objects around it.
  void setStopPropagation(bool stop) { stopPropagation_ = stop; }
  /// Points around the button that count as the button, on phones only; negative ones shrink it.
  void setHitMargin(int32_t horizontal, int32_t vertical);

  /// For the screen: whatever belongs to the button. What owns the button goes in as a weak or
  /// plain pointer.
  std::any helperObject;
  int32_t index = 0;

  Ptr<DisplayObject> hitTest(const Point& local) override;
  void dispose() override;

 protected:
  PressButton();

  /// The size of what is pressed, before the button's own scale.
  virtual double faceWidth() const = 0;
  virtual double faceHeight() const = 0;
  /// What grows under the finger, and where it rests.
  virtual Ptr<DisplayObject> pressedPart() = 0;
  virtual Point restingPlace() const { return {}; }

  /// The looks of the states.
  virtual void press();
  virtual void release();
  virtual void showEnabled() = 0;
  virtual void showDisabled() = 0;

  /// The event's touch that the button answers; null when there is none.
  virtual const quorral::Touch* findTouch(const quorral::TouchEvent& event) const;
  /// Called with that touch while enabled.
  virtual void handleTouch(const quorral::Touch* touch);
  /// Nobody tells of a finger that is lifted while the input is locked: it lets go all the same.
  virtual void loseTouch();

  /// False when the button has no such tween, and in the layout editor.
  bool startNamedTween(const std::string& name);
  bool isMoving() const { return motion_ != Motion::NONE; }
  void setBuiltInTweens(bool enable);
  bool cancelsOnMove() const { return cancelOnMove_; }
  void setCancelOnMove(bool cancel) { cancelOnMove_ = cancel; }
  /// In a scroller, a finger that leaves the button doesn't let it go.
  void holdInScroller() { heldInScroller_ = true; }

 private:
  enum class Motion { NONE, GROW, SHRINK };

  void onTouch(quorral::TouchEvent& event);
  void watch(const quorral::Touch& touch);
  void beginPress();
  void follow(const quorral::Touch& touch);
  void complete(const quorral::Touch& touch);
  /// Replaces what runs, unless it is the same motion.
  void move(Motion motion);
  void startTween(Motion motion);
  void stopMotion();
  void settle();

  std::string state_;
  bool enabled_ = true, wasDisabled_ = false;
  double alphaWhenDisabled_ = 1;
  size_t type_ = 0;
  bool stopPropagation_ = false, cancelOnMove_ = false, heldInScroller_ = false;
  int32_t marginHorizontal_ = 0, marginUpper_ = 0, marginLower_ = 0;
  Rectangle triggerBounds_;  ///< on the stage
  Point placeAtPress_;       ///< of what holds the button, on the stage
  Motion motion_ = Motion::NONE;
  std::weak_ptr<quorral::Tween> tween_;
  bool builtInTweens_ = true, grown_ = false;
  bool watches_ = false;  ///< from the first touch on
  int32_t touchId_ = -1;  ///< of the finger on it
};

}  // namespace vorel
