/*
 * Takes the app through the download of its resources: a first one broken off by a dead server and
 * then finished, a check and a deletion of the cache, and a start with a skeleton that comes
 * broken. The fixture reads the same cache folder as the app, so the tests can damage files behind
 * its back and compare listings afterwards. Slowed frames keep a check running long enough to be
 * cancelled half-way.
 */
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Sight.h"
#include "platform/runtime/Files.h"
#include "scene/home/HomeScene.h"
#include "scene/title/DownloadFirstRsrcDialog.h"
#include "scene/title/TitleScene.h"
#include "vorel/display/GeneralGauge.h"

using namespace yolkmote;

namespace {

class Download : public Journey {
 protected:
  static const runtime::Folder& cache() { return runtime::folders().cache; }
  static std::vector<std::string> cached() { return cache().listAll("rsrc"); }
  // Answers 0 while no gauge is on the screen, so a wait for more than 0 also waits for the gauge
  // to appear.
  static double gauge() {
    const auto bar = sight::find(sight::named("gauge"));
    return bar ? bar->self<vorel::GeneralGauge>()->percent() : 0;
  }
  /// As on a slow device: each step of the engine's queue takes a frame.
  void slowDown() {
    // The callback queues its own successor, so one call lasts until isSlow is cleared.
    Engine::addSequentialCallback(always([this] {
      clock.advance(100);
      if (isSlow) slowDown();
    }));
  }
  int32_t number(const std::string& name) { return runtime::toInt(textOf(name)); }

  bool isSlow = true;
};

TEST_F(Download, TheFirstOneComesUntilItIsDone) {
  device.language = "en";
  launch();
  tap(read("English"));
  tap("btn0");
  arriveAt<TitleScene>();
  http.delay = 0.2;
  logIn();
  until("a moving gauge", [] { return gauge() > 0; });
  glimpse("0-loading");
  ASSERT_LT(gauge(), 1);
  stopServer();
  tap("%dialog.button.totitle");
  leave<DownloadFirstRsrcDialog>();

  http.delay = 0;
  server.start();
  logIn();
  // A name that the package lacks would end in the download error instead.
  read("first.part.rsrc.dl.end");
  look("1-done");
  EXPECT_GT(cached().size(), 40u);
  goBack();
  see("btn_yes");

  restartAtTitle();
  logIn();
  see("btn_yes");
}

TEST_F(Download, TheCacheIsCheckedAndEmptied) {
  startAtHome();
  // Only who has been home sees the menu's bars at the title.
  tap("menuButton");
  tap(row("list", 7), "button");
  arriveAt<TitleScene>();
  const auto files = cached();
  ASSERT_GE(files.size(), 3u);
  runtime::Bytes shortened = *cache().read(files[0]), altered = *cache().read(files[1]);
  // One file gets shorter, the other keeps its length and has a single bit flipped; comparing
  // sizes alone would miss the second.
  shortened.pop_back();
  altered[0] ^= 1;
  cache().write(files[0], shortened);
  cache().write(files[1], altered);
  for (int32_t i = 0; i < 60; ++i) cache().write("rsrc/zz/" + std::to_string(i), {0});
  announce("then removed");

  tap("btnCache");
  slowDown();
  tap("btn0");
  see("btn_cancel");
  EXPECT_FALSE(shows("backButton"));
  tap("btn_cancel");
  read("cache.check.finish");
  EXPECT_TRUE(shows("backButton"));
  isSlow = false;
  // With 3 files the full count would be 63; less proves that the check was cut short.
  EXPECT_LT(number("num_checked"), std::ssize(files) + 60);
  int32_t broken = number("num_broken");
  tap("btn_close");
  waitUntilGone("btn_close");
  tap("btn0");
  read("cache.check.finish");
  look("2-checked");
  // The cancelled check may have met none, one or both of the damaged files, and the second finds
  // the rest: 0 + 2, 1 + 1 or 2 + 0.
  EXPECT_EQ(broken + number("num_broken"), 2);
  EXPECT_EQ(cached(), std::vector(files.begin() + 2, files.end()));
  tap("btn_close");

  tap("btn2");
  read("cache.delete.confirm");
  tap("btn0");
  read("cache.delete.finish");
  tap("btn0");
  EXPECT_TRUE(cached().empty());
  waitUntilGone("btn2");
  logIn();
  arriveAt<HomeScene>();
  EXPECT_FALSE(cached().empty());
}

TEST_F(Download, ASkeletonThatIsBrokenOnTheServerHoldsNobodyUp) {
  startAtHome();
  const std::string skeleton = "rsrc/yolkmote/1/yolkmote-1-manually_spine.skel";
  cache().remove(skeleton);
  http.pages[server.url() + "/ykm/static/" + skeleton] = "broken";
  announce("yolkmote-1-manually_spine can't be read");
  restartAtHome();
  EXPECT_EQ(logged("yolkmote-1-manually_spine can't be read"), 3);
  look("3-without-skeleton");
}

}  // namespace
