/*
 * Credits a whole batch of prizes before showing them page by page; the credit that follows the
 * last page then adds nothing, because credit() gives up its owner at the first call.
 */
#include "ui/items/BulkItemResultDialog.h"

#include "common/YolkmoteUtil.h"

namespace yolkmote {

void BulkItemResultDialog::show(const Ptr<Winnings>& winnings, Later<void()> callback,
                                const std::string& message, const std::string& title) {
  if (winnings->results().empty()) return callback();
  winnings->credit();
  push<BulkItemResultDialog>(winnings, callback, message, title.empty() ? "" : uiText(title));
}

std::string BulkItemResultDialog::messageFor(const ItemParam& item) const {
  return uiText(message, YolkmoteUtil::getItemParamNameAndNum(item));
}

}  // namespace yolkmote
