#pragma once

#include "ui/items/ItemListDialog.h"

namespace yolkmote {

/// What taking all presents has brought, the last on top.
class PresentAllResultDialog : public ItemListDialog {
 public:
  static void show(const std::vector<ItemParam>& items, const Later<void()>& callback);

  using ItemListDialog::ItemListDialog;
};

}  // namespace yolkmote
