/*
 * Asks the user for the camera and the photo library, or for all that AR needs, and reports one
 * result code through the callback. A request first reads the present status, which may settle it
 * without any dialog. Otherwise explain() shows why the permission is needed, and only after
 * consent is the system asked, through askSystem() or the AR extension. Local data remembers that
 * a request was made, and the Android paths read this to choose their next step. Platforms other
 * than Android take the iOS path.
 */
#include "engine/PermissionRequestWrapper.h"

#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "extensions/ARExtension.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "util/Logger.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

using AR = ARExtension;
using phone::Permission;

using Done = Later<void(int32_t)>;

/// What the system can't even be asked for ends the request.
void attempt(const Done& done, const std::function<void()>& ask) {
  // Turns an exception thrown while asking into PERMISSION_ERROR, so that the caller still gets an
  // answer. An answer that arrives later is outside this try.
  try {
    ask();
  } catch (const std::exception& error) {
    Logger::warn("permission request failed: {}", error);
    done(AR::PERMISSION_ERROR);
  }
}

/// The text with this system's name of the photo library.
std::string textFor(const std::string& key) {
  return StringUtil::format(
      GameSetting::getUIText(key),
      GameSetting::getUIText("%ar.permission.cameraRoll." + Engine::getPlatform()));
}

void explain(const std::string& text, const Done& done, std::function<void()> whenAgreed) {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CONFIRM, text,
                           always([done, whenAgreed = std::move(whenAgreed)](int32_t button) {
                             // Any other button ends with a rejection before the system has been
                             // asked, so the system's own question is still available for another
                             // time.
                             if (button == LocalMessageDialog::RESULT_POSITIVE) return whenAgreed();
                             done(AR::PERMISSION_REJECT);
                           }));
}

/// Android asks differently the first time.
void noteStorageRequest() {
  const auto& settings = DataStorage::getLocalData();
  // Later requests change nothing, so the file is written only once for this flag.
  if (settings->isRequestedFirstStoragePermission()) return;
  settings->setRequestedStoragePermission(true);
  DataStorage::saveLocalData();
}

/// One after the other; the first refusal ends it. `whenGranted` is the result of all together.
void askSystem(std::vector<Permission> permissions, int32_t whenGranted, const Done& done) {
  // Calls itself with a shorter list after each grant. For camera and photo library: the camera is
  // asked, then the library, then the empty list reports `whenGranted`.
  if (permissions.empty()) return done(whenGranted);
  const Permission next = permissions.front();
  permissions.erase(permissions.begin());
  const Later<void(bool)> answered = always([=](bool isGranted) {
    // Noted before the answer is looked at, because a refused request counts as made too.
    if (next == Permission::CAMERA_ROLL) noteStorageRequest();
    if (!isGranted) return done(AR::PERMISSION_REJECT);
    askSystem(permissions, whenGranted, done);
  });
  attempt(done, [&] { phone::current()->requestPermission(next, answered); });
}

/// Each permission can be asked for once; a later change is made in the settings.
void requestOnIos(int32_t camera, int32_t cameraRoll, const Done& done) {
  std::vector<Permission> open;
  if (camera == AR::AuthorizationStatusNotDetermined) open.push_back(Permission::CAMERA);
  if (cameraRoll == AR::AuthorizationStatusNotDetermined) open.push_back(Permission::CAMERA_ROLL);
  // An undecided permission counts as settled because it is about to be asked for, and a refusal
  // ends in a rejection anyway.
  const auto isSettled = [](int32_t status) {
    return status == AR::AuthorizationStatusAuthorized ||
           status == AR::AuthorizationStatusNotDetermined;
  };
  // With the camera denied and the library undecided, only the library is asked for. Even if that
  // is granted, the result sends the user to the settings, since the camera is still closed.
  const int32_t whenGranted = isSettled(camera) && isSettled(cameraRoll)
                                  ? AR::PERMISSION_ACCEPT
                                  : AR::PERMISSION_INDUCTION_APP_CONFIG;
  // Nothing left to ask: either both are authorized, or only the settings can help.
  if (open.empty()) return done(whenGranted);
  const std::string key = open.size() == 2                     ? "%ar.permissionRequest"
                          : open.front() == Permission::CAMERA ? "%ar.permissionRequest.camera"
                                                               : "%ar.permissionRequest.cameraRoll";
  explain(textFor(key), done, [=] { askSystem(open, whenGranted, done); });
}

void noteARRequest() {
  // An AR request counts as a storage request as well, so a later requestStorageOnAndroid() no
  // longer takes itself for the first.
  noteStorageRequest();
  const auto& settings = DataStorage::getLocalData();
  if (settings->isRequestedFirstARPermissions()) return;
  settings->setRequestedARPermissions(true);
  DataStorage::saveLocalData();
}

void requestAROnAndroid(AR& ar, int32_t camera, int32_t cameraRoll, const Done& done) {
  const bool isRepeated = DataStorage::getLocalData()->isRequestedFirstARPermissions();
  const bool hasAll = camera == AR::AuthorizationStatusAuthorized &&
                      cameraRoll == AR::AuthorizationStatusAuthorized &&
                      ar.getRecordAudioPermissionStatus() == AR::AuthorizationStatusAuthorized;
  // Having all three permissions is enough only when an AR request was made before; the first one
  // goes through the dialog and the extension regardless.
  if (isRepeated && hasAll) return done(AR::PERMISSION_ACCEPT);
  const Later<void(int32_t)> answered = always([done](int32_t result) {
    // Saved before the caller hears the result, so a new request made from the callback already
    // counts as repeated.
    noteARRequest();
    done(result);
  });
  // The extension is captured by reference and used once the user agrees, so it must outlive the
  // dialog.
  explain(GameSetting::getUIText("%ar.permissionRequest.android"), done,
          [&ar, isRepeated, done, answered] {
            attempt(done, [&] { ar.requestPermissionForAR(isRepeated, answered); });
          });
}

void requestStorageOnAndroid(int32_t status, bool forShare, const Done& done) {
  if (status == AR::AuthorizationStatusAuthorized) return done(AR::PERMISSION_ACCEPT);
  // An unchecked status is ambiguous, and the saved flag decides: with no request so far the user
  // is asked, after one the result points to the settings. A denied status may be asked for again
  // either way.
  const bool isFirst = status == AR::AuthorizationStatusNotCheck &&
                       !DataStorage::getLocalData()->isRequestedFirstStoragePermission();
  if (!isFirst && status != AR::AuthorizationStatusDenied)
    return done(AR::PERMISSION_INDUCTION_APP_CONFIG);
  explain(textFor(forShare ? "%ar.permissionRequest.share" : "%ar.permissionRequest.cameraRoll"),
          done, [done] { askSystem({Permission::CAMERA_ROLL}, AR::PERMISSION_ACCEPT, done); });
}

}  // namespace

void PermissionRequestWrapper::requestAR(Later<void(int32_t)> callback) {
  AR* ar = NativeExtensions::AR();
  // AR can't work without the extension or a camera, so this ends before any status is read.
  if (!ar || !phone::current()->hasCamera()) return callback(AR::PERMISSION_NOT_SUPPORT);
  const int32_t camera = ar->getCameraPermissionStatus();
  const int32_t cameraRoll = ar->getCameraRollPermissionStatus();
  if (Engine::isAndroidPlatform()) {
    requestAROnAndroid(*ar, camera, cameraRoll, callback);
  } else {
    requestOnIos(camera, cameraRoll, callback);
  }
}

void PermissionRequestWrapper::requestStorage(Later<void(int32_t)> callback, bool forShare) {
  AR* ar = NativeExtensions::AR();
  // Unlike requestAR(), a missing extension counts as permission granted here.
  if (!ar) return callback(AR::PERMISSION_ACCEPT);
  const int32_t cameraRoll = ar->getCameraRollPermissionStatus();
  if (Engine::isAndroidPlatform()) {
    requestStorageOnAndroid(cameraRoll, forShare, callback);
  } else {
    // The camera is passed as authorized so that only the photo library decides the question and
    // the result.
    requestOnIos(AR::AuthorizationStatusAuthorized, cameraRoll, callback);
  }
}

void PermissionRequestWrapper::showInductionAppConfigDialog(const std::string& message,
                                                            Later<void()> closed) {
  // `closed` runs whichever button was chosen and doesn't tell whether a permission changed, so
  // the caller has to request or check again.
  const auto chosen = always([closed](int32_t button) {
    AR* ar = NativeExtensions::AR();
    if (ar && button == LocalMessageDialog::RESULT_POSITIVE) ar->openPermission();
    closed();
  });
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_PERMISSION_CONFIG, message, chosen,
                           GameSetting::getUIText("%ar.permissionRequest.title"));
}

}  // namespace yolkmote
