/*
 * Passes calls on to the native context by function name and brings its statuses back through
 * route, which picks one of four callbacks by the start of the code. Results of slow work, such as
 * a purchase or a price list, arrive that way and not as return values. The callbacks should
 * therefore be set before the work is begun.
 */
#include "extensions/TuvNativeExtension.h"

namespace yolkmote {

using runtime::Value;

TuvNativeExtension::TuvNativeExtension() : context_(phone::openExtension("tuvnative.ane")) {
  context_->listen([this](auto& code, auto& level) { route(code, level); });
}

void TuvNativeExtension::route(const std::string& code, const std::string& level) {
  const std::string family = code.substr(0, 3);
  // A copy, so a callback may set another one for its own family while it runs. "iap_priceList"
  // gives "iap" and goes to iapCallback_; an unknown family gets an empty Callback.
  const Callback callback = family == "iap"   ? iapCallback_
                            : family == "iad" ? iadCallback_
                            : family == "ndb" ? ndbCallback_
                            : family == "log" ? logCallback_
                                              : Callback();
  callback(code, level);
}

std::string TuvNativeExtension::getIdfv() {
  return context_->call("getUIID").asText();
}
std::string TuvNativeExtension::getMacAddress() {
  return context_->call("getMacAddress").asText();
}
bool TuvNativeExtension::isAndroidOS() {
  // False also where there is no phone at all. It needs no open extension.
  return phone::current() && phone::current()->isAndroid();
}

bool TuvNativeExtension::isIAPEnabled() {
  return context_->call("isIAPEnabled").asBool();
}
bool TuvNativeExtension::beginAppPurchase(const std::string& pid) {
  return context_->call("beginAppPurchase", {pid}).asBool();
}
std::string TuvNativeExtension::getAppPurchaseReceipt() {
  return context_->call("getAppPurchaseReceipt").toText();
}
void TuvNativeExtension::finishAppPurchase(const std::string& receipt) {
  // An empty receipt is sent as no argument at all, not as an empty text.
  context_->call("finishAppPurchase", receipt.empty() ? Value::List() : Value::List{receipt});
}
void TuvNativeExtension::setupAppPurchase() {
  context_->call("setupAppPurchase");
}

int32_t TuvNativeExtension::requestPriceList(const std::vector<std::string>& pids) {
  // The ids are wrapped in a list of their own, so two products travel as one argument with two
  // elements, not as two arguments.
  return context_->call("getPriceList", {Value(Value::List(pids.begin(), pids.end()))}).asInt();
}
void TuvNativeExtension::finishPriceList() {
  context_->call("finishPriceList");
}

bool TuvNativeExtension::showNativeDialog(const std::string& title, const std::string& msg,
                                          const std::string& btn1, const std::string& btn2,
                                          const std::string& btn3) {
  Value::List arguments = {title, msg, btn1};
  // An empty btn2 is still sent when btn3 has a text, because the buttons are told apart by
  // position: title, msg, "OK", "" and "Later" keep "Later" in the third button's place.
  if (!btn2.empty() || !btn3.empty()) arguments.push_back(btn2);
  if (!btn3.empty()) arguments.push_back(btn3);
  return context_->call("showNativeDialog", arguments).asBool();
}
void TuvNativeExtension::createAdBanner(int32_t position) {
  context_->call("createAdBanner", {position});
}
void TuvNativeExtension::showAdBanner() {
  context_->call("showAdBanner");
}
void TuvNativeExtension::hideAdBanner() {
  context_->call("hideAdBanner");
}
void TuvNativeExtension::removeAdBanner() {
  context_->call("removeAdBanner");
}

}  // namespace yolkmote
