#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/tolvane/controls/ToggleButton.h"

namespace vorel {

using quorral::Texture;
using runtime::Later;
using runtime::Ptr;

/// A switch or a tab: one picture while it is selected and another while it is not, both lighter
/// under the finger.
class ToggleButton : public tolvane::ToggleButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ToggleButton();

  const Ptr<Texture>& defaultTexture() const { return default_->texture(); }
  void setDefaultTexture(Ptr<Texture> texture);
  const Ptr<Texture>& selectedTexture() const { return selected_->texture(); }
  void setSelectedTexture(Ptr<Texture> texture);
  /// How much lighter the unselected picture is while nobody presses it, from -1 to 1.
  double defaultColorOffset() const { return defaultColorOffset_; }
  void setDefaultColorOffset(double offset);

  /// Keeps every touch event that reaches the button from the objects around it.
  void setStopPropagation(bool stop) { stopPropagation_ = stop; }
  /// Called after each tap with what is selected then.
  void setToggleChangeCallback(Later<void(bool)> callback) { onToggle_ = std::move(callback); }

 protected:
  /// The pictures are its look, whatever the style of other toggle buttons.
  const runtime::ClassInfo* styleKind() const override { return &classInfo(); }
  void changeState(const std::string& state) override;
  void trigger() override;

 private:
  void brighten();

  Ptr<quorral::Image> default_, selected_;
  double defaultColorOffset_ = 0;
  bool stopPropagation_ = false;
  Later<void(bool)> onToggle_;
};

}  // namespace vorel
