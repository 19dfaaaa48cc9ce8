#pragma once

#include "platform/quorral/events/Touch.h"
#include "ui/kit/Screen.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// The frame around the chosen creature or stamp: a remove button, and three corners that turn and
/// scale it.
class EditUI : public UIBase {
 public:
  static constexpr double MAX_FRAME_SIZE = 450, CTRL_BTN_OFFSET = 46;

  /// From the frame's corners.
  struct Insets {
    double remove, handles;
  };
  /// A finger on a handle, as seen from the middle of what is framed.
  struct Pull {
    quorral::TouchPhase phase;
    double turn;  ///< radians since the last one
    double distance, previousDistance;
  };

  /// Over the screen's "editSprite".
  EditUI(const Screen& scene, Insets insets, std::function<void()> remove,
         std::function<void(const Pull&)> pulled);

  /// Surrounds an area of that size about the object's place, and turns with the object.
  void update(const DisplayObject& framed, double width, double height);

 private:
  void touchedCtrlBtn(const DisplayObject& handle, Event& event) const;
  Pull pullOf(const quorral::Touch& touch) const;

  const Screen& scene_;
  const Insets insets_;
  const Ptr<DisplayObject> frame_, remove_, leftTop_, leftBottom_, rightBottom_;
  const std::function<void(const Pull&)> pulled_;
  const runtime::ClassInfo* framed_ = nullptr;  ///< what it surrounds, for the log
};

}  // namespace yolkmote
