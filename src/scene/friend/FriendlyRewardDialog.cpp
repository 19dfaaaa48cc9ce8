/*
 * Shows, page by page, the reward of each friendliness level that was passed with one or more
 * friends. show() splits the entries into single-level steps and pushes the dialog if at least one
 * is left. fillStep() draws the step at currentIndex_, and backButtonCallback() moves on to the
 * next step or closes after the last.
 */
#include "scene/friend/FriendlyRewardDialog.h"

#include "common/YolkmoteUtil.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/friend/FriendWords.h"

namespace yolkmote {

void FriendlyRewardDialog::show(const std::vector<Entry>& entries, const Later<void()>& callback,
                                int32_t state) {
  std::vector<Entry> steps;
  for (Entry step : entries) {
    // From shown level 2 to a current level of 5 this visits 2, 3 and 4; level 5 is left out, as
    // it has not been passed yet.
    for (; step.shownLevel < player().getFriendlyLevel(step.encodedUid); ++step.shownLevel) {
      const auto level = GameSetting::getFriendly().getParam(step.shownLevel);
      // fillStep() dereferences the level and its first reward unchecked, so only steps that have
      // both may be kept.
      if (level && !orEmpty(level->rewards).empty()) steps.push_back(step);
    }
  }
  if (steps.empty()) return callback();
  push<FriendlyRewardDialog>(std::move(steps), callback, state);
}

FriendlyRewardDialog::FriendlyRewardDialog(std::vector<Entry> steps, const Later<void()>& callback,
                                           int32_t state)
    : ModalScene({.layout = "FriendlyRewardDialog",
                  .menu = state,
                  .sound = SoundEffectConstants::DIALOG_LEVELUP},
                 callback),
      steps_(std::move(steps)) {}

void FriendlyRewardDialog::layoutBuilt(const BuildResult&) {
  turn("light");
  backOnTap("btn_back");
  fillStep();
}

void FriendlyRewardDialog::fillStep() {
  const Entry& step = steps_[currentIndex_];
  const FriendlyDef& levels = GameSetting::getFriendly();
  const auto level = levels.getParam(step.shownLevel);
  const ItemParam& reward = *level->rewards->front();
  setItem(reward, "itemIcon", "itemName", "");
  setText("itemNum", YolkmoteUtil::getItemParamNum(reward));
  step.profile ? setPlayer("avatar", *step.profile) : setPlayer("avatar", 1);
  setText("playerName", step.profile ? step.profile->playerName : "");
  // No definition for the next level means that this was the top one, and "max" is shown in place
  // of the friendliness group.
  const bool isLast = !levels.getParam(step.shownLevel + 1);
  setText("friendly", std::to_string(level->max));
  setShown("friendlyGroup", !isLast);
  setShown("max", isLast);
}

void FriendlyRewardDialog::backButtonCallback() {
  if (currentIndex_ + 1 == steps_.size()) return close();
  // From the second page on only the button goes on, and without the fanfare.
  setBackButtonCallback({});
  options.sound.clear();
  turnPage([this] {
    // The index moves first, as fillStep() reads it.
    ++currentIndex_;
    fillStep();
  });
}

}  // namespace yolkmote
