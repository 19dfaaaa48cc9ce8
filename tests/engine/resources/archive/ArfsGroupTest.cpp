/*
 * Exercises ArfsGroup, which spreads stored files over several archives in one folder. The fixture
 * makes a TestFolder the cache folder, so a test can list, measure or damage what the group writes
 * there. Most requests finish in deferred steps: a test makes its calls, pumps both queues with
 * run(), and then looks at the results.
 */
#include "engine/resources/archive/ArfsGroup.h"

#include <gmock/gmock.h>

#include "platform/runtime/Deferred.h"
#include "support/FakeEngine.h"
#include "support/TestFolder.h"

namespace yolkmote {
namespace {

using runtime::always;
using testing::ElementsAre;

class ArfsGroupTest : public testing::Test {
 protected:
  ArfsGroupTest() { runtime::folders().cache = folder; }

  void run() {
    // Deferred tasks and engine callbacks can lead to one another, so the two queues take turns;
    // the tests rely on 12 rounds to finish their requests.
    for (int32_t i = 0; i < 12; ++i) {
      runtime::runDeferred();
      engine.runCallbacks();
    }
  }
  static Ptr<const Bytes> bytes(const std::string& text) {
    return std::make_shared<const Bytes>(text.begin(), text.end());
  }

  FakeEngine engine;
  TestFolder folder;
};

TEST_F(ArfsGroupTest, eachPathGoesToTheArchiveOfItsDirectory) {
  // One directory comes with its closing slash and one without, yet both archive names end in an
  // underscore. The path under rsrc/json fits neither and falls to others.arfs.
  ArfsGroup group("arfs", {"rsrc/atlas", "rsrc/atlas/big/"}, {".mp3"});
  bool isOpen = false;
  group.openAsync(always([&] { isOpen = true; }));
  const std::string paths[] = {"rsrc/atlas/big/a.png", "rsrc/atlas/b.png", "rsrc/json/c.json"};
  for (const std::string& path : paths) group.create(path, bytes(path));
  EXPECT_FALSE(isOpen);
  run();
  EXPECT_TRUE(isOpen);
  EXPECT_THAT(group.list(), ElementsAre(paths[0], paths[1], paths[2]));
  EXPECT_THAT(folder.list("arfs"),
              ElementsAre("others.arfs", "rsrc_atlas_.arfs", "rsrc_atlas_big_.arfs"));
  Ptr<const Bytes> loaded;
  group.load(paths[1], always([&](const Ptr<const Bytes>& found) { loaded = found; }));
  run();
  EXPECT_EQ(*loaded, *bytes(paths[1]));

  EXPECT_TRUE(group.canHandle("rsrc/a.png"));
  for (const char* path : {"", "http://host/a.png", "rsrc/music/a.mp3"})
    EXPECT_FALSE(group.canHandle(path)) << path;

  group.clearCache();
  run();
  EXPECT_THAT(folder.list("arfs"), ElementsAre());
}

TEST_F(ArfsGroupTest, brokenArchivesAreMadeAnewAsLongAsThatHelps) {
  // These bytes form no archive header; the 6144 bytes found later are the three blocks of 2048 of
  // an empty archive.
  folder.write("arfs/others.arfs", Bytes(9000, 1));
  ArfsGroup group("arfs");
  group.openAsync();
  run();
  EXPECT_TRUE(group.isAvailable());
  EXPECT_EQ(folder.size("arfs/others.arfs"), 6144);

  // A plain file stands where the group needs a folder, so making the archives anew cannot help.
  // The opening must still answer, and the group then declines every path it is asked about here.
  folder.write("file", Bytes(1));
  ArfsGroup hopeless("file");
  bool isOpen = false;
  hopeless.openAsync(always([&] { isOpen = true; }));
  run();
  EXPECT_TRUE(isOpen);
  EXPECT_FALSE(hopeless.canHandle("rsrc/a.png"));
}

TEST_F(ArfsGroupTest, archivesThatHangAreMadeAnew) {
  ArfsGroup group("arfs");
  group.openAsync();
  run();
  group.create("a", bytes("a"));
  run();
  std::string log;
  const auto tell = always([&](bool fine) { log += fine ? "fine " : "hung "; });
  group.checkStatus(tell);
  EXPECT_EQ(log, "fine ");
  // This request is still pending when the status is asked for, so the answer comes later and is
  // false. The price of the new archives is that "a" is lost too.
  group.create("b", bytes("b"));
  group.checkStatus(tell);
  run();
  EXPECT_EQ(log, "fine hung ");
  EXPECT_THAT(group.list(), ElementsAre());
  group.checkStatus(tell);
  EXPECT_EQ(log, "fine hung fine ");
}

}  // namespace
}  // namespace yolkmote
