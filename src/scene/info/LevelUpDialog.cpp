/*
 * Shows the old and the new level with an animation that starts once the dialog is shown. The new
 * level is read from the player's record in layoutBuilt, so the record must be updated before the
 * dialog opens.
 */
#include "scene/info/LevelUpDialog.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

void LevelUpDialog::show(int32_t lastLevel, Later<void()> callback) {
  push<LevelUpDialog>(lastLevel, callback);
}

LevelUpDialog::LevelUpDialog(int32_t lastLevel, const Later<void()>& callback)
    : ModalScene({.layout = "LevelUpDialog",
                  .menu = VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON,
                  .sound = SoundEffectConstants::DIALOG_LEVELUP},
                 callback),
      lastLevel_(lastLevel) {}

void LevelUpDialog::layoutBuilt(const BuildResult&) {
  const int32_t level = player().getRank();
  setText("detail", uiText("levelUp.detail", lastLevel_, level));
  setText("level", std::to_string(level));
  // Hidden until shown, so the model is not seen before its start animation.
  part<vorel::SpineModel>("spineModel")->hide();
  closeOnTap("btn_back");
}

void LevelUpDialog::shown() {
  const auto model = part<vorel::SpineModel>("spineModel");
  model->show();
  // The start animation runs once, and its end callback switches to the loop.
  model->changeAnimation("level_up_start", false, guard(this, [this] {
                           part<vorel::SpineModel>("spineModel")->changeAnimation("level_up_loop");
                         }));
  play("level", "start");
}

void LevelUpDialog::dispose() {
  // A second call returns here, so the base dispose and the cache removal run once.
  if (isDisposed()) return;
  ModalScene::dispose();
  Engine::removeSpineCache("efx_spine-level_up");
}

}  // namespace yolkmote
