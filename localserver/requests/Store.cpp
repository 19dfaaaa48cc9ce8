// What is paid in the phone's store.
#include "data/StoreProducts.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Pass.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"
#include "util/Saturating.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

constexpr int32_t ACCEPTED = 0, UNREADABLE = 1, STORE_BUSY = 21005;

struct StoreOrders {
  std::set<std::string> credited;  ///< to any player
  int32_t busyFor = 0;             ///< so many further receipts
  KEPT(StoreOrders, credited, busyFor)
};

// ---- crediting -----------------------------------------------------------------------------

/// What the purchases of one request have brought. No limit, term or cap refuses what is paid.
class Credit {
 public:
  explicit Credit(Call& call) : call_(call) {}

  /// Answers the id of the receipt's product; empty when it names none.
  std::string take(const std::string& receipt) {
    Value read;
    try {
      read = runtime::parseJson(receipt);
    } catch (const std::exception&) {
      return "";
    }
    const std::string order = read["orderId"].toText();
    const std::string id = read["productId"].toText();
    StoreProduct product = findProduct(call_.master, id);
    // Newer master data may have taken it off the shelf since.
    if (!product.def) product = findProduct(call_.world.masterData.issued(), id);
    if (order.empty() || !product.def) return "";
    if (call_.world.kept<StoreOrders>().credited.insert(order).second) {
      credit(product);
    } else if (product.pass) {
      tellPass(call_);  // the game begins it by its own clock whenever a receipt is accepted
    }
    return product.def->product_id;
  }

  /// [`head` and the four amounts, items, the player's sets, keys of the products]
  Value::List answer(Value::List head) const {
    head.insert(head.end(), {metal_[0], metal_[1], money_[0], money_[1]});
    Value::IntMap sets;
    for (const auto& [id, bought] : call_.data().setItemBuyMap) sets[id] = bought;
    return {head, items_.empty() ? Value() : Value(items_), sets, keys_};
  }

 private:
  void credit(const StoreProduct& product) {
    const MetalShopItemDef& def = *product.def;
    UserData& data = call_.data();
    if (product.shop == MetalShopDef::TYPE_MONEY) {
      addCurrency(def, data.chargeMoney, data.freeMoney, money_);
    } else {
      addCurrency(def, data.chargeMetal, data.freeMetal, metal_);
    }
    give(orEmpty(def.items));
    if (product.set) giveSet(*product.set);
    if (product.pass) beginPass(call_, product.pass);
    if (product.shop == MetalShopDef::TYPE_METAL) givePresent(def.price);
    auto& count = data.numPurchaseMap[def.key];
    count.resize(2);
    ++count[0];
    keys_.push_back(def.key);
  }

  static void addCurrency(const MetalShopItemDef& def, int32_t& bought, int32_t& free,
                          int32_t (&told)[2]) {
    bought = saturatingAdd(bought, def.value);
    free = saturatingAdd(free, def.bonus + def.campaign);
    told[0] = saturatingAdd(told[0], def.value);
    told[1] = saturatingAdd(told[1], def.bonus + def.campaign);
  }

  void give(const std::vector<Ptr<ItemParam>>& items) {
    const std::string message = call_.inHisLanguage("server.present.purchase");
    for (const auto& item : items) items_.push_back(grantOrPost(call_, *item, message));
  }

  void giveSet(const SetItemDef& set) {
    give(contentsOf(call_, set));
    auto& bought = call_.data().setItemBuyMap[set.id];
    if (!bought) bought = std::make_shared<SetItemBuyData>();
    ++bought->count;
  }

  /// Only the first present that covers the price is offered, and only once.
  void givePresent(int32_t price) {
    for (const auto& [id, present] : call_.master.purchasePresentTable) {
      const auto entry = present->getItem(price);
      if (!entry) continue;
      if (call_.data().purchasePresentMap.insert({id, {price}}).second) give(orEmpty(entry->items));
      return;
    }
  }

  Call& call_;
  int32_t metal_[2] = {}, money_[2] = {};  ///< bought and free
  Value::List items_, keys_;
};

Value purchase(Call& call) {
  Credit credit(call);
  if (int32_t& busyFor = call.world.kept<StoreOrders>().busyFor; busyFor > 0) {
    --busyFor;
    return credit.answer({STORE_BUSY});
  }
  const bool isKnown = !credit.take(call.text()).empty();
  return credit.answer({isKnown ? ACCEPTED : UNREADABLE});
}

/// As the simulated store signs.
std::string signatureOf(const std::string& receipt) {
  return runtime::toBase64(runtime::sha256(Bytes(receipt.begin(), receipt.end())));
}

/// What the store of Android still keeps; the answer begins with the products to consume.
Value checkPurchases(Call& call) {
  const auto receipts = StringUtil::split(call.text(), ';');
  const auto signatures = StringUtil::split(call.packet.payloadObj1.asText(), ';');
  Credit credit(call);
  Value::List products;
  for (size_t i = 0; i < std::min(receipts.size(), signatures.size()); ++i) {
    if (signatures[i] != signatureOf(receipts[i])) continue;
    if (const std::string id = credit.take(receipts[i]); !id.empty()) products.push_back(id);
  }
  if (products.empty()) return nullptr;
  Value::List answer = credit.answer({});
  answer.insert(answer.begin(), products);
  return answer;
}

/// The simulated store starts with any key.
Value tellStoreKey(Call&) {
  return Value::List{"simulated"};
}

}  // namespace

void storeTopic(Topic& topic) {
  topic.answer(Words::PACKET_GET_ANDROID_PUBLIC_KEY, tellStoreKey);
  topic.answerAgain(Words::GENERAL_PURCHASE, purchase);
  topic.answerAgain(Words::GENERAL_PURCHASE_CHECK, checkPurchases);
  topic.beforeEach(servePass);

  // N: so many receipts are put off
  topic.order("storeBusy",
              [](Call& call) { call.world.kept<StoreOrders>().busyFor = call.number(); });
  topic.order("pass", [](Call& call) {  // ID
    beginPass(call, call.world.masterData.issued().monthlyPremiumBonusTable.at(call.number()));
  });
}

}  // namespace yolkmote::server
