/*
 * Shows the hurry items that help a slot, fading from one to the next in an endless round. setup()
 * starts over from a hidden state, showTurn() schedules its own successor, and halt() or hide()
 * breaks that chain by ending the life held in next_.
 */
#include "scene/kitchen/hurry/HurryBalloon.h"

#include "data/compati/Constants.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/hurry/HurryUpDialogs.h"

namespace yolkmote {

using namespace kitchen;

void HurryBalloon::setup(int32_t kitchenwareType) {
  hide();
  usefulIds_ = orEmpty(player().getHurryUsefulId(slots().getYolkmoteId(kitchenwareType)));
  if (usefulIds_.empty()) return;
  setVisible(true);
  startTween("show", true);
  pictureAt(0)->setAlpha(1);
  if (usefulIds_.size() > 1) showTurn(0);
}

void HurryBalloon::hide() {
  halt();
  setVisible(false);
  finishTween();
  for (const char* picture : {"useful0", "useful1", "useful2"}) part(picture)->setAlpha(0);
}

Ptr<DisplayObject> HurryBalloon::pictureAt(size_t turn) const {
  // The turn number keeps growing and wraps here: with two items, turn 2 is item 0 again. The list
  // must not be empty.
  const int32_t id = usefulIds_[turn % usefulIds_.size()];
  return part(id == YolkmoteConstants::USEFUL_ID_HURRY_GOLD     ? "useful2"
              : id == YolkmoteConstants::USEFUL_ID_HURRY_SILVER ? "useful1"
                                                                : "useful0");
}

void HurryBalloon::showTurn(size_t turn) {
  constexpr double SECONDS_EACH = 1.6;
  // Turn 0 has no predecessor, and subtracting from it would wrap the unsigned number.
  if (turn > 0) TweenAnimator::startItself(pictureAt(turn - 1), "fadeOut", true);
  TweenAnimator::startItself(pictureAt(turn), "fadeIn", true);
  // emplace() ends the previous life, so only the latest scheduled call finds its token alive;
  // after halt() none does.
  scene.after(SECONDS_EACH, [this, turn, round = next_.emplace().token()] {
    if (!round.expired()) showTurn(turn + 1);
  });
}

}  // namespace yolkmote
