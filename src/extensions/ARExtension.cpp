/*
 * Turns the native camera's status codes into callbacks and lays its picture on a canvas image.
 * initAR() makes the frame buffer, the ready event makes a texture of it, start() takes the image,
 * and each update() has a frame rendered into the buffer and refreshes the texture. Stills,
 * saving, films and permissions store a callback, make a native call and wait until onEvent()
 * takes the callback out again.
 */
#include "extensions/ARExtension.h"

#include <numbers>

#include "platform/quorral/display/Image.h"
#include "platform/quorral/textures/Texture.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

constexpr double AREA_WIDTH = 700, AREA_HEIGHT = 1001, SIZE_HEIGHT = 1136;
constexpr double DEGREE = std::numbers::pi / 180;

}  // namespace

void ARExtension::onEvent(const std::string& code, const std::string& level) {
  if (code == "ready_ar_event") {
    if (!readyCallback_ || !param_.rgbBuffer) return;
    // The texture comes first, since the callback may go straight on to start(), which shows it.
    // std::exchange empties the member before the call, so a new callback set from inside isn't
    // lost.
    cameraTexture_ = getRectangleTextureFromByteArray(param_.rgbBuffer);
    std::exchange(readyCallback_, {})();
  } else if (code == "capture_complete_ar_event") {
    deliverStill(level == "stillChangeWidthHeight");
  } else if (code == "save_complete_ar_event") {
    std::exchange(saveCallback_, {})();
  } else if (code == "setuped_screen_recording_event") {
    // The flag is cleared on every system, but only Android has its recording started here, and
    // not if finish() has cleared the flag meanwhile.
    if (std::exchange(ignorePause_, false) && phone::current()->isAndroid())
      call("startScreenRecord");
  } else if (code == "stoped_screen_recording_event") {
    endRecording(level, false);
  } else if (code == "canceled_screen_recording_event") {
    endRecording("", true);
  } else if (code == "result_requested_permissions_event") {
    std::exchange(permissionCallback_, {})(level == "true" ? PERMISSION_ACCEPT : PERMISSION_REJECT);
  } else if (code == "result_requested_permissions_induction_permission_event") {
    std::exchange(permissionCallback_, {})(PERMISSION_INDUCTION_APP_CONFIG);
  }
}

void ARExtension::requestPermissionForAR(bool firstRequest, Later<void(int32_t)> callback) {
  permissionCallback_ = std::move(callback);
  call("requestPermissionAR", {firstRequest});
}

// ---- the live picture ----------------------------------------------------------------------

void ARExtension::initAR(Later<void()> ready) {
  readyCallback_ = std::move(ready);
  param_.readCreated(call("initAR"));
  logSizes("initAR");
  // The sensor's picture lies on its side, so its width becomes the canvas height: 640 by 480
  // gives 1136 * 480 / 640 = 852. Without a width the old value stays.
  if (param_.width > 0) sizeWidth_ = SIZE_HEIGHT * param_.height / param_.width;
}

void ARExtension::changeCamera(bool facing) {
  param_.readCreated(call("changeCameraAR"));
  logSizes("changeCamera");
  // A new buffer needs a new texture, as one made of the old buffer wouldn't show what update()
  // fetches. start() must have set the image before.
  cameraTexture_ = getRectangleTextureFromByteArray(param_.rgbBuffer);
  showCamera(facing);
}

void ARExtension::logSizes(const std::string& operation) const {
  Logger::info(
      "ARExtension {}[cameraWidth:{}, cameraHeight:{}, stillWidth:{}, stillHeight:{}, "
      "cameraImageRot:{}]",
      operation, param_.width, param_.height, param_.stillWidth, param_.stillHeight,
      param_.cameraDeviceRot);
}

void ARExtension::start(const Ptr<quorral::Image>& cameraImage) {
  cameraImage_ = cameraImage;
  cameraImage_->setBlendMode("none");
  showCamera(false);
  started_ = true;
}

void ARExtension::showCamera(bool facing) {
  cameraImage_->setTexture(cameraTexture_);
  cameraImage_->readjustSize();
  adjustCameraImage(facing);
}

Ptr<quorral::Texture> ARExtension::getRectangleTextureFromByteArray(
    const Ptr<runtime::Bitmap>& frame) {
  return quorral::Texture::fromBitmap(frame);
}
void ARExtension::uploadFromByteArrayForRectangleTexture(quorral::Texture& texture) {
  texture.refresh();
}

const ARParam* ARExtension::update() {
  if (!cameraTexture_ || !param_.rgbBuffer) return nullptr;
  param_.readUpdated(call("renderAR", {param_.rgbBuffer}));
  uploadFromByteArrayForRectangleTexture(*cameraTexture_);
  // Points at the member, so the next update() changes what the caller holds.
  return &param_;
}

void ARExtension::adjustCameraImage(bool facing) {
  if (!cameraImage_) return;
  quorral::Image& image = *cameraImage_;
  const int32_t rotation = param_.cameraDeviceRot;
  const double width = sizeWidth_, height = SIZE_HEIGHT;
  image.setRotation(rotation * DEGREE);
  image.setScaleX(height / param_.width);
  image.setScaleY(width / param_.height);
  // Read after turning and scaling: a turned box of 852 by 1136 gives the offsets (852 - 700) / 2
  // = 76 and 1136 - 1001 = 135.
  const quorral::Rectangle box = image.bounds();
  offsetXY_ = {(box.width - AREA_WIDTH) / 2, box.height - AREA_HEIGHT};

  if (rotation != 90 && rotation != 180 && rotation != 270) {
    // The box was measured before the turn to 90 degrees below, so this offset comes from the
    // upright width instead.
    offsetXY_.x = (width - AREA_WIDTH) / 2;
    image.setRotation(90 * DEGREE);
    image.setX(width - offsetXY_.x);
    image.setY(facing ? height : 0);
    if (facing) image.setScaleX(-image.scaleX());
    return;
  }
  // Mirroring swaps the side on which the picture begins. At 90 degrees the back camera's x is 852
  // - 76 = 776, the front one's 0 - 76 = -76.
  const bool beginsLeft = rotation == (facing ? 90 : 270);
  image.setX(rotation == 180 && facing ? width : (beginsLeft ? 0 : width) - offsetXY_.x);
  image.setY(rotation == 90 ? 0 : height);
  if (facing) image.setScaleY(-image.scaleY());
}

void ARExtension::pause() {
  if (started_ && !ignorePause_) call("pauseAR");
}

void ARExtension::resume() {
  if (started_ && !ignorePause_) call("resumeAR");
}

void ARExtension::finish() {
  call("finishAR");
  // The callbacks for saving and permissions stay, so their answers still arrive; the others are
  // dropped uncalled. Without a texture update() returns null.
  cameraImage_ = nullptr;
  cameraTexture_ = nullptr;
  readyCallback_ = {};
  captureCallback_ = {};
  recordingCallback_ = {};
  ignorePause_ = false;
}

// ---- stills and films ----------------------------------------------------------------------

void ARExtension::captureRequest(Captured callback) {
  captureCallback_ = std::move(callback);
  call("captureRequestAR");
}

/// One that is shorter than the camera has promised never came.
void ARExtension::deliverStill(bool isUpright) {
  if (!captureCallback_) return;
  const runtime::Value pixels = getCaptureData();
  int32_t width = param_.stillWidth, height = param_.stillHeight;
  // A still of 640 by 480 needs 1228800 bytes; 64 bits keep the product from overflowing. A
  // refused still leaves the callback waiting for the next one.
  if (!pixels.isBytes() || width < 1 || height < 1 ||
      std::ssize(pixels.asBytes()) / 4 < int64_t{width} * height)
    return;
  if (isUpright) std::swap(width, height);
  const auto still = std::make_shared<runtime::Bitmap>(width, height, false);
  std::copy_n(pixels.asBytes().data(), still->size(), still->data());
  std::exchange(captureCallback_, {})(still, param_.cameraDeviceRot, isUpright);
}

void ARExtension::save(const Ptr<runtime::Bitmap>& picture, Later<void()> callback) {
  saveCallback_ = std::move(callback);
  saveCapturedStillImage(picture);
}

void ARExtension::startScreenRecording(Recorded finished) {
  if (!isSupportedScreenRecording()) return;
  recordingCallback_ = std::move(finished);
  // Set before the call, because the setup may take the focus and so bring on pause().
  ignorePause_ = true;
  call(phone::current()->isAndroid() ? "setupScreenRecord" : "startScreenRecord");
}

void ARExtension::endRecording(const std::string& fileName, bool canceled) {
  ignorePause_ = false;
  std::exchange(recordingCallback_, {})(fileName, canceled);
}

}  // namespace yolkmote
