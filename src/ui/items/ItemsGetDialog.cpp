/*
 * Lists what a purchase brought and credits it when the list is closed. The Winnings is made while
 * ofPurchase() runs, not when its answer is called, so the items are held from then on. After
 * closing come the credit, updateScenes() and the caller's callback, in this order.
 */
#include "ui/items/ItemsGetDialog.h"

#include "data/compati/ValueLists.h"

namespace yolkmote {

Later<void()> ItemsGetDialog::ofPurchase(const Value& results, Later<void()> callback) {
  // A dialog below may have waited for the metal.
  const Later<void()> credited = always([callback] {
    updateScenes();
    callback();
  });
  if (results.size() == 0) return credited;
  return always([winnings = std::make_shared<Winnings>(toRecords<GetItemResult>(results)),
                 credited] { show(winnings, credited); });
}

void ItemsGetDialog::show(const Ptr<Winnings>& winnings, const Later<void()>& callback) {
  std::vector<Line> lines;
  for (const auto& result : winnings->results()) lines.push_back({*result->item, result->toMail});
  push<ItemsGetDialog>(std::move(lines),
                       Words{uiText("setitem.buy.title"), uiText("setitem.buy.msg")},
                       Winnings::settle(winnings, callback));
}

}  // namespace yolkmote
