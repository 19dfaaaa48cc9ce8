#include "ui/share/WantedShareDialog.h"

#include "data/GameSetting.h"
#include "data/UserDataWrapper.h"
#include "util/Chance.h"

namespace yolkmote {

void WantedShareDialog::show(const std::vector<int32_t>& yolkmoteIds) {
  Engine::pushScene(std::make_shared<WantedShareDialog>(yolkmoteIds));
}

WantedShareDialog::WantedShareDialog(std::vector<int32_t> ids)
    : ShareCard("WantedShareDialog", {SnsShareDialog::SHARE_WANTED, ids.at(0),
                                      std::to_string(UserDataWrapper::wrapper().getEncodedUid())}),
      ids_(std::move(ids)) {}

void WantedShareDialog::layoutBuilt(const BuildResult&) {
  for (size_t i = 0; i < ids_.size(); ++i) {
    const auto creature = GameSetting::getYolkmote(ids_[i]);
    const std::string place = std::to_string(i);
    showCreature("yolko" + place, creature->id);
    if (creature->type == YolkmoteDef::TYPE_NUMBERING)
      setText("number" + place, uiText("yolkmoteDetail.number", creature->number));
    setText("name" + place, creature->name);
  }
  setText("yp", withCommas(GameSetting::getYolkmote(ids_[0])->reward));
  // The layout's state of that name places, sizes, aligns and shows the parts that are in use.
  const std::string pattern = std::to_string(oneOf({1, 2})) + "_" + std::to_string(ids_.size());
  pose("", pattern);
  setPicture("bg", "bg-background_wanted" + pattern);
}

}  // namespace yolkmote
