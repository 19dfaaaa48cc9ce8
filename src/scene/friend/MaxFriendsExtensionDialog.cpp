/*
 * Shows the friend limit before and after the next extension together with its price, asks for
 * confirmation, then requests the purchase. The number of extensions already bought indexes the
 * price list, and fill(), buy() and isOnSale() agree on the step because they all go through
 * nextStep().
 */
#include "scene/friend/MaxFriendsExtensionDialog.h"

#include "scene/friend/FriendWords.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/Price.h"

namespace yolkmote {

namespace {

// With prices 100 and 200, one extension bought gives 200; two give 0, which isOnSale() takes as
// nothing to sell.
Price nextStep() {
  const auto& prices = orEmpty(GameSetting::getRule().friendsExtensionPrices);
  const auto step = static_cast<size_t>(friends().getFriendsExtensionNum());
  return Price::money(step < prices.size() ? prices[step] : 0);
}

}  // namespace

bool MaxFriendsExtensionDialog::isOnSale() {
  return friends().isMaxFriendsExtensible() && nextStep().amount > 0;
}

void MaxFriendsExtensionDialog::layoutBuilt(const BuildResult&) {
  fill();
  onUpdate([this] { turnPage([this] { fill(); }); });
  closeOnTap("btn_back");
  onTap("tradeButton", [this] {
    MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, uiText("%maxFriendsExtension.desc"),
                        guard(this, [this](int32_t answer) {
                          if (answer == MessageDialog::RESULT_POSITIVE) buy();
                        }));
  });
}

void MaxFriendsExtensionDialog::fill() {
  const Price price = nextStep();
  const int32_t limit = friends().getMaxFriends();
  setText("before", std::to_string(limit));
  setText("after", std::to_string(limit + GameSetting::getRule().friendsExtensionValue));
  price.show(*this, "price");
  setShown("purchaseButton", false);  // no shop sells what this costs
  setEnabled("tradeButton", price.isAffordable());
  pose("", price.isAffordable() ? "enough" : "less");
}

void MaxFriendsExtensionDialog::buy() {
  // The price is captured while the request is made: after increaseNumFriendsExtension(),
  // nextStep() would name the price of the following step.
  request(PacketUtil::create(Words::FRIEND_EXTENSION), always([price = nextStep()] {
            friends().increaseNumFriendsExtension();
            price.pay();
          }),
          guard(this, [this] { close(); }));
}

}  // namespace yolkmote
