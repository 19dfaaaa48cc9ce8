#pragma once

#include <string>
#include <vector>

#include "platform/phone/Phone.h"

namespace yolkmote {

using runtime::Later;

/// The store of Android. What was bought stays in the player's inventory there until it is
/// consumed, which happens only when consumeItem() asks for it.
class AndroidBillingExtensions {
 public:
  using Texts = std::vector<std::string>;
  using PurchaseCallback = Later<void(const std::string& status, const std::string& purchase,
                                      const std::string& signature)>;
  using ItemDetailCallback = Later<void(int32_t count, const Texts& details)>;
  using InventoryCallback = Later<void(const Texts& purchases, const Texts& signatures)>;

  /// Throws phone::MissingExtension.
  AndroidBillingExtensions();
  /// Asks the game server for the store's key and starts the billing service, unless that runs.
  void startService();

  // Each callback stays until the next one of its kind is set.
  void setupPurchaseCallback(PurchaseCallback callback) { purchaseCallback_ = std::move(callback); }
  /// A count of -1 is a failure; a detail is "product:price".
  void setupItemDetailCallback(ItemDetailCallback callback) {
    itemDetailCallback_ = std::move(callback);
  }
  /// Loads the inventory. The callback gets this one and that after every later change.
  void setupInventoryCallback(InventoryCallback callback);

  // All three are false on a device without billing.
  bool beginAppPurchase(const std::string& pid);
  bool consumeItem(const std::string& pid);
  bool loadItemDetails(const Texts& pids);

  const runtime::Life& life() const { return life_; }

 private:
  void onStatus(const std::string& code, const std::string& level);
  void reportDetails(const std::string& details) const;
  void updateInventory(const std::string& inventory) const;

  runtime::Life life_;
  std::unique_ptr<phone::NativeContext> context_;
  bool isSupported_, isRunning_ = false;
  PurchaseCallback purchaseCallback_;
  ItemDetailCallback itemDetailCallback_;
  InventoryCallback inventoryCallback_;
};

}  // namespace yolkmote
