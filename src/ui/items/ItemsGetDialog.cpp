#include "ui/items/ItemsGetDialog.h"

#include "data/compati/ValueLists.h"

namespace yolkmote {

Later<void()> ItemsGetDialog::ofPurchase(const Value& results, Later<void()> callback) {
  if (results.size() == 0) return callback;
  return always([winnings = std::make_shared<Winnings>(toRecords<GetItemResult>(results)),
                 callback] { show(winnings, callback); });
}

void ItemsGetDialog::show(const Ptr<Winnings>& winnings, const Later<void()>& callback) {
  std::vector<Line> lines;
  for (const auto& result : winnings->results()) lines.push_back({*result->item, result->toMail});
  push<ItemsGetDialog>(std::move(lines),
                       Words{uiText("setitem.buy.title"), uiText("setitem.buy.msg")},
                       Winnings::settle(winnings, callback));
}

}  // namespace yolkmote
