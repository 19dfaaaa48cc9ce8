/*
 * Fills the dialog for a found visitor with the name and picture of his kind, and lets the player
 * share through home. The closing callback it passes to ModalScene is the one that shows the
 * prize.
 */
#include "scene/home/hidden/HideYolkmoteTouchDialog.h"

#include "data/GameSetting.h"
#include "data/compati/UserData.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

HideYolkmoteTouchDialog::HideYolkmoteTouchDialog(int32_t hideYolkoId, HomeScene& home,
                                                 const Later<void()>& closed)
    : ModalScene({.layout = "HideYolkmoteTouchDialog",
                  .sound = SoundEffectConstants::DIALOG_PRESENT,
                  .answering = BEFORE_HIDE},
                 closed),
      hideYolkoId_(hideYolkoId),
      home_(home) {}

void HideYolkmoteTouchDialog::layoutBuilt(const BuildResult&) {
  const auto& kinds = GameSetting::def().hideYolkoMap;
  // An id without a definition leaves the name empty instead of making at() throw.
  const std::string name = kinds.contains(hideYolkoId_) ? kinds.at(hideYolkoId_)->name : "";
  setText("message", name);
  setPicture("picture", "hideYolko-" + std::to_string(hideYolkoId_));
  turn("imgToge");
  backOnTap("btnClose");
  onTap("btnShare", [this, name] {
    // Hidden while home handles the sharing, so the dialog does not cover the room; the guarded
    // callback brings it back.
    displaySprite->setVisible(false);
    home_.procHideYolkmoteShare(name, guard(this, [this] { displaySprite->setVisible(true); }));
  });
}

void HideYolkmoteTouchDialog::addedToContainer() {
  ModalScene::addedToContainer();
  if (resumeNoticeTutorial(NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE))
    setVisibleState(VISIBLE_ON_WITHOUT_LOWER_BUTTON);
}

}  // namespace yolkmote
