#include "scene/gacha/GachaLineupDialog.h"

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote {

namespace {

/// From these levels of the rule on, rates are told.
constexpr int32_t RATES_OF_KINDS = 1, RATES_OF_PRIZES = 2;

void showRate(Row& row, int32_t hundredths, int32_t level) {
  row.setShown("rateGroup", GameSetting::getRule().gachaRateScreeningLevel >= level);
  row.setText("rate", uiText("gachaLineup.rate", hundredths / 100.0));
}

void showPrize(Row& row, const ScreeningGachaItemParam& prize) {
  const ItemParam& item = *prize.item;
  const bool isRecipe = item.kind == ItemParam::KIND_RECIPE,
             isAvatar = item.kind == ItemParam::KIND_AVATAR;
  row.setItem(item, "icon", "name", "");
  row.setShown("new", prize.newFlag);
  row.setShown("pickup", prize.pickupFlag);
  showRate(row, prize.rate, RATES_OF_PRIZES);
  row.setShown("checkSprite", isRecipe || isAvatar);
  row.setShown("check", (isRecipe && UserDataWrapper::yolkmotePart().hasRecipe(item.id)) ||
                            (isAvatar && player().hasAvatar(item.id)));
}

}  // namespace

void GachaLineupDialog::show(int32_t id) {
  push<GachaLineupDialog>(GameSetting::getGacha(id));
}

void GachaLineupDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  setText("title", def_->name);
  setText("desc", def_->lineupDesc);
  pose("", def_->lineupDesc.empty() ? "pos0" : "pos1");
  rows_.setup(*this, "list", "_GachaLineupItem", {.top = 10, .left = 13.5},
              [](Row& row, const Line& line) { showPrize(row, *line.prize); });
  rows_.add(
      "_GachaLineupLabel", [](const Line& line) { return !line.prize; },
      [this](Row& row, const Line& line) {
        row.setText("label", uiText("gachaLineup.label." + std::to_string(line.kind)));
        showRate(row, def_->getRateAtKind(line.kind), RATES_OF_KINDS);
      });
  rows_.show(lines());
}

std::vector<GachaLineupDialog::Line> GachaLineupDialog::lines() const {
  std::map<int32_t, std::vector<Ptr<ScreeningGachaItemParam>>> byKind;
  for (const auto& prize : orEmpty(def_->screeningItems))
    byKind[prize->item->kind].push_back(prize);
  std::vector<Line> lines;
  for (const auto& [kind, prizes] : byKind) {
    lines.push_back({kind, nullptr});
    for (const auto& prize : prizes) lines.push_back({kind, prize});
  }
  return lines;
}

}  // namespace yolkmote
