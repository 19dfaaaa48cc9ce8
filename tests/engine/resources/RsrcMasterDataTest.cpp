/*
 * Checks where the master data comes from: the package, the cache folder or the game's server.
 * update() asks for a version over the scripted network, while start() goes through the setup of a
 * program start, which takes the cached copy if it is whole and the packaged one otherwise. Both
 * end in the static GameSetting::def(), whose version tells the tests which copy was installed.
 */
#include "data/compati/CompatibleDataIO.h"
#include "engine/resources/RsrcTest.h"
#include "platform/runtime/Crypto.h"
#include "support/FullDisk.h"

namespace yolkmote {
namespace {

using runtime::always;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* CACHED = "setting/setting.dat.20";

class RsrcMasterDataTest : public RsrcTest {
 protected:
  // The text of 2000 letters makes the plain file too large for the full disk of 1000 bytes used
  // below, yet easy to compress.
  static Bytes fileOf(int32_t version) {
    GameDef def;
    def.version = version;
    def.initDict = std::make_shared<InitDictDef>();
    def.initDict->uitext["title"] = std::string(2000, 'x');
    ByteWriter out;
    CompatibleDataIO::writeAny(out, std::make_shared<GameDef>(def));
    return out.take();
  }
  static int32_t version() { return GameSetting::def().version; }

  /// Whether it completes.
  bool update(int32_t version, bool silent = false) {
    // Shared because the callback may run after update() has returned, once the player lets a
    // failed download try again.
    const auto completed = std::make_shared<bool>();
    GameSetting::setupForVersion(version, always([completed] { *completed = true; }), silent);
    run(1);
    return *completed;
  }
  /// What the next start of the program installs.
  int32_t start() {
    bool completed = false;
    GameSetting::setup(always([&] { completed = true; }));
    run(1);
    EXPECT_TRUE(completed);
    return version();
  }
};

TEST_F(RsrcMasterDataTest, theServersCopyIsKeptForTheNextStart) {
  const int32_t packaged = start();
  EXPECT_GT(packaged, 0);
  EXPECT_THAT(http.takeUrls(), IsEmpty());

  const Bytes packed = runtime::deflate(fileOf(345));
  http.play({packed});
  EXPECT_TRUE(update(345));
  EXPECT_EQ(version(), 345);
  EXPECT_THAT(http.takeUrls(), ElementsAre(std::string(GAME) + "setting/setting.dat.345.20"));
  EXPECT_EQ(runtime::folders().cache.read(CACHED), packed);
  // Puts empty definitions in place, so that the 345 reported next must come from the cache.
  GameSetting::install(std::make_shared<GameDef>());
  EXPECT_EQ(start(), 345);

  // Nothing of a damaged copy is taken, wherever it breaks.
  Bytes cut = fileOf(345);
  cut.resize(cut.size() / 2);
  Bytes changed = packed;
  changed[changed.size() / 2] ^= 1;
  // Half a plain file, one flipped bit amid the compressed bytes, nothing at all, and two that
  // break off at the start of a zlib stream. Each start falls back to the package and deletes the
  // copy.
  for (const Bytes& broken : {cut, changed, Bytes{}, Bytes{0x78, 0xDA, 1}, Bytes{0x78}}) {
    runtime::folders().cache.write(CACHED, broken);
    EXPECT_EQ(start(), packaged);
    EXPECT_THAT(cached(), IsEmpty());
  }
}

TEST_F(RsrcMasterDataTest, everyLanguageHasItsOwnCopy) {
  Engine::setLocale("ko");
  http.play({fileOf(7)});
  EXPECT_TRUE(update(7));
  EXPECT_THAT(http.takeUrls(), ElementsAre(std::string(GAME) + "setting/setting.dat.ko.7.20"));
  EXPECT_THAT(cached(), ElementsAre("setting/setting_ko.dat.20"));

  // The player changes the language while the file is on its way.
  http.play({});
  bool completed = false;
  GameSetting::setupForVersion(8, always([&] { completed = true; }));
  // The request was made for ko and is answered under ja. The data is neither installed nor kept,
  // but the callback still runs, so whoever waits can go on.
  Engine::setLocale("ja");
  http.play({fileOf(8)});
  run(0.1);
  EXPECT_TRUE(completed);
  EXPECT_EQ(version(), 7);
  EXPECT_THAT(cached(), ElementsAre("setting/setting_ko.dat.20"));
}

TEST_F(RsrcMasterDataTest, aFullDiskDoesntKeepItFromBeingInstalled) {
  const FullDisk disk(1000);
  http.play({fileOf(9)});
  EXPECT_TRUE(update(9));
  EXPECT_EQ(version(), 9);
  EXPECT_THAT(cached(), IsEmpty());
}

TEST_F(RsrcMasterDataTest, aFailedDownloadChangesNothing) {
  const int32_t packaged = start();
  const std::optional<Bytes> missing;
  // silent holds back the message of a failed download, but not that of data that can't be
  // unpacked, as the last case shows.
  struct {
    const char* name;
    std::optional<Bytes> served;
    bool silent;
    const char* message;
  } const cases[] = {
      {"missing", missing, false, "connection.error.download"},
      {"missing, in the background", missing, true, ""},
      {"no master data", bytesOf("<html>"), false, "connection.error.download"},
      {"broken compression", Bytes{0x78, 0xDA, 1, 2, 3}, true, "error.unknown"},
  };
  for (const auto& [name, served, silent, expected] : cases) {
    SCOPED_TRACE(name);
    http.play({served});
    EXPECT_FALSE(update(10, silent));
    EXPECT_EQ(message(), expected);
    EXPECT_EQ(version(), packaged);
    if (!message().empty()) answerMessage(MessageDialog::RESULT_NEGATIVE);
    EXPECT_EQ(start(), packaged);
  }
  http.play({missing});
  EXPECT_FALSE(update(10));
  http.play({fileOf(10)});
  answerMessage(MessageDialog::RESULT_POSITIVE);
  EXPECT_EQ(version(), 10);
}

}  // namespace
}  // namespace yolkmote
