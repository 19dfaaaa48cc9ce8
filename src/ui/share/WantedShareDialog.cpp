#include "ui/share/WantedShareDialog.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "platform/quorral/text/TextField.h"
#include "util/Chance.h"

namespace yolkmote {

void WantedShareDialog::show(const std::vector<int32_t>& yolkmoteIds) {
  Engine::pushScene(std::make_shared<WantedShareDialog>(yolkmoteIds));
}

WantedShareDialog::WantedShareDialog(std::vector<int32_t> ids)
    : ShareCard("WantedShareDialog", {YolkmoteConstants::SHARE_WANTED, ids.at(0),
                                      std::to_string(player().getEncodedUid())}),
      ids_(std::move(ids)) {}

void WantedShareDialog::layoutBuilt(const BuildResult&) {
  const int32_t design = oneOf({1, 2});
  for (size_t i = 0; i < ids_.size(); ++i) {
    const auto creature = GameSetting::getYolkmote(ids_[i]);
    const std::string place = std::to_string(i);
    showCreature("yolko" + place, creature->id);
    if (creature->type == YolkmoteDef::TYPE_NUMBERING)
      setText("number" + place, uiText("yolkmoteDetail.number", creature->number));
    setText("name" + place, creature->name);
    if (ids_.size() < 3) continue;
    // Three portraits stand right and left in turns, and their words lean towards them.
    const char* side = (i % 2 == 0) == (design == 1) ? "right" : "left";
    for (const char* text : {"number", "name"})
      part<quorral::TextField>(text + place)->format()->setHorizontalAlign(side);
  }
  setText("yp", withCommas(GameSetting::getYolkmote(ids_[0])->reward));
  // The layout's state of that name places, sizes and shows the parts that are in use.
  const std::string pattern = std::to_string(design) + "_" + std::to_string(ids_.size());
  pose("", pattern);
  setPicture("bg", "bg-background_wanted" + pattern);
}

}  // namespace yolkmote
