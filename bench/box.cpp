// A box of 500 mails: from the server's answer to the drawn list, and a change of tab.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "journeys/harness/Playthrough.h"
#include "platform/quorral/display/DisplayObject.h"

namespace {

void openFullBox(Playthrough& game) {
  game.startAtHome({{"quietMissions"}});
  // Each welcome is four pieces of news and eight presents.
  for (int32_t mails = 0; mails < 500; mails += 12) game.order({{"welcome"}});
  game.tap("infoButton");
}

void pressAndDraw(Playthrough& game, const Playthrough::Object& button) {
  button->dispatchEventWith(quorral::Event::TRIGGERED);
  do {
    game.frame();
  } while (!game.canTouch());
  glFinish();
}

/// The request's way out and the deciphering of its answer count too; the server's work doesn't.
void answer(benchmark::State& state) {
  Playthrough game("box", {.drawsEveryFrame = true});
  openFullBox(game);
  const auto update = game.reach("updateButton");
  for (auto _ : state) pressAndDraw(game, update);
}
BENCHMARK(answer)->Iterations(50)->Unit(benchmark::kMillisecond);

void changeTab(benchmark::State& state) {
  Playthrough game("box", {.drawsEveryFrame = true});
  openFullBox(game);
  const Playthrough::Object tabs[] = {game.reach("btn_tab0"), game.reach("btn_tab1")};
  size_t presses = 0;
  for (auto _ : state) pressAndDraw(game, tabs[++presses % 2]);
}
BENCHMARK(changeTab)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
