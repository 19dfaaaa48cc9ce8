/*
 * Fills a card with the portrait, category and counts of one creature and offers two acts, giving
 * it away and wishing for it. Both buttons take their look and their refusal from the states in
 * CreatureActs. The counts are read once, when the layout is built.
 */
#include "scene/collection/HappeningDetailDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

HappeningDetailDialog::HappeningDetailDialog(int32_t yolkmoteId)
    : ModalScene({.layout = "HappeningDetailDialog", .type = TYPE_CAPTURED_COVER}),
      creature_(GameSetting::getYolkmote(yolkmoteId)) {}

void HappeningDetailDialog::layoutBuilt(const BuildResult&) {
  // The player may have no record of this creature; both counts then show 0.
  const auto record = UserDataWrapper::yolkmotePart().getYolkmote(creature_->id);
  showPortrait(*this, *creature_);
  setText("category", uiText("yolkmote.category." + std::to_string(creature_->category)));
  setText("num", withCommas(record ? record->num : 0));
  setText("count", withCommas(record ? record->count : 0));
  setupFeatureButton(*this, "btn_present", presentStates(*creature_),
                     [this](int32_t states) { present(creature_, states); });
  setupWantButton();
  backOnTap("btn_back");
}

void HappeningDetailDialog::setupWantButton() {
  setupFeatureButton(*this, "btn_list", wantStates(*creature_), [this](int32_t states) {
    // Once the wish is written the creature is on the list, so the button is set up anew to get
    // fresh states. The titles are this card's own, in place of the shortage card's defaults.
    want(*this, creature_, states, guard(this, [this] { setupWantButton(); }),
         {.title = "yolkmoteDetail.message.list.title",
          .uncountable = "yolkmoteDetail.message.list.uncountable.desc"});
  });
}

}  // namespace yolkmote
