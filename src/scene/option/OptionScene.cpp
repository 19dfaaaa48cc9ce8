/*
 * Builds the settings list from the OPTIONS table and opens what a tapped row stands for. Each row
 * keeps a copy of its record, and its tap passes the type to open, which picks the dialog. Push
 * settings and the official site take one step more: a check with the system and a confirmation.
 */
#include "scene/option/OptionScene.h"

#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "engine/PermissionRequestWrapper.h"
#include "platform/runtime/Device.h"
#include "scene/option/ContractDialog.h"
#include "scene/option/LicenseDialog.h"
#include "scene/option/PushSettingDialog.h"
#include "scene/option/SettingDialog.h"
#include "scene/title/CacheCheckSelectDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

// Without the system's permission the kinds of notices cannot be chosen here, and a dialog about
// the app's system settings comes up instead.
void openPushSettings(bool isAllowed) {
  if (isAllowed) return PushSettingDialog::show();
  PermissionRequestWrapper::showInductionAppConfigDialog(uiText("push.caution.os.off"));
}

void openOfficialSite() {
  if (!runtime::device::openInBrowser(GameSetting::getOtherText("url.official")))
    tell(uiText("browser.error"));
}

}  // namespace

void OptionScene::layoutBuilt(const BuildResult&) {
  options_.setup(*this, "list", "_OptionItem", {.gap = 10}, [this](Row& row, const Option& option) {
    // The image number is padded to two digits: 6 gives "setting0@btn06_o".
    row.setPicture("picture",
                   "setting0@btn" + StringUtil::decimalFormat("00", option.image) + "_o");
    row.onTap("button", [this, option] { open(option.type); });
  });
  options_.show({std::begin(OPTIONS), std::end(OPTIONS)});
}

void OptionScene::addedToContainer() {
  setBackButtonCallback(always(goHome));
  showResidentMenuUI(VISIBLE_ON_ALL);
}

void OptionScene::open(Entry entry) {
  switch (entry) {
    case OPTION_VOLUME:
      return SettingDialog::show();
    case OPTION_PUSH:
      // The system's answer comes through a callback, so the guard ties it to this scene.
      return NativeExtensions::checkPushEnableByOs(
          guard(this, [](bool isAllowed) { openPushSettings(isAllowed); }));
    case OPTION_CACHE:
      return CacheCheckSelectDialog::show(false);
    case OPTION_OFFICIAL:
      return confirm(uiText("option.confirm.official.desc"),
                     uiText("option.confirm.official.title"), always(openOfficialSite));
    case OPTION_CONTRACT:
      return ContractDialog::show();
    case OPTION_LICENSE:
      return LicenseDialog::show();
  }
}

}  // namespace yolkmote
