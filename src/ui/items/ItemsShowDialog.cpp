/*
 * Opens the item list for viewing alone: no Winnings is involved, nothing is credited, and null
 * items get no line.
 */
#include "ui/items/ItemsShowDialog.h"

namespace yolkmote {

void ItemsShowDialog::show(const std::vector<Ptr<ItemParam>>& items, Later<void()> callback,
                           const std::string& message, const std::string& title) {
  std::vector<Line> lines;
  for (const auto& item : items) {
    if (item) lines.push_back({*item});
  }
  push<ItemsShowDialog>(std::move(lines), Words{title, message, "common.get.num"}, callback);
}

}  // namespace yolkmote
