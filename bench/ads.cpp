// What advertising costs. Under a standing banner an unchanged screen should draw no frames, and
// the house's ads should leave no textures.
#include <benchmark/benchmark.h>

#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "journeys/harness/Playthrough.h"
#include "ui/ads/InterstitialUI.h"
#include "ui/ads/MovieDialog.h"

using namespace yolkmote;

namespace {

/// Nothing on it moves.
class StillScene : public BaseScene {
 public:
  StillScene() : BaseScene(TYPE_COVER_ALL) {}
  void addedToContainer() override { showResidentMenuUI(MenuConstants::VISIBLE_ON_LOWER_SPRITE); }
};

// The title is only the way in: StillScene takes its place before anything is counted, and one
// more second lets the change of scene pass.
void comeToRest(Playthrough& game, Orders orders = {}) {
  game.startAtTitle(orders);
  Engine::switchScene(std::make_shared<StillScene>());
  game.arriveAt<StillScene>();
  game.run(1);
}

/// Five seconds under each of the five banners.
void banners(benchmark::State& state) {
  Playthrough game("banners", {.phone = "ios", .drawsEveryFrame = true});
  comeToRest(game, {{"bannerads", "Imobile:20,Nend:20,Five:20,IronSource:20,Tallowfin:20"}});
  const quorral::Display& display = quorral::Display::current();
  int32_t banner = 0, drawn = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // Waiting first for any other banner and then for the wanted one catches the start of its
    // turn. If banner 0 already stands when the loop begins, its turn has to end and come round
    // again, so the measured seconds don't begin somewhere in the middle of it.
    game.until("another banner",
               [&] { return BannerAdvertisingManager::getCurrentBannerId() != banner; });
    game.until("the banner",
               [&] { return BannerAdvertisingManager::getCurrentBannerId() == banner; });
    game.run(2);
    // Taken after the two seconds of settling, so frames that the banner's arrival causes stay out
    // of the sum.
    const int32_t before = display.numFramesDrawn();
    state.ResumeTiming();
    game.run(5);
    drawn += display.numFramesDrawn() - before;
    ++banner;
  }
  state.counters["framesDrawn"] = drawn;
}
// The wanted id grows by one with each iteration, so five iterations visit the ids 0 to 4. The
// count has to match the number of banners ordered above.
BENCHMARK(banners)->Iterations(5)->Unit(benchmark::kMillisecond);

// Runs `once` over and over in the same game, so it has to close whatever it opens and end on the
// still scene again.
void showAndClose(benchmark::State& state, void (*once)(Playthrough&)) {
  Playthrough game("house-ads");
  comeToRest(game);
  const auto textures = [&] {
    once(game);
    game.run(0.2);
    return quorral::Texture::liveCount();
  };
  state.counters["texturesBefore"] = textures();  // with what the caches keep
  // Each pass overwrites the counter, so the report holds the count after the last one. If it
  // equals texturesBefore, the repeated showings left nothing behind.
  for (auto _ : state) state.counters["texturesAfter"] = textures();
}

/// Only what is drawn becomes a texture.
void drawOnceItShows(Playthrough& game, const std::string& name) {
  game.see(name);
  quorral::Display::current().screenshot();
}

void interstitial(Playthrough& game) {
  InterstitialUI::show(GameSetting::def().interTable.at(1), {});
  drawOnceItShows(game, "inter");
  game.tap("closeBtn");
  game.leave<InterstitialUI>();
}
BENCHMARK_CAPTURE(showAndClose, interstitials, interstitial)
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond);

void film(Playthrough& game) {
  MovieDialog::show(1);
  // The timer and the close button are each awaited and drawn in turn, so that the textures of
  // both stages exist before the film is closed.
  drawOnceItShows(game, "timer");
  drawOnceItShows(game, "closeButton");
  game.tap("closeButton");
  game.leave<MovieDialog>();
}
BENCHMARK_CAPTURE(showAndClose, films, film)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
