#include "scene/opening/AreaSelectDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"

namespace yolkmote {

namespace {

const std::vector<int32_t>& teamCreatures() {
  return orEmpty(GameSetting::getRule().yolkmoteTeamIds);
}

/// None for an area without a team.
std::string iconOf(int32_t area) {
  if (area < 0 || area >= std::ssize(teamCreatures())) return "";
  return YolkmoteUtil::getYolkmoteRsrcIconName(teamCreatures()[area]);
}

}  // namespace

void AreaSelectDialog::show(const Value& areaIds, Later<void(int32_t)> callback) {
  std::vector<int32_t> ids;
  if (areaIds.isNull()) {
    for (int32_t id = 0; id < std::ssize(teamCreatures()); ++id) ids.push_back(id);
  } else {
    for (const Value& id : areaIds.asList()) ids.push_back(id.asInt());
  }
  push<AreaSelectDialog>(std::move(ids), std::move(callback));
}

std::string AreaSelectDialog::nameOf(int32_t area) {
  return uiText("profile.area." + std::to_string(area));
}

std::string AreaSelectDialog::creatureNameOf(int32_t area) {
  return uiText("profile.area.yolkmote." + std::to_string(area));
}

AreaSelectDialog::AreaSelectDialog(std::vector<int32_t> areaIds, Later<void(int32_t)> callback)
    : ModalScene({.layout = "_OpeningSelectAreaDialog", .menu = VISIBLE_ON_LOWER_SPRITE}),
      areaIds_(std::move(areaIds)),
      callback_(std::move(callback)) {}

void AreaSelectDialog::layoutBuilt(const BuildResult&) {
  areas_.setup(*this, "list", "_AreaItem", {.gap = 14, .top = 14}, [this](Row& row, int32_t area) {
    row.setText("area", nameOf(area));
    row.setText("yolkoName", creatureNameOf(area));
    row.setPicture("imgYolkmote", iconOf(area));
    row.onTap("button", [this, area] {
      callback_(area);
      close();
    });
  });
  areas_.show(areaIds_);
}

}  // namespace yolkmote
