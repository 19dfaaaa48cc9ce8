/*
 * Tests how numbers, pictures and events from the phone's camera reach the game. ARParam is filled
 * straight from blocks of integers, while ARExtension talks to a ScriptedPhone, which returns
 * prepared answers, raises events on demand and records the calls made to it. An answer must be
 * set before the call or event that makes the extension ask for it.
 */
#include "extensions/ARExtension.h"

#include <gmock/gmock.h>

#include "platform/phone/camera/Recognizer.h"
#include "scene/ar/Photo.h"
#include "support/EngineTest.h"
#include "support/ScriptedPhone.h"

using namespace yolkmote;
using phone::blockOf;
using runtime::always;
using testing::ElementsAre;

namespace {

TEST(ARParam, KeepsWhatABlockDoesNotTellAndIgnoresAShortOne) {
  ARParam param;
  // Eight values come first, the last being the number of targets, and then six for each target.
  // Fractions arrive multiplied by 10'000: -300 becomes -0.03 and 2500 becomes 0.25. A target's
  // last value holds flags: 3 sets both that are checked, 4 neither.
  param.readUpdated(blockOf({0, 0,    0,     0,   -300,  2, 1, 2,  //
                             7, 2500, -5000, 500, 15708, 3,        //
                             8, 0,    0,     0,   0,     4}));
  EXPECT_TRUE(param.isTracking() && param.recognized);
  EXPECT_DOUBLE_EQ(param.cameraRot.z, -0.03);
  const TargetData &falling = param.targetMap.at(7), &resting = param.targetMap.at(8);
  EXPECT_EQ(std::pair(falling.screenPosX, falling.screenPosY), std::pair(0.25, -0.5));
  EXPECT_TRUE(falling.appearance && falling.landingSound);
  EXPECT_FALSE(resting.appearance || resting.landingSound);

  for (const int32_t count : {2, -1}) {
    // Two targets would need 8 + 2 * 6 = 20 values, but 14 are there, and a count of -1 makes no
    // sense. Both blocks are ignored whole, so the tracking state stays.
    param.readUpdated(blockOf({0, 0, 0, 0, 0, 3, 0, count, 7, 0, 0, 0, 0, 0}));
    EXPECT_TRUE(param.isTracking()) << count;
  }
  param.readUpdated(blockOf({0, 0, 0, 0, 0, 3, -1, 0}));
  EXPECT_FALSE(param.isTracking() || param.recognized);
  // The reference still points into targetMap: a block without targets ends the tracking but
  // leaves known targets as they were.
  EXPECT_EQ(falling.screenPosX, 0.25);
}

class ARExtensionTest : public EngineTest {
 protected:
  ARExtensionTest() {
    phone.answers["isSupportedScreenRecord"] = true;
    // The extension is held in an optional so that it can be made here, after the phone has its
    // answer ready.
    ar.emplace();
  }
  void start(int32_t rotation) {
    // The live picture has 1280 by 720 pixels and the still 4 by 2.
    phone.answers["initAR"] = blockOf({1280, 720, rotation, 4, 2});
    ar->initAR(always([] {}));
    phone.report("ready_ar_event");
    ar->start(image);
    // Drops the calls made so far, so that a test sees only its own.
    phone.takeCalls();
  }

  ScriptedPhone phone{phone::Platform::ANDROID, {"com.tallowfin.SmartARNativeExtension"}};
  std::optional<ARExtension> ar;
  const Ptr<quorral::Image> image = std::make_shared<quorral::Image>(nullptr);
};

TEST_F(ARExtensionTest, PictureAndStillStandAsTheirRotationSays) {
  // Upright, the picture is scaled by 1136 / 1280 = 0.8875 to fill the height, so its 720 pixels
  // become 639 wide and span 30.5 to 669.5. At 180 it lies across and is 1136 wide: 421 - 1136 =
  // -715.
  const struct {
    int32_t rotation;
    bool facing;
    quorral::Point live, still;  ///< where the sensor's first pixel lands
    double left;                 ///< of the live picture
  } cases[] = {{90, false, {669.5, 0}, {2, 0}, 30.5},    {90, true, {30.5, 0}, {2, 0}, 30.5},
               {270, false, {30.5, 1136}, {0, 4}, 30.5}, {270, true, {669.5, 1136}, {2, 4}, 30.5},
               {0, false, {669.5, 0}, {2, 0}, 30.5},     {0, true, {669.5, 1136}, {2, 4}, 30.5},
               {180, false, {421, 1136}, {0, 4}, -715},  {180, true, {639, 1136}, {0, 0}, -497}};
  for (const auto& [rotation, facing, live, still, left] : cases) {
    SCOPED_TRACE(testing::Message() << rotation << (facing ? " front" : " back"));
    start(rotation);
    ar->adjustCameraImage(facing);
    EXPECT_NEAR(image->x(), live.x, 1e-6);
    EXPECT_NEAR(image->y(), live.y, 1e-6);
    EXPECT_NEAR(image->bounds().x, left, 1e-6);

    const auto upright = uprightImage(std::make_shared<runtime::Bitmap>(4, 2), rotation, facing);
    const quorral::Rectangle box = upright->bounds();
    EXPECT_EQ(std::pair(upright->x(), upright->y()), std::pair(still.x, still.y));
    // Each distance is zero or more, so the sum is 0 only if the still begins at the origin and is
    // 2 wide and 4 high, whatever its rotation.
    EXPECT_NEAR(std::hypot(box.x, box.y) + std::hypot(box.width - 2, box.height - 4), 0, 1e-6);
  }
}

TEST_F(ARExtensionTest, AShortStillNeverCame) {
  start(90);
  int32_t width = 0;
  ar->captureRequest(
      always([&](const Ptr<runtime::Bitmap>& still, int32_t, bool) { width = still->width(); }));
  // A still of 4 by 2 pixels at four bytes each needs 32 bytes. With 31 the width stays 0; with 32
  // it is 2, since the event says that the sides are swapped.
  for (const auto& [bytes, expected] : {std::pair{31, 0}, {32, 2}}) {
    phone.answers["getCaptureAR"] = runtime::Bytes(bytes);
    phone.report("capture_complete_ar_event", "stillChangeWidthHeight");
    EXPECT_EQ(width, expected);
  }
}

TEST_F(ARExtensionTest, PausesAreIgnoredOnlyWhileARecordingIsSetUp) {
  start(90);
  // Either end of the setup, done or canceled, must lift the block; otherwise later pauses would
  // never reach the phone.
  for (const char* end : {"setuped_screen_recording_event", "canceled_screen_recording_event"}) {
    ar->startScreenRecording({});
    ar->pause();
    EXPECT_THAT(phone.takeCalls(), ElementsAre("setupScreenRecord"));
    phone.report(end);
    ar->pause();
    EXPECT_EQ(phone.takeCalls().back(), "pauseAR") << end;
  }
}

}  // namespace
