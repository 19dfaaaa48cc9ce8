// From the menu's entry to the drawn list of blocked players, each with a picture of his own.
#include <benchmark/benchmark.h>

#include "data/device/DataStorage.h"
#include "data/device/LocalUserBlockData.h"
#include "journeys/harness/Playthrough.h"
#include "platform/runtime/Files.h"
#include "platform/tolvane/controls/List.h"
#include "scene/menu/BlockUserListDialog.h"

using namespace yolkmote;

namespace {

// Adds to whatever list is already stored and saves it once at the end. The uids run from 1 to
// `players`, so no two of the added profiles share one.
void block(int32_t players) {
  const auto blocked = DataStorage::loadUserBlockData();
  for (int32_t id = 1; id <= players; ++id) {
    const auto profile = blocked->profiles.emplace_back(std::make_shared<UserProfileData>());
    profile->encodedUid = id;
    profile->playerName = "Egg" + std::to_string(id);
    // Read again for each profile, though it is the same file.
    profile->snsProfileImage = runtime::folders().package.read("rsrc/avatar/avatar-1.png");
  }
  DataStorage::saveUserBlockData(blocked);
}

void open(benchmark::State& state) {
  Playthrough game("blocked");
  game.startAtHome();
  block(static_cast<int32_t>(state.range(0)));
  for (auto _ : state) {
    BlockUserListDialog::show();
    const auto list = game.see<tolvane::List>("list");
    // Drawing belongs to the measured time: without it only the building of the dialog would
    // count.
    quorral::Display::current().screenshot();
    // Closing is not timed, but it has to finish before the next pass, which opens the dialog
    // anew. The rows are counted while the list is still open.
    state.PauseTiming();
    state.counters["rows"] = static_cast<double>(list->rows().size());
    game.goBack();
    game.leave<BlockUserListDialog>();
    state.ResumeTiming();
  }
}
BENCHMARK(open)->Arg(10)->Arg(500)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
