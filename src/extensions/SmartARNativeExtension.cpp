/*
 * Speaks to the native camera: sends it commands and decodes the binary blocks that it answers
 * with. readCreated() takes the sizes and makes the frame buffer, and readUpdated() takes the pose
 * and the targets of each frame, both into param_. Status codes pass through onStatus(), which
 * handles some itself and hands the others to onEvent().
 */
#include "extensions/SmartARNativeExtension.h"

#include "platform/runtime/Device.h"

namespace yolkmote {

using runtime::Bytes;
using runtime::Value;

namespace {

constexpr double FIXED_ONE = 10000;
constexpr size_t CREATED_WORDS = 5, HEADER_WORDS = 8, TARGET_WORDS = 6;

/// A block as little-endian words of 32 bits.
class Block {
 public:
  // Anything but bytes leaves this null, so words() is 0 and the readers below give up at once.
  explicit Block(const Value& block) : bytes_(block.isBytes() ? block.asSharedBytes() : nullptr) {}

  size_t words() const { return bytes_ ? bytes_->size() / 4 : 0; }
  int32_t whole(size_t word) const {
    // There is no range check here; the readers compare words() first. The bytes 10 27 00 00
    // (hexadecimal) give 10000, which fixed() turns into 1.0. The top byte is shifted unsigned, as
    // it may reach the sign bit.
    const uint8_t* at = bytes_->data() + word * 4;
    return static_cast<int32_t>(at[0] | at[1] << 8 | at[2] << 16 | uint32_t{at[3]} << 24);
  }
  double fixed(size_t word) const { return whole(word) / FIXED_ONE; }

 private:
  Ptr<const Bytes> bytes_;
};

}  // namespace

void ARParam::readCreated(const Value& value) {
  const Block block(value);
  // A block that is too short changes nothing, so the former sizes and buffer stay.
  if (block.words() < CREATED_WORDS) return;
  width = block.whole(0);
  height = block.whole(1);
  cameraDeviceRot = block.whole(2);
  stillWidth = block.whole(3);
  stillHeight = block.whole(4);
  rgbBuffer = std::make_shared<runtime::Bitmap>(width, height, false);
}

void ARParam::readUpdated(const Value& value) {
  const Block block(value);
  if (block.words() < HEADER_WORDS) return;
  // As unsigned, a negative count becomes huge and is refused below. Dividing avoids an overflow:
  // 20 words leave 12 after the header, room for 2 targets.
  const auto count = static_cast<uint32_t>(block.whole(7));
  if (count > (block.words() - HEADER_WORDS) / TARGET_WORDS) return;
  originScreenPosX = block.fixed(0);
  originScreenPosY = block.fixed(1);
  cameraRot = {block.fixed(2), block.fixed(3), block.fixed(4)};
  sceneMappingState = block.whole(5);
  recognized = block.whole(6) > 0;
  for (size_t index = 0; index < count; ++index) {
    const size_t at = HEADER_WORDS + index * TARGET_WORDS;
    const int32_t flags = block.whole(at + 5);
    // Targets that the block doesn't name keep their last entry; nothing is removed here. Flags of
    // 3 set both marks.
    targetMap[block.whole(at)] = {block.whole(at),     block.fixed(at + 1), block.fixed(at + 2),
                                  block.fixed(at + 3), block.fixed(at + 4), (flags & 1) != 0,
                                  (flags & 2) != 0};
  }
}

SmartARNativeExtension::SmartARNativeExtension()
    : context_(phone::openExtension("com.tallowfin.SmartARNativeExtension")) {
  // Listens before createAR, so that no status from it is missed.
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
  call("createAR");
  // An answer that isn't plainly true counts as no.
  canRecord_ = call("isSupportedScreenRecord") == Value(true);
}

void SmartARNativeExtension::onStatus(const std::string& code, const std::string& level) {
  if (isDebugMode_) runtime::device::debugPrint("AR " + code + " " + level);
  if (code == "log_event") return;
  if (code == "get_push_notificate_event") return std::exchange(pushCallback_, {})(level == "true");
  if (code == "finished_ar_event" || code == "finished_complete_ar_event") {
    // Dropped before onEvent() hears of the end; without the buffer ARExtension::update() fetches
    // no more frames.
    param_.rgbBuffer = nullptr;
    param_.targetMap.clear();
  }
  onEvent(code, level);
}

// ---- targets -------------------------------------------------------------------------------

void SmartARNativeExtension::resetRecognizer() {
  call("resetRecognizerAR");
  // Cleared by hand, because readUpdated() only adds and overwrites.
  param_.targetMap.clear();
}

void SmartARNativeExtension::toggleRecognizer(bool enabled) {
  call("toggleRecognizerAR", {enabled});
}

void SmartARNativeExtension::addTarget(int32_t id) {
  call("addTargetAR", {id});
}

void SmartARNativeExtension::removeTarget(int32_t id) {
  call("removeTargetAR", {id});
  param_.targetMap.erase(id);
}

void SmartARNativeExtension::unproject(int32_t id, double x, double y) {
  call("unprojectAR",
       {id, static_cast<int32_t>(x * FIXED_ONE), static_cast<int32_t>(y * FIXED_ONE)});
}

void SmartARNativeExtension::startAppearance(int32_t id) {
  call("startAppearanceAR", {id});
}

// ---- pictures and films --------------------------------------------------------------------

void SmartARNativeExtension::saveCapturedStillImage(const Ptr<runtime::Bitmap>& picture) {
  if (!phone::current()->isAndroid()) {
    call("saveAR", {picture});
    return;
  }
  // Alpha goes from the end of each pixel to its front.
  Bytes words(picture->size(), 0xFF);
  // The bytes move back by one: R G B A R G B A becomes FF R G B A R G B. Each alpha thus lands
  // before the next pixel and the last is dropped, which changes nothing in an opaque picture.
  std::copy_n(picture->data(), words.size() - 1, words.data() + 1);
  call("saveAR", {std::move(words), picture->width(), picture->height()});
}

void SmartARNativeExtension::stopScreenRecording() {
  if (canRecord_) call("stopScreenRecord");
}

void SmartARNativeExtension::shareScreenRecording(const std::string& moviePath,
                                                  const std::string& message) {
  if (canRecord_) call("shareScreenRecord", {moviePath, message});
}

// ---- permissions ---------------------------------------------------------------------------

int32_t SmartARNativeExtension::getCameraPermissionStatus() {
  return call("getCameraPermissionStatusAR").toInt();
}

int32_t SmartARNativeExtension::getCameraRollPermissionStatus() {
  return call("getCameraRollPermissionStatusAR").toInt();
}

int32_t SmartARNativeExtension::getRecordAudioPermissionStatus() {
  return call("getRecordAudioPermissionStatusAR").toInt();
}

void SmartARNativeExtension::getPushNotificatePermissionStatus(Later<void(bool)> callback) {
  // A second question before the answer replaces the first callback, which is then never called.
  pushCallback_ = std::move(callback);
  call("getPushNotificatePermissionStatus");
}

void SmartARNativeExtension::openPermission() {
  call("openPermissionAR");
}

}  // namespace yolkmote
