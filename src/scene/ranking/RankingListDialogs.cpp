/*
 * Shows a ranking's records and rewards in dialogs where several tabs share one list. The content
 * of each tab is made when the dialog is constructed, and a change of tab hands other rows to the
 * same list. A row is a variant, and the type that it holds decides its layout and the function
 * that fills it. The derived dialogs write their headings in `fill` and register those row types
 * there with `addRows`, which has to happen before a tab is shown. Their `mark` then adjusts what
 * depends on the open tab.
 */
#include "scene/ranking/RankingListDialogs.h"

#include "common/YolkmoteUtil.h"
#include "data/RankingInfoWrapper.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "platform/tolvane/controls/List.h"
#include "scene/ranking/RankingNames.h"
#include "ui/items/ItemDetailDialog.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {

using Item = Ptr<ItemParam>;

constexpr int32_t TOP_PLACES = 3;
// Left paddings of the list, one given with each tab and applied by `changeTabType`.
constexpr double RECORD_INDENT = 30, REWARD_INDENT = 5, LEVEL_INDENT = 12;
/// A ribbon's row has room above it, which the first one doesn't need.
constexpr double TOP = 5, TOP_OF_RIBBONS = -47;

std::string tabButton(int32_t tab) {
  return "btnTab" + std::to_string(tab);
}

std::string pointUnit() {
  return UserDataWrapper::eventPart().getRankingPointText();
}

int32_t menuOfSingleLook(const RankingInfoWrapper& view) {
  return view.isTeamRanking() ? MenuConstants::VISIBLE_ON_WITHOUT_LOWER_ABILITY
                              : MenuConstants::VISIBLE_ON_LOWER_SPRITE_WITHOUT_LOWER_ABILITY;
}

// ---- rows ----------------------------------------------------------------------------------

std::string placeText(int32_t place) {
  return uiText("common.unit.rank", withCommas(place));
}

/// Empty below the top places.
std::string ribbonPicture(const std::string& atlas, int32_t place) {
  // Place 2 in the atlas "event1" gives "event1@ribbon02". The fixed 0 before the number is enough
  // as long as the top places have one digit.
  return place <= TOP_PLACES ? atlas + "@ribbon0" + std::to_string(place) : "";
}

void showTeamRibbon(Row& row, int32_t rankingId, int32_t place, const std::string& title) {
  // Both pairs of parts are set on every call, one shown and the other hidden, since a row used
  // again may still have the look of another place.
  const bool isTop = place <= TOP_PLACES;
  row.setPicture("imgTop", ribbonPicture(ofRanking("event", rankingId), place));
  for (const char* name : {"imgTop", "lblTop"}) row.setShown(name, isTop);
  for (const char* name : {"imgNormal", "lblNormal"}) row.setShown(name, !isTop);
  row.setText(isTop ? "lblTop" : "lblNormal", title);
}

void showSingleRibbon(Row& row, int32_t place, const std::string& title) {
  // Has one title part and changes its look by pose, where the team look swaps two pairs of parts.
  // The ribbons come from "event1" for every ranking.
  row.setPicture("ribbon", ribbonPicture("event1", place));
  row.setText("rank", title);
  row.pose("", place <= TOP_PLACES ? "top" : "normal");
}

void showSingleGroup(Row& row, const RankInfo& group) {
  // Groups count from 0 and records from 1: the group with index 0 gets the ribbon of place 1.
  showSingleRibbon(row, group.index + 1, group.title);
}

/// The player's own record may have been made here, without a picture.
void showPicture(Row& row, const RankingRecord& record) {
  // For other players the record itself is enough. The player's own row is filled from his current
  // data instead, so it also follows a change of avatar made after the record.
  if (record.encodeUid != UserDataWrapper::data()->encodedUid) return row.setPlayer("icon", record);
  const int32_t network = player().getCurrentExtraAvatar();
  std::optional<runtime::Bytes> picture;
  if (player().isExtraAvatar()) {
    // `picture` stays without a value if he uses a plain avatar, or if this device keeps no
    // picture for that network.
    if (const auto kept = DataStorage::getLocalData()->getSnsImageByteArray(network))
      picture = *kept;
  }
  row.setPlayer("icon", player().getCurrentAvatar(), picture, network);
}

void showItem(Row& row, const ItemParam& item) {
  row.setText("lblName", YolkmoteUtil::getItemParamNameAndNum(item));
  row.setItem(item, "icon", "", "");
}

void showReward(Row& row, const Item& item) {
  // Just these two kinds get the pose for details. The tap handler is set for every kind and keeps
  // its own copy of the pointer, so it doesn't refer to the row's record.
  const bool hasDetail =
      item->kind == ItemParam::KIND_DECORATION || item->kind == ItemParam::KIND_ONLY_SHOW;
  row.pose("", hasDetail ? "detail" : "normal");
  showItem(row, *item);
  row.onTap("btnDetail", [item] { ItemDetailDialog::show(item, uiText("%common.detail")); });
}

void showPointReward(Row& row, const PtsRewardInfo& reward) {
  row.setText("lblPts", reward.title);
  showItem(row, *reward.item);
  // Set for rewards not yet received as well, so that a row used again doesn't keep the mark of an
  // earlier one.
  row.setShown("imgGet", reward.isGot);
}

}  // namespace

// ---- the tabbed list -----------------------------------------------------------------------

RankingListDialog::RankingListDialog(const std::string& layout, int32_t menu, View view,
                                     std::vector<Tab> tabs, int32_t firstTab)
    : ModalScene({.layout = layout, .menu = menu, .type = TYPE_CAPTURED_COVER}),
      view(std::move(view)),
      tabs_(std::move(tabs)),
      firstTab_(firstTab) {}

// Registers how rows of type `Info` look. The layout must have the parts that `bind` names, and
// `Info` must be one of the types of `RankingRow`, or this doesn't compile.
template <class Info>
void RankingListDialog::addRows(const std::string& layout,
                                std::function<void(Row&, const Info&)> bind) {
  const auto binding = [bind](Row& row, const RankingRow& record) {
    // After a change of tabs a row may be looked at before the list has taken it back.
    if (const auto* info = std::get_if<Info>(&record)) bind(row, *info);
  };
  // The first type registered sets up the list itself, without a test of its own. Later ones come
  // with a test for the type that the record holds, so the order of the calls in `fill` matters.
  if (!rows_.list()) return rows_.setup(*this, "list", layout, {}, binding);
  rows_.add(
      layout, [](const RankingRow& record) { return std::holds_alternative<Info>(record); },
      binding);
}

void RankingListDialog::layoutBuilt(const BuildResult&) {
  for (int32_t tab = 0; tab < std::ssize(tabs_); ++tab) {
    part<vorel::ContainerButton>(tabButton(tab))->setTweenDisable();
    onTap(tabButton(tab), [this, tab] { changeTabType(tab); });
  }
  backOnTap("btnClose");
  // The list is created in here through `addRows`, so `changeTabType` mustn't run earlier.
  fill();
}

void RankingListDialog::changeTabType(int32_t type) {
  // `std::exchange` stores the new tab and returns the old one. A tap on the tab that is already
  // open thus ends here, and the list isn't filled and scrolled again.
  if (std::exchange(tabType_, type) == type) return;
  const auto& [content, left] = tabs_.at(type);
  // The first row decides, as the padding concerns the room above it alone. An empty tab counts as
  // one without ribbons, and is tested first because `front` needs a row.
  const bool hasRibbons =
      !content.rows.empty() && std::holds_alternative<RankInfo>(content.rows.front());
  rows_.list()->layout()->setPaddingLeft(left);
  rows_.list()->layout()->setPaddingTop(hasRibbons ? TOP_OF_RIBBONS : TOP);
  rows_.show(content.rows);
  // The target refers to the rows just handed over, so scrolling has to follow `show`. A target of
  // 0 asks for no scrolling.
  if (content.target > 0) rows_.scrollTo(content.target);
  for (int32_t tab = 0; tab < std::ssize(tabs_); ++tab)
    pose(tabButton(tab), tab == type ? "on" : "off");
  // Comes last because the overrides read `rowCount`, which must be that of the new tab.
  mark(type);
}

void RankingListDialog::mark(int32_t tab) {
  // Tab 1 takes the pose "select1" of the whole layout. The team look replaces this step with its
  // own, while the record dialog calls it and adds to it.
  pose("", "select" + std::to_string(tab));
}

// ---- the team look -------------------------------------------------------------------------

RankingRecordAndRewardDialog::RankingRecordAndRewardDialog(const View& info, int32_t tab)
    : RankingListDialog(ofRanking("RankingRecordAndRewardDialog", info->rankingId),
                        VISIBLE_ON_WITHOUT_LOWER_ABILITY, info,
                        {{recordsTab(*info), RECORD_INDENT},
                         {rankRewardsTab(*info), REWARD_INDENT},
                         {pointRewardsTab(*info), REWARD_INDENT}},
                        tab) {}

void RankingRecordAndRewardDialog::fill() {
  setText("lblRankAndPts", uiText("ranking.rank.reward", pointUnit()));
  setText("spRank.lblRank", view->getMyRankText());
  setText("spPts.lblPts", withCommas(view->myPoint()));
  setShown("spTeam", view->isTeamRanking());
  setText("lblTeam", uiText("%ranking.join.team") + ":" +
                         uiText("profile.area." + std::to_string(player().getArea())));
  // Buttons and tabs are matched by index, so the TAB_ constants must keep to the order of the
  // tabs given in the constructor.
  setText(tabButton(TAB_PTS_REWARD) + ".lbl", uiText("ranking.tab.pts.reward", pointUnit()));

  // Copied so that the functions below capture the number and not the dialog.
  const int32_t id = view->rankingId;
  addRows<RecordInfo>(ofRanking("_RankingRecordItem", id), [id](Row& row, const RecordInfo& info) {
    showTeamRibbon(row, id, info.rank, placeText(info.rank));
    row.setText("lblName", info.record->playerName);
    row.setText("lblPts", withCommas(info.record->point));
    showPicture(row, *info.record);
  });
  addRows<RankInfo>(ofRanking("_RankingRankRibbonItem", id), [id](Row& row, const RankInfo& group) {
    showTeamRibbon(row, id, group.index + 1, group.title);
  });
  addRows<Item>(ofRanking("_RankingRankRewardItem", id), showReward);
  addRows<PtsRewardInfo>(ofRanking("_RankingPtsRewardItem", id), showPointReward);
}

void RankingRecordAndRewardDialog::mark(int32_t tab) {
  constexpr uint32_t WHITE = 0xFFFFFF, BROWN = 0x663717;
  // Every label is coloured anew, so the tab that was open before loses its brown.
  for (int32_t each = 0; each < TAB_NUM; ++each)
    setTextColor(tabButton(each) + ".lbl", each == tab ? BROWN : WHITE);
  for (const char* name : {"imgTabBtm", "imgListBG"}) pose(name, "color" + std::to_string(tab));
  // An empty reward tab says nothing about records, so the note needs both conditions.
  setShown("lblNoRecord", tab == TAB_RANKING && rowCount() == 0);
}

// ---- the single look -----------------------------------------------------------------------

RankingRecordDialog::RankingRecordDialog(const View& info, int32_t tab)
    : RankingListDialog(
          "RankingRecordDialog", menuOfSingleLook(*info), info,
          {{recordsTab(*info), RECORD_INDENT}, {rankRewardsTab(*info), REWARD_INDENT}}, tab) {}

void RankingRecordDialog::fill() {
  setText("title", uiText("ranking.rank.reward", pointUnit()));
  setText("rank", view->getMyRankText());
  setText("point", withCommas(view->myPoint()));
  // Of the types that the team look registers, `PtsRewardInfo` isn't among these. A tab with such
  // rows would need another `addRows` call here.
  addRows<RecordInfo>("_SingleRankingRecordItem", [](Row& row, const RecordInfo& info) {
    showSingleRibbon(row, info.rank, placeText(info.rank));
    row.setText("name", info.record->playerName);
    row.setText("point", withCommas(info.record->point));
    showPicture(row, *info.record);
  });
  addRows<RankInfo>("_SingleRankingRankRibbonItem", showSingleGroup);
  addRows<Item>("_SingleRankingRankRewardItem", showReward);
}

void RankingRecordDialog::mark(int32_t tab) {
  // The base's pose is set first, then the note for a record tab without rows is shown or hidden.
  RankingListDialog::mark(tab);
  setShown("notEnough", tab == TAB_RANKING && rowCount() == 0);
}

RankingRewardDialog::RankingRewardDialog(const View& info, int32_t tab)
    : RankingListDialog(
          "RankingRewardDialog", menuOfSingleLook(*info), info,
          {{levelRewardsTab(*info), LEVEL_INDENT}, {pointRewardsTab(*info), LEVEL_INDENT}}, tab) {}

void RankingRewardDialog::fill() {
  setText("title", uiText("ranking.level.reward", pointUnit()));
  setText("level", uiText("ranking.current.level", view->currentLevel()));
  setText("point", withCommas(view->myPoint()));
  addRows<RankInfo>("_SingleRankingRankRibbonItem", showSingleGroup);
  // `showReward` is shared with the record dialogs, so this layout too needs the parts "lblName",
  // "icon" and "btnDetail" and the poses "detail" and "normal".
  addRows<Item>("_SingleRankingLevelRewardItem", showReward);
  addRows<PtsRewardInfo>("_SingleRankingPtsRewardItem", showPointReward);
}

}  // namespace yolkmote
