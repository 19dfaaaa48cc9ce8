#include "ui/share/YolkmoteShareDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "engine/Engine.h"
#include "util/Chance.h"

namespace yolkmote {

void YolkmoteShareDialog::show(const std::vector<int32_t>& yolkmoteIds) {
  Engine::pushScene(
      std::make_shared<YolkmoteShareDialog>(yolkmoteIds.at(0), ItemParam::KIND_RECIPE, false));
}

void YolkmoteShareDialog::showFromGacha(int32_t itemId, int32_t itemKind) {
  Engine::pushScene(std::make_shared<YolkmoteShareDialog>(itemId, itemKind, true),
                    TransitionEffect::TYPE_FADE);
}

YolkmoteShareDialog::YolkmoteShareDialog(int32_t id, int32_t kind, bool fromGacha)
    : ShareCard("YolkmoteShareDialogLayout",
                {YolkmoteConstants::SHARE_YOLKO_IMAGE, kind == ItemParam::KIND_RECIPE ? id : 0}),
      id_(id),
      kind_(kind),
      fromGacha_(fromGacha) {}

void YolkmoteShareDialog::layoutBuilt(const BuildResult&) {
  const auto creature = kind_ == ItemParam::KIND_RECIPE ? GameSetting::getYolkmote(id_) : nullptr;
  for (const std::string group : {"infoSprite", "infoSprite1"}) {
    setText(group + ".name", creature ? creature->name : YolkmoteUtil::getItemName(kind_, id_));
    setText(group + ".info", creature ? creature->desc : YolkmoteUtil::getItemDesc(kind_, id_));
  }
  setShown("yolkmote", creature != nullptr);
  if (creature) {
    showCreature("yolkmote", id_);
  } else {
    setPicture("item", YolkmoteUtil::getItemImageName(kind_, id_));
  }
  for (const char* name : {"titleLogo", "toge", "copyRight"}) setShown(name, fromGacha_);
  if (fromGacha_) {
    setPicture("titleLogo", "gacha1@titlelogo");
    setPicture("toge", "gacha1@toge");
  }
  setPicture("bg", "bg-background_" + chooseBackground());
}

/// Also shows the texts that suit it.
std::string YolkmoteShareDialog::chooseBackground() {
  constexpr int32_t AT_NIGHT = 4;
  const int32_t number = fromGacha_ ? 0 : oneOf({1, 2, 3, AT_NIGHT});
  const bool isDark = fromGacha_ || number == AT_NIGHT;
  setShown("infoSprite", isDark);
  setShown("infoSprite1", !isDark);
  if (!fromGacha_) return "share" + std::to_string(number);
  return kind_ == ItemParam::KIND_RECIPE ? "gacha2" : "gacha4";
}

void YolkmoteShareDialog::addedToContainer() {
  ShareCard::addedToContainer();
  if (fromGacha_) play("", "fromGacha");
}

}  // namespace yolkmote
