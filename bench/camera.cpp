// One drawn frame of the camera with ten creatures, live and while it records. A frame has 33 ms,
// and none may ask for memory of a picture's size.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <atomic>

#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/runtime/Window.h"

using namespace yolkmote;

namespace {

constexpr int32_t CREATURES = 10;
// Four bytes for each pixel, 1,800,000 in all. Staying below the window's size lets a buffer for
// the whole window count as a picture.
constexpr size_t A_PICTURE = 500 * 900 * 4;  ///< a little less than the window
// Atomic because operator new below raises it from whichever thread allocates.
std::atomic<int32_t> picturesAllocated = 0;

void placeCreatures(Playthrough& game) {
  game.startAtHome({{"hold", {7, 1, CREATURES}}, {"quietMissions"}});
  UserDataWrapper::data()->placeYolkmoteExpansionCount = 3;
  game.tap("cameraButton");
  game.tap("btn0");
  game.tap("closeBtn");
  // Starts at 1 because one creature already stands there; the loop adds the other nine.
  for (int32_t placed = 1; placed < CREATURES; ++placed) {
    game.see("removeBtn");
    game.pressAt(320, 568);
    // Drags the creature from the middle to a place of its own in a grid of three columns. For
    // placed = 5 the shift is 2 * 180 - 180 = 180 across and 1 * 130 - 190 = -60 down; for 9 it is
    // -180 and 200.
    game.move(placed % 3 * 180 - 180, placed / 3 * 130 - 190);
    game.release();
    game.tap("yolkmoteListBtn");
    game.tap(game.row("list", placed % 6), "iconBtn");
    game.waitUntilGone("plusBtn");
  }
  game.see("removeBtn");
}

void frame(benchmark::State& state, bool records) {
  const runtime::Window::Settings usual;
  Playthrough game("camera",
                   {.width = usual.width, .height = usual.height, .drawsEveryFrame = true});
  placeCreatures(game);
  state.counters["creatures"] = game.see<quorral::Sprite>("yolkmoteContainer")->numChildren();
  if (records) {
    game.tap("startRecordBtn");
    game.tap("btn0");
    game.run(2);
  }
  // Set back only now, so that neither the placing nor the start of the recording counts, just the
  // frames of the loop.
  picturesAllocated = 0;
  for (auto _ : state) {
    game.frame();
    glFinish();
  }
  state.counters["pictures"] = picturesAllocated.load();
}
BENCHMARK_CAPTURE(frame, live, false)->Iterations(150)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frame, recording, true)->Iterations(150)->Unit(benchmark::kMillisecond);

}  // namespace

// Replaces the allocator of the whole program, which is why it stands outside the namespace. The
// standard new[] ends here too, but direct calls of malloc are not counted. As the memory comes
// from malloc, both forms of delete below have to use free.
void* operator new(size_t size) {
  if (size >= A_PICTURE) ++picturesAllocated;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}
