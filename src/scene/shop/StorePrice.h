#pragma once

#include <string>

namespace yolkmote {

struct MetalShopItemDef;

/// A price in real money.
struct StorePrice {
  double number = 0;
  /// The store's text, with "%1" for the number where that writes the same digits; empty when the
  /// store named no currency.
  std::string mark;

  /// A store's text without a number counts as none; the master data's price stands in.
  static StorePrice read(const MetalShopItemDef& product, const std::string& storeText);
  std::string text() const;
};

}  // namespace yolkmote
