#include "ui/items/BulkItemResultDialog.h"

#include "common/YolkmoteUtil.h"

namespace yolkmote {

void BulkItemResultDialog::show(const std::vector<Ptr<GetItemResult>>& results,
                                Later<void()> callback, const std::string& message,
                                const std::string& title) {
  const auto winnings = std::make_shared<Winnings>(results);
  if (winnings->results().empty()) return callback();
  winnings->credit();
  push<BulkItemResultDialog>(winnings, callback, message, title.empty() ? "" : uiText(title));
}

std::string BulkItemResultDialog::messageFor(const ItemParam& item) const {
  return uiText(message, YolkmoteUtil::getItemParamNameAndNum(item));
}

}  // namespace yolkmote
