/*
 * Lets the player choose boosters from three tabs, one for each kind of ability, beside the items
 * given by friends. A tap on a row goes to toggle(), which changes selected_ and drops what the
 * item excludes; then markTabs() works out the tab marks anew. Nothing is reported until the
 * dialog closes, when backButtonCallback() hands over the final ids.
 */
#include "scene/kitchen/roulette/CookingUsefulDialog.h"

#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "data/player/UsefulPart.h"
#include "scene/kitchen/KitchenWords.h"

namespace yolkmote {

namespace {
/// By tab.
constexpr std::array ABILITY_KINDS = {AbilityParam::KIND_SUCCESS_PROB,
                                      AbilityParam::KIND_HAPPENING_PROB,
                                      AbilityParam::KIND_ROULETTE_SPEED};
}  // namespace

// The callback is kept in a member and not passed to the base, because it must be given the ids
// chosen by the end.
CookingUsefulDialog::CookingUsefulDialog(Ids selected, bool existsHappening, Assistants assistants,
                                         Later<void(const Ids&)> callback)
    : ModalScene(
          {.layout = "CookingUsefulDialog", .menu = VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON}),
      selected_(std::move(selected)),
      existsHappening_(existsHappening),
      assistants_(std::move(assistants)),
      callback_(std::move(callback)) {}

void CookingUsefulDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  // The rows must be set up before a tab is selected, as selecting one fills them through list().
  rows_.setup(*this, "list", "_CookingUsefulItem", {.gap = 2, .lineGap = 4, .top = 5, .left = 12},
              [this](Row& row, const Ptr<UsefulDef>& item) { showRow(row, *item); });
  tabs_.emplace(
      part<quorral::Sprite>("tabGroup"), [this](int32_t tab) { list(tab); }, true);
  tabs_->select(0);
  markTabs();
}

void CookingUsefulDialog::backButtonCallback() {
  // Callback and ids are copied, so the answer can be given after the dialog has closed.
  closeThen(always([callback = callback_, ids = selected_] { callback(ids); }));
}

void CookingUsefulDialog::list(int32_t tab) {
  std::vector<Ptr<UsefulDef>> items;
  for (const auto& [id, item] : GameSetting::def().usefulMap) {
    // An item with abilities of several kinds is listed under each of their tabs.
    if (item->existsAbilityKind(ABILITY_KINDS.at(tab))) items.push_back(item);
  }
  rows_.show(std::move(items));
}

void CookingUsefulDialog::showRow(Row& row, const UsefulDef& item) {
  const int32_t held = UserDataWrapper::usefulPart().getNumUseful(item.id);
  row.setItem({ItemParam::KIND_USEFUL, item.id, held}, "icon", "");
  row.setText("name", item.name);
  row.setEnabled("button", held > 0);
  row.onTap("button", [this, &row, &item] {
    toggle(item);
    rows_.refresh(row.index);
  });

  // An index equal to the size means not found: with friends' items 4 and 9, item 9 gives 1, and
  // item 5 gives 2 and is not assisted.
  const size_t assist =
      std::ranges::find(assistants_.usefulIds, item.id) - assistants_.usefulIds.begin();
  const bool assisted = assist < assistants_.usefulIds.size();
  // May be null even for a friend's item; the row then keeps its friend mark but shows no name or
  // portrait.
  const auto giver = assisted ? assistants_.giverOf(assist) : nullptr;
  row.setShown("checkGroup", !assisted);
  row.setShown("check", std::ranges::count(selected_, item.id) > 0);
  row.setShown("friendGroup", assisted);
  row.setText("friendGroup.name", giver ? giver->playerName : "");
  row.setShown("portrait", giver != nullptr);
  if (giver) row.setPlayer("avatar", *giver);
}

/// A friend's item never joins the choice, but drives out what rules it out like any other.
void CookingUsefulDialog::toggle(const UsefulDef& item) {
  // erase() returns how many ids it removed. If the item was chosen, this tap only takes it out;
  // at 0 it is a new choice, and the exclusions apply.
  if (std::erase(selected_, item.id) == 0) {
    if (std::ranges::count(assistants_.usefulIds, item.id) == 0) selected_.push_back(item.id);
    // The list may already hold the item itself, so exclude() must be false for an item against
    // itself, or the new choice would vanish at once.
    std::erase_if(selected_, [&](int32_t id) {
      return Boosters::exclude(item, kitchen::known(GameSetting::getUseful(id)));
    });
  }
  markTabs();
}

void CookingUsefulDialog::markTabs() {
  // The marks follow what Boosters makes of both id lists, not the raw choice.
  const Boosters working(GameSetting::def(), selected_, assistants_.usefulIds);
  for (int32_t i = 0; i < tabs_->count(); ++i) {
    const int32_t kind = ABILITY_KINDS.at(i);
    const auto helps = [kind](const auto& item) { return item->existsAbilityKind(kind); };
    // Without a happening to hit, the tab for its probability is switched off and carries no
    // marks.
    const bool enabled = existsHappening_ || kind != AbilityParam::KIND_HAPPENING_PROB;
    const bool byFriend = std::ranges::any_of(working.assists, helps);
    const std::string tab = TabBar::tab(i);
    part(tab + ".toggle_btn")->setTouchable(enabled);
    setShown(tab + ".disable", !enabled);
    setShown(tab + ".friendIcon", enabled && byFriend);
    // A friend's booster takes precedence: its icon replaces the check even if an own item helps
    // too.
    setShown(tab + ".check", enabled && !byFriend && std::ranges::any_of(working.own, helps));
  }
}

}  // namespace yolkmote
