/*
 * Loads store prices and carries a purchase from the store through the receipt check back to the
 * dialog. loadPrice fills priceMap_, from which hasPrice and getPrice answer. purchase lets one
 * purchase run at a time and gives it to a Purchase object, which reports its end once. What the
 * player bought is granted through the accepted callback, apart from the dialog's own callbacks,
 * so the grant doesn't depend on the dialog.
 */
#include "scene/shop/ChargeDialogBase.h"

#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Receipts.h"
#include "net/PacketUtil.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

namespace {

constexpr const char* LOCK = "store purchase";
// Lets a pass end a little early in the local reckoning: 30 valid days count as 30 days less 10
// seconds.
constexpr int32_t PASS_MARGIN_SECS = 10;

void showError(const std::string& key) {
  MessageDialog::show(MessageDialog::TYPE_ERROR, uiText(key));
}

}  // namespace

ChargeDialogBase::ChargeDialogBase(Options options, int32_t chargeType, Charged callback)
    : ModalScene(std::move(options)), chargeType_(chargeType), callback_(std::move(callback)) {}

ChargeDialogBase::ChargeDialogBase(Options options, const Later<void()>& closed)
    : ModalScene(std::move(options), closed) {}

ModalScene::Options ChargeDialogBase::currencyShop(const char* layout) {
  const bool isFree = player().isCompletedTutorial();
  return {.layout = layout, .menu = isFree ? VISIBLE_ON_ALL : VISIBLE_ON_WITHOUT_LOWER_BUTTON};
}

// ---- prices --------------------------------------------------------------------------------

std::vector<ChargeDialogBase::Product> ChargeDialogBase::productsOf(const MetalShopDef& shop) {
  // Each shop item is followed by its chain of overlap products, which must end in null. The
  // monthly passes are added whatever the shop.
  std::vector<Product> products;
  for (Product product : orEmpty(shop.items)) {
    for (; product; product = product->overlap) products.push_back(product);
  }
  for (const auto& [id, pass] : GameSetting::def().monthlyPremiumBonusTable)
    products.push_back(pass->item);
  return products;
}

void ChargeDialogBase::loadPrice(const std::vector<Product>& products) {
  // Whose game has moved away hears it before he pays. The extras tell whether a pass still runs.
  fetch(PacketUtil::create(TuvServletConstants::GENERAL_PING), {});
  NativeExtensions::Texts ids;
  for (const Product& product : products) ids.push_back(product->product_id);
  const auto arrived = [this](int32_t code, const NativeExtensions::Texts& prices) {
    for (const std::string& entry : prices) {
      // An entry such as "p1:1.99" stores "1.99" under "p1". One without a colon is left out, so
      // hasPrice stays false for it.
      const auto idAndPrice = StringUtil::split(entry, ':');
      if (idAndPrice.size() > 1) priceMap_[idAndPrice[0]] = idAndPrice[1];
    }
    // Negative codes are errors: -2 shows "pricelist.error.2". The task is ended in this case as
    // well, so that the queue can go on.
    pricesArrived_ = code >= 0;
    if (code < 0) showError("pricelist.error." + std::to_string(-code));
    queue->taskDone();
  };
  // The queued task needs one taskDone: arrived gives it when the answer comes, this branch when
  // the request doesn't start.
  queue->addTask(guard(this, [this, ids, arrived] {
    if (!NativeExtensions::requestPriceList(ids, guard(this, arrived))) queue->taskDone();
  }));
}

bool ChargeDialogBase::hasPrice(const MetalShopItemDef& product) const {
  return priceMap_.contains(product.product_id);
}

StorePrice ChargeDialogBase::getPrice(const MetalShopItemDef& product) const {
  // A product without a price is read with an empty text, as at() would throw for it.
  return StorePrice::read(product, hasPrice(product) ? priceMap_.at(product.product_id) : "");
}

// ---- buying --------------------------------------------------------------------------------

/// One purchase on its way. It belongs to the callbacks that wait for the store and the server, and
/// goes on when its dialog is gone.
class ChargeDialogBase::Purchase : public std::enable_shared_from_this<Purchase> {
 public:
  /// How it ended, for the dialog.
  enum End { UNANSWERED, REFUSED, ACCEPTED };

  Purchase(Product product, Later<void()> accepted, Later<void(End)> ended)
      : product_(std::move(product)), accepted_(std::move(accepted)), ended_(std::move(ended)) {}

  // Separate from the constructor because shared_from_this works only once a shared_ptr owns the
  // object. From here on the waiting callbacks hold it.
  void start() {
    Engine::showLoading(LOCK);
    const int32_t started = NativeExtensions::purchase(
        product_->product_id,
        always([self = shared_from_this()](int32_t code, const std::string& receipt, auto&) {
          // Any code but STARTED ends the purchase without a message.
          code == NativeExtensions::STARTED ? self->paid(receipt) : self->end(UNANSWERED);
        }));
    // A negative return means that nothing was started; -3 shows "purchase.error.3".
    if (started < 0) end(UNANSWERED, "purchase.error." + std::to_string(-started));
  }

 private:
  void paid(const std::string& receipt) {
    receipt_ = receipt;
    // Listens before the receipt is sent, so no answer is missed. Only an accepted receipt is
    // consumed at the store, and exchange empties accepted_ so that the grant is made once.
    receipts::whenAnswered(receipt, always([self = shared_from_this()](int32_t code) {
                             self->code_ = code;
                             if (code != receipts::ACCEPTED) return;
                             NativeExtensions::consume(self->product_->product_id);
                             std::exchange(self->accepted_, {})();
                           }));
    // keep is tried only on iOS. If it fails, or on another platform, the receipt is sent by
    // itself.
    if (!Engine::isIosPlatform() || !receipts::keep(receipt)) return sendDirect();
    // Older receipts go first, and the code of the whole pass may be theirs.
    Engine::sendReceiptForiOS(true, always([self = shared_from_this()] { self->answered(); }));
  }

  void sendDirect() {
    Engine::sendReceiptDirect(receipt_, true, always([self = shared_from_this()](int32_t code) {
                                code == receipts::LATER ? self->askToRetry() : self->answered();
                              }));
  }

  void askToRetry() {
    // The loading lock is lifted for the question and taken again before the next try. There is no
    // limit to the tries; the player ends them by declining.
    Engine::hideLoading(LOCK);
    MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, uiText("receipt.error.again"),
                        always([self = shared_from_this()](int32_t answer) {
                          if (answer != MessageDialog::RESULT_POSITIVE)
                            return self->end(UNANSWERED, "receipt.error.failed");
                          Engine::showLoading(LOCK);
                          self->sendDirect();
                        }));
  }

  void answered() {
    // Judges by code_, which belongs to this receipt. If it is still LATER, no answer came for it,
    // and the purchase ends as REFUSED with a text of its own.
    if (code_ == receipts::ACCEPTED) return end(ACCEPTED);
    end(REFUSED, code_ == receipts::LATER ? "receipt.error.21005" : "receipt.error");
  }

  void end(End how, const std::string& error = "") {
    Engine::hideLoading(LOCK);
    if (!error.empty()) showError(error);
    // Emptying ended_ lets go of the callback and what it holds. Each path through the purchase
    // must reach end just once.
    std::exchange(ended_, {})(how);
  }

  const Product product_;
  Later<void()> accepted_;
  Later<void(End)> ended_;
  std::string receipt_;
  int32_t code_ = receipts::LATER;  ///< of this purchase's own receipt
};

void ChargeDialogBase::purchase(const Product& product, Later<void()> accepted,
                                Later<void()> ended) {
  // A second call during a purchase is ignored, and its callbacks are never run.
  if (std::exchange(purchasing_, true)) return;
  const auto finish = guard(this, [this, ended](Purchase::End how) {
    // Cleared first, so that the callbacks may start another purchase. UNANSWERED runs only ended,
    // REFUSED also callback_, and ACCEPTED rebuilds the list and the scenes as well.
    purchasing_ = false;
    if (how != Purchase::UNANSWERED) callback_(chargeType_);
    ended();
    if (how != Purchase::ACCEPTED) return;
    makeList();
    updateScenes();
  });
  std::make_shared<Purchase>(product, std::move(accepted), finish)->start();
}

void ChargeDialogBase::purchasePass(const Ptr<MonthlyPremiumBonusDef>& pass, Later<void()> ended) {
  // The time is taken when the receipt is accepted, not at the tap, so waiting for the store costs
  // no pass time. The callback doesn't use the dialog and may outlive it.
  const auto begin = always([pass] {
    player().setFinishMonthlyBonusTimeSec(TimeZoneUtil::epochMillisToOffsetSecs() +
                                          pass->validDays * TimeZoneUtil::DAY - PASS_MARGIN_SECS);
  });
  purchase(pass->item, begin, std::move(ended));
}

}  // namespace yolkmote
