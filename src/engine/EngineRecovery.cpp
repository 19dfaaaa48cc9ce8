// Back to a known start after a failure.
#include "common/DialogSystemMailChecker.h"
#include "engine/EngineState.h"
#include "engine/resources/RsrcManager.h"
#include "net/HttpConnector.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

void Engine::setRecoverSceneFunction(Later<void()> callback) {
  state().recoverSceneFunction = std::move(callback);
}
void Engine::setForceRecoverScene() {
  state().forceRecoverScene = true;
}

void Engine::procErrorOccurred() {
  MessageDialog::removeAllStackedDialog();
  HttpConnector::main().cancel();
  unlockTouchInputForce();
  hideLoadingForce();
  suspend(false);
  RsrcManager::getInstance().cancelLoading();
}

void Engine::recoverScene() {
  procErrorOccurred();
  HttpConnector::main().logOut();
  state().interruptFunctionAtSwitchScene = {};
  DialogSystemMailChecker::abandon();
  const auto recover = state().recoverSceneFunction;
  recover();
}

}  // namespace yolkmote
