// The board of missions with few and with very many: a tap, and a frame at rest.
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "data/GameSetting.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "scene/mission/MissionScene.h"

using namespace yolkmote;

namespace {

/// Opens the normal tab with that many missions, every other one achieved.
void openBoard(Playthrough& game, int32_t missions) {
  game.startAtHome();
  MissionPart& player = UserDataWrapper::missionPart();
  // The definitions are handed out as const, and the cast is what lets new missions be added to
  // the map that the game itself reads.
  auto& defs = const_cast<GameDef&>(GameSetting::def()).missionMap;
  const auto sample = player.getMissionDataById(1);
  // Counting starts at 10, so an argument of 10 adds a single mission and 1000 adds 991.
  for (int32_t number = 10; number <= missions; ++number) {
    const auto record = std::make_shared<MissionData>(*sample);
    // Ids run from 1010 to 2000 for the arguments in use; the cast to 16 bits holds up to number
    // 31,767.
    record->key = record->id = static_cast<int16_t>(1000 + number);
    // An even number leaves 0 and an odd one the full goal: mission 10 isn't begun, mission 11 is
    // achieved.
    record->currentValue = static_cast<int16_t>(number % 2 * record->goal());
    const auto def = defs[record->id] = std::make_shared<MissionDef>();
    def->id = record->id;
    def->number = number;
    player.updateMission(record);
  }
  game.tap("challengeButton");
  game.arriveAt<MissionScene>();
  game.tap("tabGroup.btn_tab1");
}

void tap(benchmark::State& state, const char* name) {
  Playthrough game("missions", {.drawsEveryFrame = true});
  openBoard(game, static_cast<int32_t>(state.range(0)));
  const auto button = game.reach(name);
  for (auto _ : state) {
    // The event goes straight to the button, so finding and touching it are no part of the time,
    // only its listeners and the frame after.
    button->dispatchEventWith(quorral::Event::TRIGGERED);
    game.frame();
  }
}
BENCHMARK_CAPTURE(tap, tab, "tabGroup.btn_tab1")
    ->Arg(10)
    ->Arg(1000)
    ->Iterations(60)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(tap, column, "columnGroup.btn_tab1")
    ->Arg(10)
    ->Arg(1000)
    ->Iterations(60)
    ->Unit(benchmark::kMillisecond);

void rest(benchmark::State& state) {
  Playthrough game("missions", {.drawsEveryFrame = true});
  openBoard(game, static_cast<int32_t>(state.range(0)));
  game.run(2);
  for (auto _ : state) game.frame();
}
BENCHMARK(rest)->Arg(10)->Arg(1000)->Iterations(300)->Unit(benchmark::kMillisecond);

}  // namespace
