/*
 * Opens one web page per button, each address being looked up by key at the tap.
 */
#include "scene/option/ContractDialog.h"

#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "ui/dialogs/WebViewDialog.h"

namespace yolkmote {

void ContractDialog::layoutBuilt(const BuildResult&) {
  // The tap handler keeps only the pointer, so key must outlive the dialog, as string literals do.
  const auto link = [this](const char* button, const char* key) {
    onTap(button, [key] { WebViewDialog::show(GameSetting::getOtherText(key)); });
  };
  link("btn_contract", "url.tos");
  link("btn_policy", "url.pp");
  link("btn_raw1", "url.asct");
  backOnTap("btn_close");
  const bool isJapanese = Engine::getLocale() == "ja";
  setShown("btn_raw1", isJapanese);
  pose("", isJapanese ? "default" : "oversea");
}

}  // namespace yolkmote
