#include "app/Wiring.h"

#include "data/GameSetting.h"
#include "data/UserDataWrapper.h"
#include "data/compati/TuvServletConstants.h"
#include "engine/Engine.h"
#include "engine/Logger.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Window.h"
#include "scene/home/HomeScene.h"
#include "ui/MessageDialog.h"
#include "ui/WebViewDialog.h"

namespace yolkmote {

namespace {

void returnHome() {
  HttpConnector::main().sendRequest(
      PacketUtil::create(TuvServletConstants::GENERAL_ENTER_HOME),
      runtime::always([] { Engine::switchScene(std::make_shared<HomeScene>()); }));
}

void updateMasterData(int32_t version, const Later<void()>& callback) {
  if (version == GameSetting::def().version) return callback();
  Engine::showLoading();
  GameSetting::setupForVersion(version, runtime::always([callback] {
                                 Engine::hideLoading();
                                 callback();
                               }));
}

ConnectorHooks connectorHooks() {
  ConnectorHooks hooks;
  hooks.showMessage = [](int32_t type, const std::string& message, Later<void(int32_t)> callback) {
    MessageDialog::show(type, message, std::move(callback));
  };
  hooks.showMaintenance = [](const Later<void()>& callback) {
    WebViewDialog::showMaintenance(runtime::always([callback] { callback(); }));
  };
  hooks.openInBrowser = runtime::device::openInBrowser;
  hooks.hideLoading = [] { Engine::hideLoading(); };
  hooks.hideAllLoading = Engine::hideLoadingForce;
  hooks.isSuspended = Engine::isSuspended;
  hooks.resetAfterError = Engine::procErrorOccurred;
  hooks.recover = Engine::recoverScene;
  hooks.returnHome = returnHome;
  hooks.setCountryCode = Engine::setCountryCode;
  hooks.setServerTimeOffset = Engine::setServerTimeOffsetSec;
  hooks.updateMasterData = updateMasterData;
  return hooks;
}

}  // namespace

void wireGame() {
  HttpConnector::main().setHooks(connectorHooks());
  Logger::setPost(HttpConnector::sendTraceLog);
  Logger::setUid([] { return UserDataWrapper::wrapper().getUid(); });
}

}  // namespace yolkmote
