/*
 * Shows one prize and leaves the crediting to a Winnings. show() is owe() with its answer called
 * at once; owe() makes the Winnings first, whose destructor credits the item if the popup never
 * opens.
 */
#include "ui/items/ItemGetDialog.h"

namespace yolkmote {

void ItemGetDialog::show(const Ptr<GetItemResult>& result, Later<void()> callback,
                         const std::string& message, const std::string& title) {
  owe(result, std::move(callback), message, title)();
}

Later<void()> ItemGetDialog::owe(const Ptr<GetItemResult>& result, Later<void()> callback,
                                 const std::string& message, const std::string& title) {
  const auto winnings = std::make_shared<Winnings>(std::vector{result});
  // Winnings drops a null result or one without an item, which leaves just the callback.
  if (winnings->results().empty()) return callback;
  return always([=] { push<ItemGetDialog>(winnings, callback, message, title); });
}

}  // namespace yolkmote
