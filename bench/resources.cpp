// The textures of the title screen from the package: a first visit and a second one, beside the
// mere decoding of the same pictures. Run it where ./test or ./play has made build/package.

#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Window.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {
namespace {

using runtime::always;

constexpr const char* LAYOUT = "rsrc/json/TitleLayout_Yolkmote.json";

/// The running engine with an empty first screen.
class Game {
 public:
  Game() : window_({.title = "resources", .width = 640, .height = 1136}) {
    runtime::installClock(&clock_);
    runtime::folders().package =
        runtime::Folder("build/package", runtime::Folder::Access::ReadOnly);
    Engine::Settings settings;
    settings.initialScene = [] { return std::make_shared<BaseScene>(BaseScene::TYPE_COVER_ALL); };
    Engine::init(window_, settings);
    while (Engine::sceneStack().empty()) frame();
    document = runtime::parseJson(runtime::folders().package.read(LAYOUT).value());
  }
  ~Game() {
    Engine::shutdown();
    runtime::installClock(nullptr);
  }

  /// Answers how many frames that took.
  int32_t visit(Ptr<const TextureCollector::ResourceTable>& resources) {
    TextureCollector::preloadTextures(document, Engine::assetMediator(),
                                      always([&](const auto& loaded) { resources = loaded; }));
    int32_t frames = 0;
    for (; !resources; ++frames) frame();
    return frames;
  }

  Value document;

 private:
  /// The engine does nothing in a frame that takes no time.
  void frame() {
    clock_.advance(17);
    Engine::nextFrame();
  }

  runtime::ManualClock clock_;
  runtime::Window window_;
};

/// The files behind the textures that the layout gets.
std::set<std::string> picturesOf(const TextureCollector::ResourceTable& resources) {
  std::set<std::string> files;
  for (const auto& [name, texture] : resources) {
    const size_t at = name.find('@');
    if (Engine::assetManager().getTexture(name) || !texture.maybe<Texture>()) continue;
    files.insert(at == std::string::npos ? vorel::VorelGlobal::makePathFromName(name, ".png")
                                         : "rsrc/atlas/" + name.substr(0, at) + ".png");
  }
  return files;
}

void decodingAlone(benchmark::State& state) {
  Game game;
  Ptr<const TextureCollector::ResourceTable> resources;
  game.visit(resources);
  const auto files = picturesOf(*resources);
  for (auto _ : state) {
    // All are in memory together, as on a screen.
    std::vector<Ptr<runtime::Bitmap>> bitmaps;
    for (const std::string& file : files) {
      bitmaps.push_back(runtime::Bitmap::decodeNow(runtime::folders().package.read(file).value()));
    }
  }
  state.counters["pictures"] = static_cast<double>(files.size());
}

void firstVisit(benchmark::State& state) {
  Game game;
  for (auto _ : state) {
    Ptr<const TextureCollector::ResourceTable> resources;
    state.counters["frames"] = game.visit(resources);
    TextureCollector::clearAll();
    RsrcManager::clearCache();
  }
}

void secondVisit(benchmark::State& state) {
  Game game;
  Ptr<const TextureCollector::ResourceTable> first;
  game.visit(first);
  for (auto _ : state) {
    Ptr<const TextureCollector::ResourceTable> resources;
    state.counters["frames"] = game.visit(resources);
  }
}

BENCHMARK(decodingAlone)->Unit(benchmark::kMillisecond);
BENCHMARK(firstVisit)->Unit(benchmark::kMillisecond);
BENCHMARK(secondVisit)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace yolkmote
