#pragma once

#include "extensions/SmartARNativeExtension.h"
#include "platform/quorral/geom/Geometry.h"

namespace quorral {
class Image;
class Texture;
}  // namespace quorral

namespace yolkmote {

/// The game's camera: its live picture, stills and films, and the player's permissions, which it
/// also keeps for pictures and notices. Each callback is called once at most.
class ARExtension : public SmartARNativeExtension {
 public:
  /// What the player has decided about a permission.
  enum AuthorizationStatus {
    AuthorizationStatusAuthorized = 0,
    AuthorizationStatusRestricted = 1,  ///< not his to decide
    AuthorizationStatusNotDetermined = 2,
    AuthorizationStatusDenied = 3,
    AuthorizationStatusNotCheck = 4  ///< Android: never asked, or not to be asked again
  };
  /// How a request for permissions ended.
  static constexpr int32_t PERMISSION_INDUCTION_APP_CONFIG = -3,  ///< only the settings can do it
      PERMISSION_ERROR = -2, PERMISSION_NOT_SUPPORT = -1, PERMISSION_REJECT = 0,
                           PERMISSION_ACCEPT = 1;

  /// A still lies as the sensor does, unless it `isUpright`.
  using Captured = Later<void(const Ptr<runtime::Bitmap>& still, int32_t rotation, bool isUpright)>;
  using Recorded = Later<void(const std::string& fileName, bool canceled)>;

  /// Starts the back camera.
  void initAR(Later<void()> ready);
  /// The image shows the camera from now on.
  void start(const Ptr<quorral::Image>& cameraImage);
  /// Fetches a frame; null while the camera is off.
  const ARParam* update();
  static Ptr<quorral::Texture> getRectangleTextureFromByteArray(const Ptr<runtime::Bitmap>& frame);
  /// After the frame that it was made of has changed.
  static void uploadFromByteArrayForRectangleTexture(quorral::Texture& texture);
  void changeCamera(bool facing);
  /// Stands the picture upright in the middle of the canvas; the front camera's is mirrored.
  void adjustCameraImage(bool facing);
  int32_t getCameraImageRot() const { return param_.cameraDeviceRot; }
  /// How far the picture reaches past the camera's area.
  const quorral::Point& getCameraImageOffsetXY() const { return offsetXY_; }
  void pause();
  void resume();
  /// Ends the camera; a recording is dropped.
  void finish();

  void captureRequest(Captured callback);
  void save(const Ptr<runtime::Bitmap>& picture, Later<void()> callback);
  void startScreenRecording(Recorded finished);
  /// While a recording is being set up, which may take the focus.
  bool isIgnorePause() const { return ignorePause_; }

  /// Android asks for all that the camera needs; the callback gets ACCEPT, REJECT or
  /// INDUCTION_APP_CONFIG. `firstRequest` tells that the player was asked before.
  void requestPermissionForAR(bool firstRequest, Later<void(int32_t)> callback);

 private:
  void onEvent(const std::string& code, const std::string& level) override;
  void logSizes(const std::string& operation) const;
  void showCamera(bool facing);
  void deliverStill(bool isUpright);
  void endRecording(const std::string& fileName, bool canceled);

  Ptr<quorral::Image> cameraImage_;
  Ptr<quorral::Texture> cameraTexture_;
  quorral::Point offsetXY_;
  double sizeWidth_ = 700;  ///< of the upright picture
  bool started_ = false, ignorePause_ = false;
  Later<void()> readyCallback_, saveCallback_;
  Captured captureCallback_;
  Recorded recordingCallback_;
  Later<void(int32_t)> permissionCallback_;
};

}  // namespace yolkmote
