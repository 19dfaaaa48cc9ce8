#include "scene/home/ui/InfoIconUI.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

namespace {

/// Two images take turns.
std::string iconAt(size_t index) {
  return "icon" + std::to_string(index % 2);
}

std::string iconPicture(int32_t id) {
  return "mail-notice_" + std::to_string(id);
}

}  // namespace

InfoIconUI::InfoIconUI(HomeScene& home) : HomePart(home, "infoIconButton") {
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
  index_ = 0;
  currentIconId_ = ids_[0];
  setPicture(iconAt(0), iconPicture(currentIconId_));
  part(iconAt(0))->setAlpha(1);
  setShown(iconAt(1), ids_.size() > 1);
  next();
}

void InfoIconUI::advanceTime() {
  if (Engine::hasCome(nextTime_)) next();
}

void InfoIconUI::hideForGood() {
  invisible_ = true;
  setVisible(false);
}

void InfoIconUI::next() {
  if (ids_.size() < 2) return;
  play(iconAt(index_), "fadeOut");
  const int32_t id = ids_[++index_ % ids_.size()];
  setPicture(iconAt(index_), iconPicture(id));
  play(iconAt(index_), "fadeIn", guard(this, [this, id] { currentIconId_ = id; }));
  nextTime_ = Engine::now() + INTERVAL;
}

}  // namespace yolkmote
