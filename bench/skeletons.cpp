// What a frame with 30 skeletons costs the main thread: each has 40 bones, 60 attachments, a bent
// limb, and two animations that are fading into one another. At 60 frames a second a frame may take
// 4.2 ms, so that a core stays three quarters idle.

#include <benchmark/benchmark.h>

#include "platform/quorral/core/Display.h"
#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Window.h"
#include "platform/skeleton/SkeletonAnimation.h"
#include "platform/skeleton/SkeletonBinary.h"
#include "packer/SkeletonWriter.h"

namespace {

using namespace skeleton;
using runtime::Value;

// b0 is the root and gets no keys, so an animation moves the other 39 bones.
constexpr int32_t SKELETONS = 30, BONES = 40, ATTACHMENTS = 60;

// Each bone swings from -angle to angle and is back at -angle at 1.5, where the rotation loops
// without a jump. The scale runs beside it, so a bone has two timelines to work out in every
// frame.
Value animation(double angle) {
  Value::Map bones;
  for (int32_t i = 1; i < BONES; ++i) {
    const Value::List keys = {Value::List{0, -angle, "ease"}, Value::List{0.7, angle, "ease"},
                              Value::List{1.5, -angle}};
    const Value::List sizes = {Value::List{0, 1, 1, "ease"}, Value::List{1.5, 1.05, 0.95}};
    bones["b" + std::to_string(i)] = Value::Map{{"rotate", keys}, {"scale", sizes}};
  }
  return Value::Map{{"bones", bones}};
}

/// Five chains of eight bones; every third attachment is a grid that bends with two of them.
Value description() {
  Value::List bones = {Value::Map{{"name", "b0"}}}, slots;
  for (int32_t i = 1; i < BONES; ++i) {
    // A multiple of 8 starts a new chain at the root: b8 hangs from b0, since 8 % 8 is 0, and b9
    // from b8. A parent comes before its children in the list.
    bones.push_back(Value::Map{{"name", "b" + std::to_string(i)},
                               {"parent", "b" + std::to_string(i % 8 ? i - 1 : 0)},
                               {"x", 10},
                               {"length", 10}});
  }
  for (int32_t i = 0; i < ATTACHMENTS; ++i) {
    // The remainder is at most 38, so that bone + 1 still names a bone for the grids below. Slot
    // s38 sits on b38, and s39 starts again at b0.
    const int32_t bone = i % (BONES - 1);
    const std::string name = "s" + std::to_string(i);
    Value::Map attachment = {{"drawing", "drawing"}};
    if (i % 3 == 0) {
      attachment["type"] = "mesh";
      attachment["bones"] = Value::List{"b" + std::to_string(bone), "b" + std::to_string(bone + 1)};
    }
    slots.push_back(Value::Map{{"name", name},
                               {"bone", "b" + std::to_string(bone)},
                               {"attachments", Value::Map{{name, attachment}}}});
  }
  // The target hangs from b0 in another chain than b9 and b10, so bending the limb doesn't move
  // what it reaches for.
  const Value reach =
      Value::Map{{"name", "reach"}, {"bones", Value::List{"b9", "b10"}}, {"target", "b1"}};
  return Value::Map{{"bones", bones},
                    {"slots", slots},
                    {"ik", Value::List{reach}},
                    {"animations", Value::Map{{"a", animation(5)}, {"b", animation(9)}}}};
}

struct Scene {
  explicit Scene(bool mixing) : window({.title = "bench", .width = 64, .height = 64}) {
    auto bitmap = std::make_shared<runtime::Bitmap>(32, 32);
    bitmap->fill({0, 0, 32, 32}, 0xFFFFFFFF);
    const auto loader = std::make_shared<TextureAttachmentLoader>(
        quorral::Texture::fromBitmap(std::move(bitmap)), 32, 32);
    SkeletonBinary reader(loader);
    // The description goes through the writer and back through the reader. Each drawing it asks
    // about is said to be 32 by 32, like the bitmap above.
    reader.readSkeletonData(writeSkeleton(description(), [](const std::string&) {
      return Size{32, 32};
    }));
    for (int32_t i = 0; i < SKELETONS; ++i) {
      const Ptr<SkeletonData> data = reader.readSkinData();
      auto shown =
          std::make_shared<SkeletonAnimation>(data, std::make_shared<AnimationStateData>(data));
      // Small enough that filling pixels, which a phone leaves to its GPU, counts for nothing.
      shown->setScaleX(0.01);
      shown->setScaleY(0.01);
      // The fade must not end while the benchmark runs: at 1/60 a step, 1e9 takes 6e10 steps. It
      // is set before "b" is, so that it holds for that change.
      shown->state().data()->defaultMix = 1e9;
      shown->state().setAnimation(0, "a", true);
      // "a" is under way by the time "b" takes over from it.
      shown->advanceTime(0.1);
      if (mixing) shown->state().setAnimation(0, "b", true);
      // The stage takes its pointer first, because the next line moves `shown` away.
      display.stage().addChild(shown);
      skeletons.push_back(std::move(shown));
    }
  }
  // Runs before the members are destroyed, so the window and the display still exist while the
  // skeletons are disposed of.
  ~Scene() {
    for (const auto& shown : skeletons) shown->dispose();
  }

  void advance() {
    for (const auto& shown : skeletons) shown->advanceTime(1.0 / 60);
  }

  // Stays ahead of `display`, which is built from it: members are made in the order of their
  // declaration.
  runtime::Window window;
  quorral::Display display{window, 64, 64};
  std::vector<Ptr<SkeletonAnimation>> skeletons;
};

// The scene is made before the loop, so loading and setting up are not measured. One iteration
// moves all the skeletons by one frame.
void pose(benchmark::State& state, bool mixing) {
  Scene scene(mixing);
  for (auto _ : state) scene.advance();
}

// Does the work of `pose` and then draws; the difference between the two is the price of drawing.
void poseAndDraw(benchmark::State& state, bool mixing) {
  Scene scene(mixing);
  for (auto _ : state) {
    scene.advance();
    scene.display.nextFrame();
  }
  // Read once after the loop, outside the measured time.
  state.counters["drawCalls"] = scene.display.painter().drawCount();
}

BENCHMARK_CAPTURE(pose, playing, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pose, mixing, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(poseAndDraw, playing, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(poseAndDraw, mixing, true)->Unit(benchmark::kMillisecond);

}  // namespace
