/*
 * Opens the system's share sheet for a picture or a text. On Android a picture has to pass the
 * storage permission first, with touch input locked until the answer; elsewhere the sheet is asked
 * for directly. What the player did with it comes back as a status code.
 */
#include "extensions/ShareExtension.h"

#include "engine/Engine.h"
#include "engine/PermissionRequestWrapper.h"
#include "extensions/ARExtension.h"
#include "platform/runtime/Device.h"
#include "ui/dialogs/LocalMessageDialog.h"

namespace yolkmote {

namespace {

void explainRefusal() {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_YES,
                           uiText("%ar.permissionRequest.reject.share",
                                  uiText("%ar.permission.cameraRoll." + Engine::getPlatform())),
                           {}, uiText("%ar.permissionRequest.title"));
}

}  // namespace

ShareExtension::ShareExtension()
    : context_(phone::openExtension("ShareExtension")),
      isSupported_(context_->call("isSupported").toBool()) {
  if (!isSupported_) {
    runtime::device::debugPrint("sharing is not supported");
    return;
  }
  // Other codes leave the callback waiting. It is taken out before it is called, so it hears of
  // one result.
  context_->listen([this](const std::string& code, const std::string&) {
    if (code == "SHARED" || code == "CANCELED")
      std::exchange(sharedCallback_, {})(code == "SHARED");
  });
}

void ShareExtension::showShareBitmapData(const Ptr<runtime::Bitmap>& picture,
                                         const std::optional<std::string>& message,
                                         Later<void()> permitted) {
  if (!isSupported_) return;
  const Value::List items = message ? Value::List{*message, picture} : Value::List{picture};
  if (!phone::current()->isAndroid()) {
    // This way `permitted` isn't called.
    context_->call(message ? "shareTailored" : "shareItems", items);
    return;
  }
  Engine::lockTouchInput(classKey<ShareExtension>());
  // The answer comes after this method has returned, so it holds its own copies of the items and
  // the callback.
  const auto answered = guard(context_.get(), [this, items, permitted](int32_t result) {
    // Unlocked before the result is looked at, or a refusal would leave the input locked.
    Engine::unlockTouchInput(classKey<ShareExtension>());
    if (result != ARExtension::PERMISSION_ACCEPT) return explainRefusal();
    permitted();
    context_->call("shareItems", items);
  });
  PermissionRequestWrapper::requestStorage(answered, true);
}

void ShareExtension::showShareMessage(const std::string& message) {
  if (isSupported_)
    context_->call(phone::current()->isAndroid() ? "shareItems" : "shareTailored", {message});
}

}  // namespace yolkmote
