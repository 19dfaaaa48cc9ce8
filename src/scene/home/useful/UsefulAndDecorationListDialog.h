#pragma once

#include "scene/home/useful/UsefulListDialog.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// The list of useful items with a second tab, for the rooms that the player owns.
class UsefulAndDecorationListDialog : public UsefulListDialog {
 public:
  static constexpr int32_t TAB_DECORATION = 0, TAB_USEFUL = 1;

  static void show() { push<UsefulAndDecorationListDialog>(); }
  UsefulAndDecorationListDialog() : UsefulListDialog(true, "UsefulAndDecorationListDialog") {}

 protected:
  void layoutBuilt(const BuildResult& built) override;
  void ready() override;
  void shown() override;
  Later<void()> reopener() const override;

 private:
  void showDecorations();

  std::optional<TabBar> tabs_;
};

}  // namespace yolkmote
