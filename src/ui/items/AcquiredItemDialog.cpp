/*
 * Shows acquired items and their conversions as a row of pages in one dialog. show() flattens the
 * two parallel lists into pages, and fill() displays the current one on the card for its kind.
 * Each step back leads to the next page, and after the last one the dialog closes.
 */
#include "ui/items/AcquiredItemDialog.h"

#include "common/YolkmoteUtil.h"
#include "engine/sound/SoundEffectConstants.h"

namespace yolkmote {

namespace {
const std::string ITEM = "AcquiredItemDialog", CONVERSION = "ConvertDialog";
}

void AcquiredItemDialog::show(const std::vector<Ptr<ItemParam>>& items,
                              const ConvertDialog::Params& params, Later<void()> callback,
                              int32_t visibleState) {
  std::vector<Page> pages;
  // An empty item is skipped but its conversion is not: items {A, null} with two conversions give
  // three pages, A and both conversions. A shorter params list is allowed.
  for (size_t i = 0; i < items.size(); ++i) {
    if (items[i]) pages.push_back(items[i]);
    if (i < params.size() && ConvertDialog::isConversion(params[i])) pages.push_back(params[i]);
  }
  // With nothing to show the callback runs at once, so the caller goes on either way.
  if (pages.empty()) return callback();
  push<AcquiredItemDialog>(std::move(pages), callback, visibleState);
}

AcquiredItemDialog::AcquiredItemDialog(std::vector<Page> pages, const Later<void()>& callback,
                                       int32_t visibleState)
    : ModalScene({.layout = "AcquiredItemDialog",
                  .menu = visibleState,
                  .sound = SoundEffectConstants::DIALOG_ITEM_GET},
                 callback),
      pages_(std::move(pages)) {}

void AcquiredItemDialog::layoutBuilt(const BuildResult&) {
  for (const std::string& card : {ITEM, CONVERSION}) {
    turn(card + ".rotate");
    backOnTap(card + ".btn_back");
  }
  fill();
}

void AcquiredItemDialog::fill() {
  // A page holds one of two kinds, so a null result here means a conversion.
  const auto* item = std::get_if<Ptr<ItemParam>>(&pages_[currentPage()]);
  page = item ? ITEM : CONVERSION;
  setShown(ITEM, item);
  setShown(CONVERSION, !item);
  if (!item) return ConvertDialog::describe(*this, CONVERSION, *std::get<1>(pages_[currentPage()]));
  setPictureOrOwn(ITEM + ".icon", YolkmoteUtil::getItemImageName((*item)->kind, (*item)->id));
  setText(ITEM + ".desc", uiText("acquiredItem.desc", YolkmoteUtil::getItemParamName(**item),
                                 YolkmoteUtil::getItemParamNum(**item)));
}

void AcquiredItemDialog::backButtonCallback() {
  options.sound.clear();
  nextPageOrClose(pages_.size(), [this] { fill(); });
}

}  // namespace yolkmote
