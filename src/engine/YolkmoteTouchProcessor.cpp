/*
 * Filters the touches before the normal dispatch sees them. While the input is locked, new fingers
 * are remembered in a set and nothing is passed on; such a finger stays ignored after the
 * unlocking, until its id begins or hovers again. What is left goes to the base class inside a
 * guard, which frees the input by force if a handler throws and the input was not locked before.
 */
#include "engine/YolkmoteTouchProcessor.h"

#include "engine/Engine.h"
#include "engine/motion/TouchEffect.h"
#include "platform/quorral/display/Stage.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "platform/tolvane/dragDrop/DragDropManager.h"
#include "util/Logger.h"
#include "util/ObjectUtil.h"
#include "util/TypeName.h"

namespace yolkmote {

using quorral::Touch;
using quorral::TouchPhase;

void YolkmoteTouchProcessor::lockTouchInput() {
  locked_ = true;
  tolvane::DragDropManager::cancelDrag();
}

bool YolkmoteTouchProcessor::isTouchInputLocked() const {
  return locked_ && !tolvane::PopUpManager::awaitsAnswer();
}

void YolkmoteTouchProcessor::processTouches(std::vector<Touch>& touches, bool shift, bool ctrl) {
  const auto begins = [](const Touch& touch) { return touch.phase == TouchPhase::BEGAN; };
  const auto first = std::find_if(touches.begin(), touches.end(), begins);
  // Comes before the lock is looked at, so a tap gets its splash even when no handler will hear of
  // it.
  if (first != touches.end()) TouchEffect::show(first->globalX, first->globalY);
  const bool isLocked = isTouchInputLocked();
  for (const Touch& touch : touches) {
    if (begins(touch) && isLocked) {
      unheard_.insert(touch.id);
    } else if (begins(touch) || touch.phase == TouchPhase::HOVER) {
      unheard_.erase(touch.id);
    }
  }
  std::erase_if(touches, [this](const Touch& touch) { return unheard_.contains(touch.id); });
  if (isLocked || touches.empty()) return;
  // While a popup awaits its answer, touches get through although locked_ is set; wasFree is then
  // false, and a throwing handler leaves that older lock in place.
  const bool wasFree = !locked_;
  try {
    TouchProcessor::processTouches(touches, shift, ctrl);
  } catch (const std::exception& error) {
    Logger::error("processTouches : {}, trace:{}", error, typeName(error));
    // What the handler locked the input for will never come.
    if (wasFree) {
      Engine::unlockTouchInputForce();
      Engine::hideLoadingForce();
    }
  }
  if (!showTouchTarget_) return;
  for (const Touch& touch : touches) {
    if (!begins(touch) || !touch.target) continue;
    Logger::debug("%%% Touch target={}{}, name:{}, X:{}, Y:{}] %%%", touch.target->classOf().name(),
                  ObjectUtil::getInstanceId(touch.target), touch.target->name(), touch.globalX,
                  touch.globalY);
  }
}

}  // namespace yolkmote
