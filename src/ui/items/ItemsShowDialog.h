#pragma once

#include "ui/items/ItemListDialog.h"

namespace yolkmote {

/// A list of items, only to be looked at.
class ItemsShowDialog : public ItemListDialog {
 public:
  static void show(const std::vector<Ptr<ItemParam>>& items, Later<void()> callback,
                   const std::string& message, const std::string& title = "");

  using ItemListDialog::ItemListDialog;
};

}  // namespace yolkmote
