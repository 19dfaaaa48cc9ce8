// 10,000 sound effects through Android's sound pool: the heap after all of them should be that
// after the first 1,000.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "journeys/harness/Playthrough.h"

using namespace yolkmote;

namespace {

void effects(benchmark::State& state) {
  Playthrough game("effects");
  game.startAtTitle();
  int32_t asked = 0, heard = 0;
  for (auto _ : state) {
    SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL, 0, 0,
                             runtime::always([&] { ++heard; }));
    game.frame();
    if (++asked != 1'000 && asked != 10'000) continue;
    const struct mallinfo2 heap = mallinfo2();
    state.counters["heap" + std::to_string(asked)] =
        static_cast<double>(heap.uordblks + heap.hblkhd);
  }
  state.counters["heard"] = heard;
}
BENCHMARK(effects)->Iterations(10'000)->Unit(benchmark::kMicrosecond);

}  // namespace
