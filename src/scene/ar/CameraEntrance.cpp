#include "scene/ar/CameraEntrance.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/PermissionRequestWrapper.h"
#include "extensions/ARExtension.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

constexpr const char* LOCK = "camera permissions";

void explainRefusal(Screen& from, int32_t result, const Later<void()>& closed) {
  const std::string android = Engine::isAndroidPlatform() ? ".android" : "";
  const std::string cameraRoll = uiText("%ar.permission.cameraRoll." + Engine::getPlatform());
  const std::string refused = uiText("%ar.permissionRequest.reject.camera" + android, cameraRoll);
  if (result == ARExtension::PERMISSION_INDUCTION_APP_CONFIG) {
    return PermissionRequestWrapper::showInductionAppConfigDialog(
        refused + "\n" + uiText("%ar.permissionRequestForDenied" + android, cameraRoll), closed);
  }
  from.after(0.2, [refused, closed] {
    LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_YES, refused,
                             always([closed] { closed(); }), uiText("%ar.permissionRequest.title"));
  });
}

void askPermissions(Screen& from, const Later<void()>& turnedBack) {
  Engine::lockTouchInput(LOCK);
  PermissionRequestWrapper::requestAR(guard(&from, [&from, turnedBack](int32_t result) {
    Engine::unlockTouchInput(LOCK);
    if (result == ARExtension::PERMISSION_ACCEPT) return goTo(MenuConstants::STATE_AR);
    explainRefusal(from, result, turnedBack);
  }));
}

}  // namespace

void enterCamera(Screen& from, Later<void()> turnedBack) {
  YolkmoteUtil::cameraButtonSE();
  if (player().isDoneNoticeFlag(NoticeFlagData::NOTICE_AR_CAMERA_INTRO))
    return askPermissions(from, turnedBack);
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM2,
                      uiText("%ar.confirm.dialog.msg") + "\n\n" + uiText("%ar.confirm.dialog.info"),
                      guard(&from, [&from, turnedBack](int32_t answer) {
                        if (answer != MessageDialog::RESULT_POSITIVE) return turnedBack();
                        askPermissions(from, turnedBack);
                      }));
}

}  // namespace yolkmote
