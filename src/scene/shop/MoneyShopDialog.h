#pragma once

#include "scene/shop/ChargeDialogBase.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// The shop for money.
class MoneyShopDialog : public ChargeDialogBase {
 public:
  /// Does nothing while one is open.
  static void show(int32_t id, Charged callback = {});

  MoneyShopDialog(int32_t id, Charged callback);

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void buy(const Product& pack);

  std::vector<Product> packs_;
  Rows<Product> rows_;
};

}  // namespace yolkmote
