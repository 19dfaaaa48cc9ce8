#pragma once

#include "ui/items/ConvertDialog.h"

namespace yolkmote {

/// Items that the caller has credited already, one page each; a conversion gets the page after its
/// item's.
class AcquiredItemDialog : public ModalScene {
 public:
  /// `params` are parallel to the items, see ConvertDialog::among().
  static void show(const std::vector<Ptr<ItemParam>>& items, const ConvertDialog::Params& params,
                   Later<void()> callback = {}, int32_t visibleState = VISIBLE_ON_ALL);

  using Page = std::variant<Ptr<ItemParam>, Ptr<ConvertParam>>;
  AcquiredItemDialog(std::vector<Page> pages, const Later<void()>& callback, int32_t visibleState);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void fill();

  const std::vector<Page> pages_;
};

}  // namespace yolkmote
