// From the tap to the drawn records of a ranking, each row with a picture of its own.
#include <benchmark/benchmark.h>

#include "data/GameSetting.h"
#include "data/RankingInfoWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "platform/quorral/core/Display.h"
#include "platform/runtime/Files.h"
#include "platform/tolvane/controls/List.h"
#include "scene/ranking/RankingListDialogs.h"

using namespace yolkmote;

namespace {

// Times a ranking's dialog from show() to a screenshot of it, for each number of players given.
// viewWith() makes the records once before the loop, and all passes show that same view. Counting
// and closing happen while the clock is paused, so every pass starts with the dialog gone.
Ptr<RankingInfoWrapper> viewWith(int32_t players) {
  constexpr int32_t TEAMS = 1;
  const auto info = std::make_shared<RankingInfo>();
  auto& records = info->topRecords.emplace();
  for (int32_t place = 1; place <= players; ++place) {
    const auto record = records.emplace_back(std::make_shared<RankingRecord>());
    record->encodeUid = place;
    // Points fall as the place rises, from 4999 for the first to 4000 for the thousandth, so the
    // order of the records agrees with their points.
    record->point = 5000 - place;
    record->playerName = "Egg" + std::to_string(place);
    record->snsProfileImage = runtime::folders().package.read("rsrc/avatar/avatar-1.png");
  }
  return std::make_shared<RankingInfoWrapper>(info, TEAMS,
                                              GameSetting::getRanking(TEAMS)->content->front());
}

void open(benchmark::State& state) {
  Playthrough game("ranking");
  game.startAtHome({{"quietMissions"}});
  game.settle();
  const auto view = viewWith(static_cast<int32_t>(state.range(0)));
  for (auto _ : state) {
    const int64_t before = quorral::Texture::liveCount();
    RankingRecordAndRewardDialog::show(view);
    const auto list = game.see<tolvane::List>("list");
    // The screenshot brings the drawing into the timed part.
    quorral::Display::current().screenshot();
    state.PauseTiming();
    state.counters["rows"] = static_cast<double>(list->rows().size());
    // Taken before goBack(), while the dialog still holds its textures. Each pass overwrites the
    // counter, so the last one is reported.
    state.counters["newTextures"] = static_cast<double>(quorral::Texture::liveCount() - before);
    game.goBack();
    game.leave<RankingRecordAndRewardDialog>();
    state.ResumeTiming();
  }
}
BENCHMARK(open)->Arg(10)->Arg(1000)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
