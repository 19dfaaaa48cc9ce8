#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/quorral/events/Touch.h"

namespace quorral {

class TextField;

/// A plain button: a picture for each state, which all have the place of the first, and a text. It
/// sends Event::TRIGGERED, which bubbles, when a finger is lifted on it.
class Button : public Sprite {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit Button(Ptr<Texture> upState = nullptr, const std::string& text = "",
                  Ptr<Texture> downState = nullptr);

  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  const std::string& text() const;
  void setText(const std::string& text);

  const Ptr<Texture>& upState() const { return upState_; }
  void setUpState(Ptr<Texture> texture) { change(upState_, texture); }
  /// Null takes the first picture, and the button shrinks a little while it is pressed.
  const Ptr<Texture>& downState() const { return downState_; }
  void setDownState(Ptr<Texture> texture) { change(downState_, texture); }
  /// Null takes the first picture.
  const Ptr<Texture>& disabledState() const { return disabledState_; }
  void setDisabledState(Ptr<Texture> texture) { change(disabledState_, texture); }
  double alphaWhenDisabled() const { return alphaWhenDisabled_; }
  void setAlphaWhenDisabled(double alpha) { change(alphaWhenDisabled_, alpha); }

 private:
  template <class T>
  void change(T& field, const T& value) {
    field = value;
    showState();
  }
  void onTouch(const TouchEvent& event);
  void setDown(bool down);
  void showState();

  Ptr<Sprite> contents_;
  Ptr<Image> body_;
  Ptr<TextField> label_;
  Ptr<Texture> upState_, downState_, disabledState_;
  double alphaWhenDisabled_ = 0.5;
  bool enabled_ = true, down_ = false;
  Rectangle reach_;  ///< where a pressed button stays pressed, on the stage
};

}  // namespace quorral
