// One drawn frame of the room at its fullest: a shower of 127 items, and over ten touch words.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "data/compati/YolkmoteDefs.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Sprite.h"

using namespace yolkmote;

namespace {

void frame(benchmark::State& state) {
  Playthrough game("room", {.drawsEveryFrame = true});
  game.startAtHome({{"touch", {TouchEventDef::EVENT_HEAVEN, 0, 127}}});
  const auto creature = game.see("yolkmoteButton");
  while (!player().existsHeavenEvent()) game.tap(creature);
  game.run(6);
  const auto items = game.see<quorral::Sprite>("frontHeavenGroup.itemGroup");
  for (auto _ : state) {
    // A word shows for eight frames.
    for (int32_t taps = 0; taps < 2; ++taps) creature->dispatchEventWith(quorral::Event::TRIGGERED);
    game.frame();
    glFinish();
  }
  state.counters["items"] = items->numChildren();
}
BENCHMARK(frame)->Iterations(150)->Unit(benchmark::kMillisecond);

}  // namespace
