/*
 * Shows the player's mail icons by turns and opens the list dialog for the current one.
 * setupAndShow() restarts the turn when the player's updated flag is set, and clears that flag;
 * hideForGood() outlasts later restarts.
 */
#include "scene/home/ui/InfoIconUI.h"

#include "data/player/UserDataWrapper.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

namespace {

std::string iconPicture(int32_t id) {
  return "mail-notice_" + std::to_string(id);
}

}  // namespace

InfoIconUI::InfoIconUI(HomeScene& home) : Ticker(home, "infoIconButton", "icon") {
  onTap("", [this] { this->home.showInfoListDialog(currentIconId_); });
  setVisible(false);
}

void InfoIconUI::setupAndShow() {
  if (!player().isUpdatedMailNoticeIconIds()) return;
  player().resetMailNoticeIconIdsUpdatedFlag();
  finishTween();
  ids_ = orEmpty(player().getMailNoticeIconIds());
  setVisible(!ids_.empty() && !invisible_);
  if (ids_.empty()) return;
  play("sprite", "show");
  currentIconId_ = ids_[0];
  setPicture(entryAt(0), iconPicture(currentIconId_));
  part(entryAt(0))->setAlpha(1);
  setShown(entryAt(1), ids_.size() > 1);
  // Entry 0 already shows ids_[0], so the turn goes on with step 1: next() fades ids_[1] in on
  // entry 1.
  step_ = 1;
  next();
}

void InfoIconUI::hideForGood() {
  invisible_ = true;
  setVisible(false);
}

Later<void()> InfoIconUI::fill(const std::string& entry, size_t index) {
  setPicture(entry, iconPicture(ids_[index]));
  // The id changes after the fade, so a tap during it still opens the former icon.
  return guard(this, [this, id = ids_[index]] { currentIconId_ = id; });
}

}  // namespace yolkmote
