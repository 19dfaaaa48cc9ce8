#pragma once

#include "ui/items/ItemListDialog.h"
#include "ui/items/Winnings.h"

namespace yolkmote {

/// A list of prizes, credited when it is closed.
class ItemsGetDialog : public ItemListDialog {
 public:
  static void show(const std::vector<Ptr<GetItemResult>>& results, Later<void()> callback,
                   const std::string& message, const std::string& title);
  /// The items that came with a purchase in the store are the player's from this call on, whether
  /// or not the answer, which shows them, is ever called.
  static Later<void()> ofPurchase(const Value& results, Later<void()> callback);

  using ItemListDialog::ItemListDialog;

 private:
  static void open(const Ptr<Winnings>& winnings, const Later<void()>& callback, Words words);
};

}  // namespace yolkmote
