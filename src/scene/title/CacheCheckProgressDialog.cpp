#include "scene/title/CacheCheckProgressDialog.h"

#include "util/Logger.h"

namespace yolkmote {

namespace {
/// Seconds that the walk gets to stop.
constexpr double CANCEL_TIMEOUT = 30;
}  // namespace

void CacheCheckProgressDialog::show(bool fromTitle) {
  push<CacheCheckProgressDialog>(fromTitle);
}

CacheCheckProgressDialog::CacheCheckProgressDialog(bool fromTitle)
    : ModalScene({.layout = "CacheCheckProgressDialog",
                  .menu = fromTitle ? VISIBLE_ON_LOWER_SPRITE : VISIBLE_ON_WITHOUT_LOWER_BUTTON}),
      fromTitle_(fromTitle) {}

void CacheCheckProgressDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_cancel");
  backOnTap("btn_close");
  showButtons();
}

void CacheCheckProgressDialog::addedToContainer() {
  ModalScene::addedToContainer();
  check_->onChecked =
      guard(this, [this] { setText("num_checked", runtime::toText(++numChecked_)); });
  check_->onBroken = guard(this, [this] { setText("num_broken", runtime::toText(++numBroken_)); });
  RsrcManager::getInstance().checkCacheFiles(check_, guard(this, [this] { checkingDone(); }));
}

void CacheCheckProgressDialog::cancel() {
  if (std::exchange(check_->isCanceled, true)) return;
  after(CANCEL_TIMEOUT, [this] {
    if (isDone_) return;
    Logger::warn("[CacheCheckProgressDialog] Cancel button pressed was not detected.");
    checkingDone();
  });
}

void CacheCheckProgressDialog::checkingDone() {
  if (std::exchange(isDone_, true)) return;
  setText("title", uiText("cache.check.finish"));
  showButtons();
  setVisibleState(fromTitle_ ? VISIBLE_ON_LOWER_BACK : VISIBLE_ON_ALL);
}

void CacheCheckProgressDialog::showButtons() {
  setShown("btn_cancel", !isDone_);
  setShown("btn_close", isDone_);
}

}  // namespace yolkmote
