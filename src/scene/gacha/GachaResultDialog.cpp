#include "scene/gacha/GachaResultDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/collection/YolkmoteDetailDialog.h"
#include "ui/share/YolkmoteShareDialog.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

namespace {

constexpr double SMOKE_COVERS_AFTER = 0.3;  ///< seconds

std::string imageOf(const ItemParam& item) {
  return YolkmoteUtil::getItemImageName(item.kind, item.id);
}

std::string nameOf(const ItemParam& item) {
  return YolkmoteUtil::getItemName(item.kind, item.id);
}

}  // namespace

GachaResultDialog::GachaResultDialog(const GachaDraw& draw, const Later<void()>& callback,
                                     Later<void()> skipFunc)
    : ModalScene({.layout = "GachaResultDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .sound = SoundEffectConstants::ROULETTE_SUCCESS_TEXT,
                  .answering = BEFORE_HIDE},
                 callback),
      draw_(draw),
      skipFunc_(std::move(skipFunc)) {}

void GachaResultDialog::layoutBuilt(const BuildResult&) {
  const ItemParam &item = draw_.item, &drawn = draw_.drawn();
  setPicture("bg", draw_.isWorth ? "bg-background_gacha2" : "bg-background_gacha4");
  setPicture("icon", imageOf(drawn));
  setShown("normal", !draw_.isWorth);
  setShown("rare", draw_.isWorth);
  setText("name", YolkmoteUtil::getItemParamName(item));
  setText("desc", YolkmoteUtil::getItemDesc(item.kind, item.id));
  if (draw_.convertedItem) fillConversion();
  turn("rotate");

  setShown("detailButton", item.kind == ItemParam::KIND_RECIPE);
  setShown("btn_share", drawn.kind == ItemParam::KIND_RECIPE);
  setShown("skipButton", static_cast<bool>(skipFunc_));
  onTap("detailButton",
        [id = item.id] { YolkmoteDetailDialog::show({GameSetting::getYolkmote(id)}, 0, false); });
  onTap("btn_share", [drawn] { YolkmoteShareDialog::showFromGacha(drawn.id, drawn.kind); });
  onTap("skipButton", [this] { closeThen(skipFunc_); });
  closeOnTap("okButton");
}

void GachaResultDialog::fillConversion() {
  setText("desc", uiText("gacha.convert.desc", nameOf(draw_.drawn()), nameOf(draw_.item)));
  setPicture("icon0", imageOf(draw_.drawn()));
  setPicture("icon1", imageOf(draw_.item));
  pose("", "convert");
}

void GachaResultDialog::shown() {
  if (!draw_.convertedItem) return;
  play("icon", "convert_show", guard(this, [this] {
         const auto smoke = part<vorel::SpineModel>("smoke");
         smoke->setVisible(true);
         smoke->show();
         smoke->changeAnimation("start");
         after(SMOKE_COVERS_AFTER, [this] {
           setShown("icon", false);
           setShown("duplicateGroup", true);
         });
       }));
}

}  // namespace yolkmote
