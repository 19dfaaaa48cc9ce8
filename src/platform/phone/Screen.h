#pragma once

#include <map>
#include <string_view>

#include "platform/phone/View.h"
#include "platform/quorral/core/Overlay.h"
#include "platform/quorral/display/Stage.h"

namespace quorral {
class Display;
}

namespace phone {

/// The phone's own screen: its views lie over the program, and get touches and the back key first.
/// While one of them has the focus the program is inactive, whatever happens to its window.
class Screen : public quorral::Overlay {
 public:
  Screen() = default;
  Screen(const Screen&) = delete;
  ~Screen() override;

  /// Lies over this display until either of the two goes.
  void attach(quorral::Display& display);

  /// Modal views come to the front, others go behind those. The focus changes with the next frame.
  void open(const Ptr<View>& view);
  /// The frontmost view, or visible part of one, of that name; null when there is none.
  Ptr<quorral::DisplayObject> find(std::string_view name) const;
  /// In the order in which they are drawn.
  std::vector<Ptr<View>> views() const;
  /// Points of the stage for each pixel of the window.
  double pointsPerPixel() const;

  bool takes(const runtime::InputEvent& input) override;
  void advance() override;
  bool needsPictures() const override { return isDrawn_ || root_->numChildren() > 0; }
  void render(quorral::Painter& painter) override;

  const runtime::Life& life() const { return life_; }

 private:
  bool hasView(bool View::Manner::*trait) const;
  bool takesPointer(const runtime::InputEvent& input);
  bool takesBackKey();
  void place(View& view) const;
  void passFocus();

  quorral::Display* display_ = nullptr;
  const Ptr<quorral::Stage> root_ = std::make_shared<quorral::Stage>(0, 0);
  std::map<int32_t, runtime::Weak<quorral::DisplayObject>> pressed_;  ///< by finger
  bool isWindowActive_ = true, isProgramActive_ = true;
  bool isDrawn_ = false;  ///< the window still shows a view
  runtime::Life life_;
};

}  // namespace phone
