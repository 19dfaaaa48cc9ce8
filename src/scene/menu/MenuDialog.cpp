#include "scene/menu/MenuDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/menu/BlockUserListDialog.h"
#include "scene/menu/CodeDialog.h"
#include "scene/menu/InquiryDialog.h"
#include "scene/title/TitleScene.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

void triggeredLinkage() {
  goTo(MenuConstants::STATE_LINKAGE);
}

void triggeredHelp() {
  confirm(uiText("menu.help.confirm.message"), GameSetting::getInitUIText("%button.tohelp"),
          always(YolkmoteUtil::showHelpPage));
}

void triggeredOption() {
  goTo(MenuConstants::STATE_OPTION);
}

void triggeredTitle() {
  Engine::switchScene(std::make_shared<TitleScene>());
}

/// By the type of the entry.
constexpr void (*ACTIONS[])() = {
    triggeredLinkage,           CodeDialog::show,         triggeredHelp,
    InquiryDialog::show,        triggeredOption,          triggeredTitle,
    YolkmoteUtil::showInfoPage, BlockUserListDialog::show};

std::vector<int32_t> entryTypes() {
  const auto& told = player().getMenuItems();
  if (!told) return orEmpty(GameSetting::getRule().menuItems);
  std::vector<int32_t> types;
  for (const std::string& text : *told) types.push_back(runtime::toInt(text));
  return types;
}

}  // namespace

void MenuDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  entries_.setup(*this, "list", "_MenuItem", {.gap = 10}, [](Row& row, int32_t type) {
    row.setPicture("picture",
                   "setting0@btn" + StringUtil::decimalFormat("00", runtime::toInt(type + 1.0)));
    row.onTap("button", [type] {
      if (type >= 0 && type < std::ssize(ACTIONS)) ACTIONS[type]();
    });
  });
  entries_.show(entryTypes());
}

}  // namespace yolkmote
