/*
 * Checks that at most ten touch effects are on the stage together and that they can be used again
 * after they end. The fixture writes a tiny skeleton, its atlas and its picture to the cache
 * folder before init() is called, so the loading queue finds them there.
 */
#include "engine/motion/TouchEffect.h"

#include "packer/SkeletonWriter.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Json.h"
#include "platform/skeleton/SkeletonAnimation.h"
#include "support/EngineTest.h"

using namespace yolkmote;

namespace {

class TouchEffectTest : public EngineTest {
 protected:
  TouchEffectTest() {
    const runtime::Folder cache = runtime::folders().cache.folder("rsrc/efx_spine");
    const std::string atlas =
        "efx_spine-tap_spine.png\nsize: 8,8\nring\n  xy: 0, 0\n  size: 8, 8\n";
    cache.write("efx_spine-tap_spine.atlas", runtime::Bytes(atlas.begin(), atlas.end()));
    cache.write("efx_spine-tap_spine.png", runtime::Bitmap(8, 8).encodePng());
    // The one key of "start" lies at 0.3 seconds, which is how long an effect plays.
    cache.write("efx_spine-tap_spine.skel",
                skeleton::writeSkeleton(runtime::parseJson(R"({"bones": [{"name": "root"}],
                      "slots": [{"name": "ring", "bone": "root"}],
                      "animations": {"start": {"bones": {"root": {"rotate": [[0.3, 90]]}}}}})"),
                                        [](const std::string&) {
                                          return skeleton::Size{8, 8};
                                        }));
  }

  static int32_t numShown() {
    int32_t shown = 0;
    for (const auto& child : quorral::Display::current().stage().children()) {
      shown += dynamic_cast<const skeleton::SkeletonAnimation*>(child.get()) != nullptr;
    }
    return shown;
  }
};

TEST_F(TouchEffectTest, TenAtATimeAndEachAgain) {
  const auto queue = std::make_shared<vorel::TaskQueue>();
  TouchEffect::init(queue);
  queue->startTask();
  run(0.5);
  ASSERT_TRUE(queue->isFinished());
  for (int round = 0; round < 2; ++round) {
    // Two more than the limit, so the surplus must not add to the stage.
    for (int i = 0; i < 12; ++i) TouchEffect::show(i * 20, 100);
    EXPECT_EQ(numShown(), 10);
    // At 0.2 seconds the animation of 0.3 is still going; one more second is ample for it to end.
    // The second round then needs the same ten again.
    run(0.2);
    EXPECT_EQ(numShown(), 10);
    run(1);
    EXPECT_EQ(numShown(), 0);
  }
}

}  // namespace
