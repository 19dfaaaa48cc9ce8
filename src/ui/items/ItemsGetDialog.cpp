#include "ui/items/ItemsGetDialog.h"

#include "data/compati/ValueLists.h"

namespace yolkmote {

void ItemsGetDialog::show(const std::vector<Ptr<GetItemResult>>& results, Later<void()> callback,
                          const std::string& message, const std::string& title) {
  open(std::make_shared<Winnings>(results), callback, {title, message});
}

Later<void()> ItemsGetDialog::ofPurchase(const Value& results, Later<void()> callback) {
  if (results.size() == 0) return callback;
  return always(
      [winnings = std::make_shared<Winnings>(toRecords<GetItemResult>(results)), callback] {
        open(winnings, callback, {uiText("setitem.buy.title"), uiText("setitem.buy.msg")});
      });
}

void ItemsGetDialog::open(const Ptr<Winnings>& winnings, const Later<void()>& callback,
                          Words words) {
  std::vector<Line> lines;
  for (const auto& result : winnings->results()) lines.push_back({*result->item, result->toMail});
  push<ItemsGetDialog>(std::move(lines), std::move(words), Winnings::settle(winnings, callback));
}

}  // namespace yolkmote
