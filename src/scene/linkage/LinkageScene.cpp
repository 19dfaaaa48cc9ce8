#include "scene/linkage/LinkageScene.h"

#include "data/GameSetting.h"
#include "data/player/LinkagePart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/linkage/LinkageDetailDialog.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

constexpr uint32_t UNTINTED = 0xFFFFFF, GREY = 0x808080, COCOA = 0x4A3328, MILK = 0xFFFDF6;

void bind(Row& row, int32_t id) {
  const bool isUnlocked = UserDataWrapper::linkagePart().exists(id);
  const auto def = GameSetting::getLinkage(id);
  row.setText("title", def ? def->title : "");
  row.setTextColor("title", isUnlocked ? COCOA : MILK);
  row.part<quorral::Image>("banner")->setColor(isUnlocked ? UNTINTED : GREY);
  row.setShown("lock", !isUnlocked);
  row.onTap("button", [id] { LinkageDetailDialog::show(id); });
}

}  // namespace

void LinkageScene::layoutBuilt(const BuildResult&) {
  campaigns_.setup(*this, "list", "_LinkageItem", {.gap = 10}, bind);
  std::vector<int32_t> ids;
  for (const auto& [id, def] : GameSetting::def().linkageMap) ids.push_back(id);
  campaigns_.show(std::move(ids));
}

void LinkageScene::addedToContainer() {
  setBackButtonCallback(always(goHome));
  showResidentMenuUI(VISIBLE_ON_ALL);
}

}  // namespace yolkmote
