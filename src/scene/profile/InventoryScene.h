#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// All that the player holds: currencies, useful items and stamps.
class InventoryScene : public Screen {
 public:
  /// Modal, which keeps the menu's currency buttons off: the first tab has its own.
  InventoryScene() : Screen("InventoryLayout", TYPE_MODAL) {}

  void backButtonCallback() override;

 private:
  enum Tab { INDEX_METAL, INDEX_USEFUL, INDEX_STAMP };

  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void fill();

  std::optional<TabBar> tabs_;
  Rows<Ptr<ItemParam>> rows_;  ///< null stands for the currencies
};

}  // namespace yolkmote
