/*
 * Pages through the prizes of a Winnings. fill() writes the current page and gets its text from
 * messageFor(), which a subclass may override. The callback given to the base class is the one
 * that settle() builds, so closing leads on to the conversions, the credit and the caller's
 * callback.
 */
#include "ui/items/PrizeDialog.h"

#include "common/YolkmoteUtil.h"
#include "engine/sound/SoundEffectConstants.h"

namespace yolkmote {

PrizeDialog::PrizeDialog(const Ptr<Winnings>& winnings, Later<void()> callback, std::string text,
                         std::string title)
    : ModalScene({.layout = "ItemGetDialog", .sound = SoundEffectConstants::DIALOG_PRESENT},
                 Winnings::settle(winnings, std::move(callback))),
      message(std::move(text)),
      results_(winnings->results()),
      title_(std::move(title)) {}

void PrizeDialog::layoutBuilt(const BuildResult&) {
  setText("title", title_);
  turn("imgToge");
  backOnTap("btnClose");
  fill();
}

void PrizeDialog::fill() {
  // Read without a check, so the subclasses turn away an empty Winnings before they open the
  // dialog.
  const GetItemResult& result = *results_[currentPage()];
  const ItemParam& item = *result.item;
  setPicture("icon", YolkmoteUtil::getItemImageName(item.kind, item.id));
  setText("dialogSprite.text", YolkmoteUtil::getItemParamNameAndNum(item));
  setText("message", messageFor(item) + (result.toMail ? "\n\n" + uiText("common.tomail") : ""));
}

void PrizeDialog::backButtonCallback() {
  nextPageOrClose(results_.size(), [this] { fill(); });
}

}  // namespace yolkmote
