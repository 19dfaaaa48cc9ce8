#include "scene/title/CacheCheckSelectDialog.h"

#include "engine/resources/RsrcManager.h"
#include "scene/title/CacheCheckProgressDialog.h"
#include "ui/dialogs/LocalMessageDialog.h"

namespace yolkmote {

void CacheCheckSelectDialog::show(bool fromTitle) {
  push<CacheCheckSelectDialog>(fromTitle);
}

CacheCheckSelectDialog::CacheCheckSelectDialog(bool fromTitle)
    : ModalScene({.layout = "CacheCheckSelectDialog",
                  .menu = fromTitle ? VISIBLE_ON_LOWER_BACK : VISIBLE_ON_ALL}),
      fromTitle_(fromTitle) {}

void CacheCheckSelectDialog::layoutBuilt(const BuildResult&) {
  pose("", "ios");
  onTap("btn0", [this] { CacheCheckProgressDialog::show(fromTitle_); });
  backOnTap("btn1");
  onTap("btn2", [this] { confirmDelete(); });
}

void CacheCheckSelectDialog::confirmDelete() {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CONFIRM, uiText("cache.delete.confirm"),
                           guard(this,
                                 [this](int32_t answer) {
                                   if (answer == YES) deleteFiles();
                                 }),
                           uiText("%cache.delete"), *options.menu);
}

void CacheCheckSelectDialog::deleteFiles() {
  RsrcManager::clearFileCache();
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE, uiText("cache.delete.finish"),
                           guard(this, [this] { close(); }), uiText("cache.delete.finish.title"),
                           *options.menu);
}

}  // namespace yolkmote
