// Fifty visits of the kitchen, each with a page change and a roulette, and the needle's frame.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "platform/quorral/textures/Texture.h"
#include "scene/kitchen/CookingScene.h"
#include "scene/kitchen/roulette/RouletteDialog.h"

using namespace yolkmote;

namespace {

/// From home over the board to the pan, whose dish is done.
void openRoulette(Playthrough& game) {
  game.settle();
  // Home can be scrolled to either side when a visit begins, and the way to the pan starts on the
  // left, so the arrow is tapped only when the player's data says right.
  if (player().lastHomeScrollPositionIsRight()) game.tap("leftButton.ArrowButton");
  for (const char* button : {"kitchenware0.button", "btnR.ArrowButton", "kitchenwareButton"})
    game.tap(button);
  game.see("tapStart");
}

void start(Playthrough& game) {
  game.startAtHome({{"cooking", {2, -1}}, {"quietMissions"}, {"hiding", 0}});
}

// One game serves all fifty visits, so textures that a visit fails to give back add up in the
// count.
void visit(benchmark::State& state) {
  Playthrough game("kitchen");
  start(game);
  for (auto _ : state) {
    openRoulette(game);
    game.goBack();
    game.leave<RouletteDialog>();
    game.goBack();
    game.leave<CookingScene>();
    game.run(1);
    const auto alive = static_cast<double>(quorral::Texture::liveCount());
    // emplace does nothing once the key exists, so this keeps the first visit's count, while the
    // assignment below is overwritten until the last.
    state.counters.emplace("texturesAfterFirst", alive);
    state.counters["texturesAfterLast"] = alive;
  }
}
BENCHMARK(visit)->Iterations(50)->Unit(benchmark::kMillisecond);

void needleFrame(benchmark::State& state) {
  Playthrough game("needle", {.drawsEveryFrame = true});
  start(game);
  openRoulette(game);
  game.tapAt(320, 610);
  game.see("tapStop");
  for (auto _ : state) {
    game.frame();
    // Waits until GL has carried out its commands; without it the loop would time little more than
    // handing them over.
    glFinish();
  }
}
BENCHMARK(needleFrame)->Iterations(300)->Unit(benchmark::kMillisecond);

}  // namespace
