// A collection of 1,000 creatures: from a tap on a tab to the drawn first page, and a fling.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Playthrough.h"
#include "platform/tolvane/controls/List.h"

using namespace yolkmote;

namespace {

// Fills the book by changing the loaded master data in place, so it has to run after the start and
// before the collection is opened. The numbers 32 to 1000 get the ids 1032 to 2000.
void openFullBook(Playthrough& game) {
  game.startAtHome();
  auto& all = const_cast<GameDef&>(GameSetting::def()).yolkmoteMap;
  for (int32_t number = 32; number <= 1000; ++number) {
    // The definition is a copy of creature 1, so the changes below leave the original as it was.
    const auto creature = all[1000 + number] = std::make_shared<YolkmoteDef>(*all.at(1));
    const auto record = std::make_shared<YolkmoteData>();
    creature->id = record->id = 1000 + number;
    creature->number = number;
    // Keeps the value within 1 to 35: number 34 gives 35, and number 35 begins again at 1.
    creature->rsrc = 1 + number % 35;
    creature->category = static_cast<int8_t>(number % 15);
    record->available = true;
    record->count = 1;
    player().addRecipe(record);
  }
  game.tap("collectionButton");
}

void pressTab(benchmark::State& state) {
  Playthrough game("collection", {.drawsEveryFrame = true});
  openFullBook(game);
  const auto tab = game.reach("btn_tab1");
  for (auto _ : state) {
    // Sent straight to the button, so the time holds no finger's way there, only the answer to the
    // press and the frame that follows.
    tab->dispatchEventWith(quorral::Event::TRIGGERED);
    game.frame();
    glFinish();
  }
}
BENCHMARK(pressTab)->Iterations(100)->Unit(benchmark::kMillisecond);

void fling(benchmark::State& state) {
  Playthrough game("collection");
  openFullBook(game);
  const auto list = game.see<tolvane::List>("list");
  size_t most = 0;
  for (auto _ : state) {
    game.swipe("list", 0, -280);
    for (int32_t frames = 0; frames < 60; ++frames) {
      game.frame();
      // Keeps the highest count of any frame, since a surplus in mid-fling could be gone once the
      // list rests.
      most = std::max(most, list->allRows().size());
    }
  }
  state.counters["scrolled"] = list->verticalScrollPosition();
  state.counters["rows"] = static_cast<double>(most);
  // Four tiles make a line, and one that is cut counts at either end.
  const double line = list->rows().back()->height() + 10;
  // The bound to hold "rows" against. In a list 605 high with tiles of 140, a line takes 150, so
  // ceil(605 / 150) = 5 lines, two more for the cut ones, and 4 * 7 = 28 tiles.
  state.counters["allowed"] = 4 * (std::ceil(list->height() / line) + 2);
}
BENCHMARK(fling)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
