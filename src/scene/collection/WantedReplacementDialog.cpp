/*
 * Shows the wanted slots as tiles and overwrites the tapped one with the new creature. The write
 * takes the same request, answer and message steps as want in CreatureActs.
 */
#include "scene/collection/WantedReplacementDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/WantedPart.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

void WantedReplacementDialog::layoutBuilt(const BuildResult&) {
  for (int32_t slot = 0; slot < YolkmoteConstants::NUM_WANTED; ++slot) {
    const std::string group = "yolkmote" + std::to_string(slot) + ".";
    // A slot without a record is looked up as id 0. If no creature is found its tile isn't filled,
    // but its button still works.
    const auto wanted = UserDataWrapper::wantedPart().getUserWantedData(slot);
    if (const auto creature = GameSetting::getYolkmote(wanted ? wanted->id : 0))
      showTile(*this, *creature, group);
    onTap(group + "button", [this, slot] { replace(slot); });
  }
  backOnTap("btn_back");
}

void WantedReplacementDialog::replace(int32_t slot) {
  request(wantedRequest(slot, id_), always(takeWantedAnswer), guard(this, [this] {
            // Id and callback are copied because the message opens after this dialog has closed.
            closeThen(always([id = id_, written = written_] { tellWanted(id, written); }));
          }));
}

}  // namespace yolkmote
