// From a draw's request to the machine that waits for the finger, and what a hundred draws leave.
#include <benchmark/benchmark.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <filesystem>

#include "journeys/harness/Playthrough.h"
#include "platform/quorral/textures/Texture.h"
#include "scene/gacha/GachaResultDialog.h"

using namespace yolkmote;

namespace {

double threadSeconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec + time.tv_nsec / 1e9;
}

/// Notices the files that are opened below some folders.
class FileWatch {
 public:
  explicit FileWatch(std::initializer_list<std::string> folders) {
    for (const std::string& folder : folders) {
      for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) inotify_add_watch(events_, entry.path().c_str(), IN_OPEN);
      }
    }
  }
  ~FileWatch() { close(events_); }

  /// Since the last call.
  int32_t takeCount() const {
    int32_t count = 0;
    for (inotify_event event; read(events_, &event, sizeof event) > 0;) ++count;
    return count;
  }

 private:
  const int events_ = inotify_init1(IN_NONBLOCK | IN_CLOEXEC);
};

void draw(benchmark::State& state) {
  Playthrough game("gacha");
  game.startAtHome({{"noFilmDraws"}, {"quietMissions"}});
  game.tap("gachaButton");
  game.tap("leftButton.ArrowButton");
  const FileWatch files({"build/package", game.folder() + "/phone/cache"});
  double askedAt = 0;
  game.http.onRequest = [&](const runtime::HttpRequest&) {
    files.takeCount();
    askedAt = threadSeconds();
  };
  int32_t draws = 0;
  for (auto _ : state) {
    // The same prize each time, since every other one brings a picture of its own.
    game.order({{"chance", "prize:0"}});
    game.tap("playButton0.button");
    game.tap("dialogSprite.playButton0.button");
    game.see("hint");
    const double seconds = threadSeconds() - askedAt;
    state.SetIterationTime(seconds);
    state.counters["slowest ms"] = std::max<double>(state.counters["slowest ms"], seconds * 1000);
    state.counters["files read"] += files.takeCount();
    game.tapAt(320, 600);
    game.tap("skipButton");
    game.tap("okButton");
    game.leave<GachaResultDialog>();
    if (++draws == 10) state.counters["textures at 10"] = quorral::Texture::liveCount();
  }
  state.counters["textures at 100"] = quorral::Texture::liveCount();
}
BENCHMARK(draw)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
