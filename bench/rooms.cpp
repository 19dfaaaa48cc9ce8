// From one friend's room to the next, and what a long walk leaves behind: textures and heap after
// 100 rooms should be those after 10.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "journeys/harness/Playthrough.h"
#include "platform/quorral/core/Display.h"
#include "scene/friend/FriendRoomScene.h"

using namespace yolkmote;

namespace {

void walk(benchmark::State& state) {
  Playthrough game("rooms");
  // Five friends, so that every tenth room is the same one.
  game.startAtHome({{"friend", 0},
                    {"friend", 1},
                    {"friend", 2},
                    {"friend", 3},
                    {"friend", 5},
                    {"quietMissions"}});
  game.tap("friendButton");
  game.tap(game.row("list", 0), "roomButton");
  int32_t rooms = 0;
  for (auto _ : state) {
    game.tap("nextRoomButton");
    game.settle();
    game.arriveAt<FriendRoomScene>();
    quorral::Display::current().screenshot();
    if (++rooms != 10 && rooms != 100) continue;
    const struct mallinfo2 heap = mallinfo2();
    state.counters["textures" + std::to_string(rooms)] = quorral::Texture::liveCount();
    state.counters["heap" + std::to_string(rooms)] =
        static_cast<double>(heap.uordblks + heap.hblkhd);
  }
}
BENCHMARK(walk)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
