#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/Receipts.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Shutdown.h"
#include "ui/items/ItemsGetDialog.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

constexpr int32_t CODE_NONE = -1;

/// Of two results of a pass, the better one: accepted, then put off, then everything else.
int32_t better(int32_t result, int32_t code) {
  const auto rank = [](int32_t each) { return each == 0 ? 0 : each == receipts::LATER ? 1 : 2; };
  return rank(code) < rank(result) ? code : result;
}

void sendOldestReceipt(bool normal, int32_t result, const Later<void(int32_t)>& callback) {
  const int32_t uid = player().getUid();
  const std::string receipt = DataStorage::getLocalData()->getOldestReceipt(uid);
  if (receipt.empty()) return callback(result);
  Engine::sendReceiptDirect(receipt, normal, always([=](int32_t code) {
                              if (code == receipts::LATER) return callback(better(result, code));
                              sendOldestReceipt(normal, better(result, code), callback);
                            }));
}

runtime::Lasting<std::map<std::string, Later<void(int32_t)>>> awaited;

void settle(const std::string& receipt, int32_t code) {
  const Later<void(int32_t)> answered = receipts::forget(receipt);
  if (code == receipts::ACCEPTED) NativeExtensions::finishPurchase(receipt);
  answered(code);
}

}  // namespace

bool receipts::keep(const std::string& receipt) {
  DataStorage::getLocalData()->addReceipt(player().getUid(), receipt);
  const auto isSaved = std::make_shared<bool>(false);
  DataStorage::saveLocalData(always([isSaved](bool saved) { *isSaved = saved; }));
  return *isSaved;
}

void receipts::whenAnswered(const std::string& receipt, Later<void(int32_t)> answered) {
  (*awaited)[receipt] = std::move(answered);
}

Later<void(int32_t)> receipts::forget(const std::string& receipt) {
  DataStorage::getLocalData()->removeReceipt(player().getUid(), receipt);
  DataStorage::saveLocalData();
  auto waiting = awaited->extract(receipt);
  return waiting ? std::move(waiting.mapped()) : Later<void(int32_t)>();
}

void Engine::sendReceiptForiOS(bool normal, Later<void(int32_t)> callback) {
  sendOldestReceipt(normal, CODE_NONE, callback);
}

void Engine::sendReceiptDirect(const std::string& receipt, bool normal,
                               Later<void(int32_t)> callback) {
  static constexpr const char* LOCK = "sendReceiptDirect";
  showLoading(LOCK);
  HttpConnector::main().sendRequest(
      PacketUtil::createWithObject(TuvServletConstants::GENERAL_PURCHASE, receipt),
      always([=](const Value& answer) {
        hideLoading(LOCK);
        const Value& amounts = answer.at(0);
        const Value& items = answer.at(1);
        ResidentMenuUI_Yolkmote::noteBought(answer.at(2), answer.at(3));
        const int32_t code = amounts.at(0).asInt();
        if (code != receipts::LATER) settle(receipt, code);
        if (code != receipts::ACCEPTED) return callback(code);

        ResidentMenuUI_Yolkmote::addPurchase(amounts.at(1).asInt(), amounts.at(2).asInt(),
                                             amounts.at(3).asInt(), amounts.at(4).asInt());
        const Later<void()> accepted = always([callback] { callback(0); });
        if (normal) return showGetPurchaseItem(items, accepted);
        // The items are owed from now on, even if the message is never closed.
        tell(GameSetting::getUIText("receipt.pending"), "",
             ItemsGetDialog::ofPurchase(items, accepted));
      }));
}

void Engine::showGetPurchaseItem(const Value& getItemResults, Later<void()> callback) {
  ItemsGetDialog::ofPurchase(getItemResults, std::move(callback))();
}

}  // namespace yolkmote
