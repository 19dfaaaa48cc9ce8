// The ways from the permanent menu to the store, and the purchases that never arrived.

#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Receipts.h"
#include "net/PacketUtil.h"
#include "scene/shop/MetalShopDialog_Yolkmote.h"
#include "scene/shop/MoneyShopDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/items/ItemsGetDialog.h"
#include "ui/kit/Screen.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

using Texts = std::vector<std::string>;

std::string joinPurchases(const Texts& texts) {
  std::string result;
  for (const std::string& text : texts) result += text + ";";
  return result;
}

/// The present of a price comes with the first purchase that gives metal.
void notePresents(const std::vector<int32_t>& purchaseKeys) {
  const auto shop = GameSetting::getMetalShop(MetalShopDef::TYPE_METAL);
  if (!shop) return;
  for (const auto& product : ChargeDialogBase::productsOf(*shop)) {
    const bool isBought = std::ranges::count(purchaseKeys, product->key) > 0;
    const auto present = isBought ? player().getPurchasePresent(product->price) : nullptr;
    if (present) UserDataWrapper::data()->purchasePresentMap[present->id] = {product->price};
  }
}

/// What the server credited for purchases that the store still keeps.
void creditPurchases(const Value& answer, const Texts& purchases, const Later<void()>& callback) {
  if (answer.isNull()) return callback();
  const Value& amounts = answer.at(1);
  ResidentMenuUI_Yolkmote::noteBought(answer.at(3), answer.at(4));
  for (int32_t i = 0; i < answer.at(0).size(); ++i)
    NativeExtensions::consume(answer.at(0).at(i).asText());
  for (const std::string& receipt : purchases) receipts::forget(receipt);
  ResidentMenuUI_Yolkmote::addPurchase(amounts.at(0).asInt(), amounts.at(1).asInt(),
                                       amounts.at(2).asInt(), amounts.at(3).asInt());
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, GameSetting::getUIText("receipt.pending"),
                      always(ItemsGetDialog::ofPurchase(answer.at(2), callback)));
}

/// The store's inventory is looked into once at a time; who asks meanwhile waits for the same end.
void checkAndroidInventory(const Later<void()>& callback) {
  static constexpr const char* LOCK = "checkAndroidInventory";
  using Waiting = std::vector<Later<void()>>;
  static runtime::Weak<Waiting> running;
  if (const auto waiting = running.lock()) return waiting->push_back(callback);
  const auto waiting = std::make_shared<Waiting>(1, callback);
  const Later<void()> done = always([waiting] {
    for (const auto& each : *waiting) each();
  });
  running = waiting;
  Engine::showLoading(LOCK);
  NativeExtensions::getInventory(always([done](const Texts& purchases, const Texts& signatures) {
    NativeExtensions::resetInventory();
    Engine::hideLoading(LOCK);
    if (purchases.empty()) {
      running.reset();
      return done();
    }
    const Value sent = Value::List{joinPurchases(purchases), joinPurchases(signatures)};
    sendUnderOverlay(
        PacketUtil::createWithObject(TuvServletConstants::GENERAL_PURCHASE_CHECK, sent),
        always([purchases, done](const Value& answer) {
          running.reset();
          creditPurchases(answer, purchases, done);
        }));
  }));
}

}  // namespace

void ResidentMenuUI_Yolkmote::noteBought(const Value& setItems, const Value& purchaseKeys) {
  auto& bought = UserDataWrapper::data()->setItemBuyMap;
  bought.clear();
  if (!setItems.isNull()) {
    for (const auto& [id, purchase] : setItems.asIntMap())
      bought[id] = purchase.as<SetItemBuyData>();
  }
  const auto keys = toInts(purchaseKeys);
  player().increaseNumPurchase(keys);
  notePresents(keys);
}

void ResidentMenuUI_Yolkmote::addPurchase(int32_t metal, int32_t bonusMetal, int32_t money,
                                          int32_t bonusMoney) {
  if (metal > 0) player().addChargeMetal(metal);
  if (bonusMetal > 0) player().addFreeMetal(bonusMetal);
  if (money > 0) player().addChargeMoney(money);
  if (bonusMoney > 0) player().addFreeMoney(bonusMoney);
  if (metal > 0 || bonusMetal > 0) updateMetal();
  if (money > 0 || bonusMoney > 0) updateMoney();
}

void ResidentMenuUI_Yolkmote::checkReceipt(Later<void()> callback) {
  if (Engine::isAndroidPlatform()) return checkAndroidInventory(callback);
  Engine::sendReceiptForiOS(false, always([callback](int32_t) { callback(); }));
}

void ResidentMenuUI_Yolkmote::showMetalShop(Later<void()> callback) {
  checkReceipt(always([callback] {
    MetalShopDialog_Yolkmote::show(MetalShopDef::TYPE_METAL, always([callback] {
                                     updateUserInfo();
                                     callback();
                                   }));
  }));
}

void ResidentMenuUI_Yolkmote::showMoneyShop(Later<void()> callback) {
  checkReceipt(always([callback] {
    MoneyShopDialog::show(MetalShopDef::TYPE_MONEY, always([callback] {
                            updateUserInfo();
                            callback();
                          }));
  }));
}

}  // namespace yolkmote
