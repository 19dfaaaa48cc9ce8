#pragma once

#include "platform/quorral/display/DisplayObject.h"
#include "platform/quorral/events/Touch.h"

namespace yolkmote {

/// For an area that is no button: a finger comes down on it, or lets go. For those who own the
/// area.
inline void onTouch(const runtime::Ptr<quorral::DisplayObject>& area, quorral::TouchPhase phase,
                    std::function<void()> action) {
  area->addEventListener(
      quorral::TouchEvent::TOUCH, [&on = *area, phase, action](quorral::Event& event) {
        const auto* touch = static_cast<const quorral::TouchEvent&>(event).getTouch(on, phase);
        if (touch && !touch->isTaken()) action();
      });
}

}  // namespace yolkmote
