#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/phone/Phone.h"
#include "platform/runtime/ObjectStore.h"

namespace phone {

class Screen;

/// What can be made to go wrong on a simulated phone.
enum class Trouble {
  NO_ADS,        ///< "no-ads": every load, connection and query of an advertising network fails
  ADS_FAIL,      ///< "ads-fail": advertisements are ready, but films and spending points fail
  REFUSE,        ///< "refuse": the player refuses permissions and notices, and cancels purchases
  NO_CAMERA,     ///< "no-camera"
  NO_RECORDING,  ///< "no-recording": the screen can't be recorded
  NO_ANSWER,     ///< "no-answer": the camera never reports a still or a saved picture
};
/// Throws std::invalid_argument for a name that is none.
Trouble troubleNamed(const std::string& name);

/// What the extensions of a simulated phone share: its screen, its troubles, and its memory of ids,
/// permissions, unsettled purchases and offerwall points. The memory outlasts the program.
class SimulatedDevice {
 public:
  /// The store's price of a product as it is shown; nothing for a product that it doesn't sell.
  using PriceOf = std::function<std::optional<std::string>(const std::string& productId)>;

  SimulatedDevice(Platform platform, PriceOf priceOf);
  ~SimulatedDevice();

  Screen& screen() { return *screen_; }

  bool has(Trouble trouble) const { return troubles_.contains(trouble); }
  void setTrouble(Trouble trouble, bool on = true);

  /// An id of this phone, made when it is first asked for.
  std::string idFor(const std::string& purpose);

  bool isAllowed(Permission permission) const;
  void allow(Permission permission);

  std::optional<std::string> priceOf(const std::string& productId) const {
    return priceOf_(productId);
  }
  /// The receipt, a JSON text; nothing for a product that isn't sold, when the player cancels, and
  /// when the disk has no room for it.
  std::optional<std::string> buy(const std::string& productId);
  /// How many purchases were ever paid on this phone.
  int32_t sales() const;
  /// The receipts of purchases that are not settled, the oldest first.
  std::vector<std::string> purchases() const;
  /// The oldest of them for a product.
  std::optional<std::string> purchaseOf(const std::string& productId) const;
  void settle(const std::string& receipt);

  /// Earned on the offerwall of a company.
  int32_t points(const std::string& company) const;
  void addPoints(const std::string& company, int32_t points);

 private:
  // Both answer whether it is on the disk. What found no room there lasts until the program ends.
  bool keepPurchases(const std::vector<std::string>& receipts);
  bool remember(bool durably = false);

  PriceOf priceOf_;
  runtime::ObjectStore memory_;
  std::set<Trouble> troubles_;
  const std::unique_ptr<Screen> screen_;
};

}  // namespace phone
