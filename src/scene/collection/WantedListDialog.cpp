/*
 * Lists the creatures the player may wish for, headed by an empty choice, and hands the tapped one
 * to the callback. choices builds the list from the player's records, and two row kinds draw it,
 * one for creatures and one for null. A tap on "quad" goes back without a choice.
 */
#include "scene/collection/WantedListDialog.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/WantedPart.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureParts.h"
#include "ui/kit/OnTouch.h"

namespace yolkmote {

namespace {
/// Null, the empty choice, comes first.
std::vector<Ptr<YolkmoteDef>> choices() {
  const YolkmotePart& owned = UserDataWrapper::yolkmotePart();
  std::vector<Ptr<YolkmoteDef>> creatures = {nullptr};
  for (const auto& [id, record] : owned.getYolkmoteMap()) {
    const auto creature = valueAt(GameSetting::def().yolkmoteMap, id);
    // Records without a definition are skipped, as are uncountable creatures and those not yet
    // cooked.
    if (creature && !creature->uncountable && owned.isCooked(id)) creatures.push_back(creature);
  }
  // Sorting starts at the second element because byNumber dereferences both sides, and the leading
  // null must stay first.
  std::sort(creatures.begin() + 1, creatures.end(), byNumber);
  return creatures;
}
}  // namespace

void WantedListDialog::layoutBuilt(const BuildResult&) {
  rows_.setup(*this, "list", "_WantedYolkmoteListIcon",
              {.gap = 4, .lineGap = 8, .top = 8, .left = 20},
              [this](Row& row, const Ptr<YolkmoteDef>& creature) {
                const int32_t held = UserDataWrapper::yolkmotePart().getNumYolkmote(creature->id);
                showTile(row, *creature);
                row.setText("num", uiText("mult.mark", held));
                row.setShown("usedGroup", UserDataWrapper::wantedPart().exists(creature->id));
                chooseOnTap(row, creature);
              });
  // The null entry needs a row kind of its own, since the filler above reads the creature's id.
  rows_.add(
      "_WantedNoneIcon", [](const Ptr<YolkmoteDef>& creature) { return !creature; },
      [this](Row& row, const Ptr<YolkmoteDef>&) { chooseOnTap(row, nullptr); });
  rows_.show(choices());
  onTouch(part("quad"), quorral::TouchPhase::ENDED, [this] { backButtonCallback(); });
}

void WantedListDialog::chooseOnTap(Row& row, const Ptr<YolkmoteDef>& creature) {
  row.onTap("button", [this, creature] {
    // The callback is copied into the lambda because it runs after the dialog has closed.
    closeThen(always([chosen = chosen_, creature] { chosen(creature); }));
  });
}

}  // namespace yolkmote
