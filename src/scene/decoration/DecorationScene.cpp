#include "scene/decoration/DecorationScene.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/ProgressData.h"
#include "data/player/DecorationPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/decoration/DecorationDetailDialog.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {
constexpr int32_t KIND = ItemParam::KIND_DECORATION;

void showRoom(Row& row, int32_t id) {
  const DecorationPart& rooms = UserDataWrapper::decorationPart();
  const bool owned = rooms.hasDecoration(id), inUse = id == rooms.getCurrentDecorationId();
  row.setText("name", YolkmoteUtil::getItemName(KIND, id));
  row.setPicture("icon", YolkmoteUtil::getItemImageName(KIND, id));
  row.setShown("getSprite", owned);
  row.setShown("notSprite", !owned && rooms.isAvailable(id));
  row.setShown("lockSprite", !owned && !rooms.isAvailable(id));
  row.setShown("selectedSprite", inUse);
  row.part("button")->setTouchable(!inUse);
  row.onTap("button", [id] { DecorationDetailDialog::show(id); });
}
}  // namespace

void DecorationScene::layoutBuilt(const BuildResult&) {
  rows_.setup(*this, "list", "_DecorationItem", {.gap = 10}, showRoom);
  onUpdate([this] { refresh(); });
  refresh();
}

void DecorationScene::refresh() {
  const DecorationPart& rooms = UserDataWrapper::decorationPart();
  setText("currentSprite.name", YolkmoteUtil::getItemName(KIND, rooms.getCurrentDecorationId()));
  std::vector<int32_t> ids;
  for (const auto& [id, record] : rooms.getDecorationMap()) {
    if (GameSetting::def().decorationMap.contains(id)) ids.push_back(id);
  }
  rows_.update(std::move(ids));
}

void DecorationScene::addedToContainer() {
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_ALL);
}

void DecorationScene::transitionOpenFinished() {
  processNoticeTutorial(NoticeFlagData::NOTICE_ROOM_DECORATION);
}

}  // namespace yolkmote
