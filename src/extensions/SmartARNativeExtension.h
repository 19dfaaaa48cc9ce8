#pragma once

#include <map>

#include "platform/phone/Phone.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// A point of the scene that the camera follows.
struct TargetData {
  int32_t id = 0;
  double screenPosX = 0, screenPosY = 0;  ///< rates of the displayed picture
  double cameraDistance = 0;
  double theta = 0;           ///< the angle from which it is seen, in radians
  bool appearance = false;    ///< it is falling into the scene
  bool landingSound = false;  ///< in the one update in which it lands
};

/// What the camera has told of itself and of the latest frame.
struct ARParam {
  enum SceneMappingState {
    SCENE_MAPPING_STATE_IDLE,
    SCENE_MAPPING_STATE_SEARCH,
    SCENE_MAPPING_STATE_TRACKING,
    SCENE_MAPPING_STATE_LOCALIZE,
    SCENE_MAPPING_STATE_LOCALIZE_IMPOSSIBLE
  };

  // Both ignore a block that is shorter than it says.
  void readCreated(const runtime::Value& block);
  void readUpdated(const runtime::Value& block);
  bool isTracking() const { return sceneMappingState == SCENE_MAPPING_STATE_TRACKING; }

  int32_t width = 0, height = 0, cameraDeviceRot = 0, stillWidth = 0, stillHeight = 0;
  Ptr<runtime::Bitmap> rgbBuffer;  ///< refilled in place; null while the camera is off
  double originScreenPosX = 0, originScreenPosY = 0;
  struct {
    double x = 0, y = 0, z = 0;
  } cameraRot;
  int32_t sceneMappingState = SCENE_MAPPING_STATE_IDLE;
  bool recognized = false;
  std::map<int32_t, TargetData> targetMap;
};

/// The native functions of the camera by name, and the blocks in which they answer.
class SmartARNativeExtension {
 public:
  SmartARNativeExtension();  ///< throws phone::MissingExtension
  virtual ~SmartARNativeExtension() = default;

  const ARParam& getARParam() const { return param_; }

  /// Asks for what "initAR" has already done: no screen needs to.
  void start() { call("startAR"); }
  /// Ends the whole program.
  void exitApp() { call("exit"); }

  void resetRecognizer();
  void toggleRecognizer(bool enabled);
  void addTarget(int32_t id);
  void removeTarget(int32_t id);
  /// Puts the target at the point of the scene that is seen at these rates of the picture.
  void unproject(int32_t id, double x, double y);
  void startAppearance(int32_t id);

  /// The latest still: red, green, blue and alpha of each pixel, row by row.
  runtime::Value getCaptureData() { return call("getCaptureAR"); }

  bool isSupportedScreenRecording() const { return canRecord_; }
  void stopScreenRecording();
  void shareScreenRecording(const std::string& moviePath, const std::string& message);

  int32_t getCameraPermissionStatus();
  int32_t getCameraRollPermissionStatus();
  int32_t getRecordAudioPermissionStatus();
  void getPushNotificatePermissionStatus(Later<void(bool)> callback);
  /// Opens the app's page in the system's settings.
  void openPermission();

  void setDebugMode(bool on) { isDebugMode_ = on; }

 protected:
  /// Every status that isn't dealt with here.
  virtual void onEvent(const std::string& code, const std::string& level) = 0;
  runtime::Value call(std::string_view function, const runtime::Value::List& arguments = {}) {
    return context_->call(function, arguments);
  }
  void saveCapturedStillImage(const Ptr<runtime::Bitmap>& picture);

  ARParam param_;

 private:
  void onStatus(const std::string& code, const std::string& level);

  const std::unique_ptr<phone::NativeContext> context_;
  bool canRecord_ = false, isDebugMode_ = false;
  Later<void(bool)> pushCallback_;
};

}  // namespace yolkmote
