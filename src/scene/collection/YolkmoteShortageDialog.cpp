#include "scene/collection/YolkmoteShortageDialog.h"

#include "data/GameSetting.h"
#include "data/YolkoActUtil.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/CreatureParts.h"
#include "ui/share/WantedShareDialog.h"

namespace yolkmote {

namespace {
void share(int32_t id, int32_t states) {
  const std::string title = "%yolkmoteShortage.button.share";
  if (states & YolkoActUtil::STATE_LOCKED) return explainFriendLock(title);
  if (states) return explain("yolkmoteShortage.share.uncountable.desc", title);
  WantedShareDialog::show({id});
}
}  // namespace

YolkmoteShortageDialog::YolkmoteShortageDialog(int32_t yolkmoteId)
    : ModalScene({.layout = "YolkmoteShortageDialog"}),
      creature_(GameSetting::getYolkmote(yolkmoteId)) {}

void YolkmoteShortageDialog::layoutBuilt(const BuildResult&) {
  const int32_t id = creature_->id;
  const auto note = GameSetting::getRecipeNote(creature_->recipeNoteId);
  const auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
  showPortrait(*this, *creature_);
  setShown("kitchenware", kitchenware != nullptr);
  if (kitchenware)
    setPicture("kitchenware", "recipe0@circle" + std::to_string(kitchenware->id - 1));
  setShown("happening", UserDataWrapper::yolkmotePart().isHappening(id));
  setText("cost", withCommas(creature_->cost));

  setupWantButton();
  setupCookButton();
  setupFeatureButton(
      *this, "shareButton",
      YolkoActUtil::checkState(id, YolkoActUtil::getShareCheckStates(), areFriendsLocked(), false),
      [id](int32_t states) { share(id, states); });
  backOnTap("btn_back");
}

void YolkmoteShortageDialog::setupWantButton() {
  setupFeatureButton(*this, "wantButton", wantStates(*creature_), [this](int32_t states) {
    want(*this, creature_, states, guard(this, [this] { setupWantButton(); }));
  });
}

void YolkmoteShortageDialog::setupCookButton() {
  setupFeatureButton(*this, "cookingButton", cookStates(*creature_), [this](int32_t states) {
    cook(creature_, states, guard(this, [this] { setupCookButton(); }));
  });
}

}  // namespace yolkmote
