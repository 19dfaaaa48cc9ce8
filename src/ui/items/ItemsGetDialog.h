#pragma once

#include "ui/items/ItemListDialog.h"
#include "ui/items/Winnings.h"

namespace yolkmote {

/// What came with a purchase in the store, credited when it is closed.
class ItemsGetDialog : public ItemListDialog {
 public:
  /// The items are owed to the player from this call on, whether or not the answer, which shows
  /// them, is ever called.
  static Later<void()> ofPurchase(const Value& results, Later<void()> callback);

  using ItemListDialog::ItemListDialog;

 private:
  static void show(const Ptr<Winnings>& winnings, const Later<void()>& callback);
};

}  // namespace yolkmote
