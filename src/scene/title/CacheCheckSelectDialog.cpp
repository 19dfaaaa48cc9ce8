#include "scene/title/CacheCheckSelectDialog.h"

#include "engine/resources/RsrcManager.h"
#include "scene/title/CacheCheckProgressDialog.h"
#include "ui/kit/Tell.h"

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
  confirm(uiText("cache.delete.confirm"), uiText("%cache.delete"),
          guard(this, [this] { deleteFiles(); }), *options.menu);
}

void CacheCheckSelectDialog::deleteFiles() {
  RsrcManager::clearFileCache();
  tell(uiText("cache.delete.finish"), uiText("cache.delete.finish.title"),
       guard(this, [this] { close(); }), *options.menu);
}

}  // namespace yolkmote
