#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/phone/Phone.h"
#include "platform/runtime/ObjectStore.h"

namespace phone {

/// What a simulated phone remembers: its ids, the player's permissions, and the purchases that the
/// program hasn't settled yet. All of it outlasts the program.
class SimulatedDevice {
 public:
  /// The store's price of a product as it is shown; nothing for a product that it doesn't sell.
  using PriceOf = std::function<std::optional<std::string>(const std::string& productId)>;

  SimulatedDevice(Platform platform, PriceOf priceOf);

  /// An id of this phone, made when it is first asked for.
  std::string idFor(const std::string& purpose);

  bool isAllowed(Permission permission) const;
  void allow(Permission permission);

  std::optional<std::string> priceOf(const std::string& productId) const {
    return priceOf_(productId);
  }
  /// The receipt, a JSON text; nothing for a product that isn't sold.
  std::optional<std::string> buy(const std::string& productId);
  /// The receipts of purchases that are not settled, the oldest first.
  std::vector<std::string> purchases() const;
  /// The oldest of them for a product.
  std::optional<std::string> purchaseOf(const std::string& productId) const;
  void settle(const std::string& receipt);

 private:
  void keepPurchases(const std::vector<std::string>& receipts);

  PriceOf priceOf_;
  runtime::ObjectStore memory_;
};

}  // namespace phone
