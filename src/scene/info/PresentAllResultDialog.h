#pragma once

#include "ui/items/ItemListDialog.h"

namespace yolkmote {

/// What taking all presents has brought, the last on top.
class PresentAllResultDialog : public ItemListDialog {
 public:
  static void show(const std::vector<ItemParam>& items, const Later<void()>& callback);

  PresentAllResultDialog(std::vector<Line> lines, Words words, const Later<void()>& closed);
};

}  // namespace yolkmote
