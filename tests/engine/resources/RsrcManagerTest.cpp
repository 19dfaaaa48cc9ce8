/*
 * Drives the file loader against a scripted network and checks which addresses it asks, what it
 * keeps in the cache folder and what the player sees. A test scripts the answers with http.play,
 * starts a load through manager() and lets callbacks arrive during run(); then it looks at
 * http.takeUrls(), cached() and message(). Memory cache, cache folder, locale and definitions are
 * shared, so tests that reuse a path clear the caches between rounds. The last scripted answer
 * serves further requests too, while an empty script leaves them open.
 */
#include "engine/resources/RsrcManager.h"

#include "engine/resources/RsrcTest.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Crypto.h"
#include "support/FullDisk.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {
namespace {

using runtime::always;
using testing::ElementsAre;
using testing::IsEmpty;

class RsrcManagerTest : public RsrcTest {
 protected:
  using Answers = std::deque<std::optional<Bytes>>;

  /// What a load of bytes brings, as text; empty as long as it brings nothing.
  Ptr<std::string> ask(const std::string& path) {
    // Shared with the callback, which may run after ask() has returned or after the caller has
    // dropped its pointer.
    const auto content = std::make_shared<std::string>();
    manager().loadByteArray(path, always([content](const Ptr<const Bytes>& bytes) {
                              content->assign(bytes->begin(), bytes->end());
                            }));
    return content;
  }
  std::string load(const std::string& path) {
    const auto content = ask(path);
    run(1);
    return *content;
  }
  bool isDecoded(const std::string& path) {
    // Stays -1 when no answer came, becomes 0 for a null bitmap and the width for a picture, so
    // that a missing callback doesn't pass as an undecodable picture.
    const auto width = std::make_shared<int32_t>(-1);
    manager().loadBitmapData(path, always([width](const Ptr<runtime::Bitmap>& bitmap) {
                               *width = bitmap ? bitmap->width() : 0;
                             }));
    run(1);
    EXPECT_GE(*width, 0) << path << " was never answered";
    return *width > 0;
  }

  // All three are four bytes long, so the listed size fits each of them and the hash alone tells
  // them apart.
  const Bytes good = bytesOf("good"), bad = bytesOf("gaad"), worse = bytesOf("gxxd");
};

// A path has four tries, two at the file server and then two at the game's. A wrong file is taken
// if the game's server sends the same one twice: worse, worse, bad, bad ends with gaad, while bad,
// worse, bad, worse ends with the message, as the last two differ.
TEST_F(RsrcManagerTest, triesAgainBeforeItAsksThePlayer) {
  const std::optional<Bytes> missing;
  struct {
    const char* name;
    bool hasBrokenCopy;
    Answers answers;
    std::string result;  ///< empty: the player is asked
    size_t requests;
  } const cases[] = {
      {"at once", false, {good}, "good", 1},
      {"missing once", false, {missing, good}, "good", 2},
      {"missing twice", false, {missing, missing, good}, "good", 3},
      {"missing for good", false, {missing}, "", 4},
      {"wrong once", false, {bad, good}, "good", 2},
      {"cut short once", false, {bytesOf("goo"), good}, "good", 2},
      {"damaged in the cache", true, {good}, "good", 1},
      {"damaged in the cache, then missing", true, {missing}, "", 3},
      {"the game's server insists on another file", false, {worse, worse, bad, bad}, "gaad", 4},
      {"another wrong file each time", false, {bad, worse, bad, worse}, "", 4},
  };
  for (const auto& [name, hasBrokenCopy, answers, result, requests] : cases) {
    SCOPED_TRACE(name);
    const std::string path = "rsrc/a/b.dat";
    list(path, good);
    // The path is the same in each round, so leftovers in memory or on disk would answer for the
    // network. The broken copy must be written after the clearing.
    RsrcManager::clearCache();
    RsrcManager::clearFileCache();
    if (hasBrokenCopy) runtime::folders().cache.write(path, worse);
    http.play(answers);

    EXPECT_EQ(load(path), result);
    std::vector<std::string> urls = {FILES + path, FILES + path, GAME + path, GAME + path};
    // A broken copy in the cache takes the place of the first try, which leaves one at the file
    // server and two at the game's.
    if (hasBrokenCopy) urls.erase(urls.begin());
    urls.resize(requests);
    EXPECT_EQ(http.takeUrls(), urls);
    if (!result.empty()) {
      EXPECT_THAT(cached(), ElementsAre(path));
      EXPECT_EQ(runtime::folders().cache.read(path), bytesOf(result));
      EXPECT_EQ(message(), "");
    } else {
      EXPECT_THAT(cached(), IsEmpty());
      EXPECT_EQ(message(), "connection.error.download");
      answerMessage(MessageDialog::RESULT_NEGATIVE);
    }
  }
}

TEST_F(RsrcManagerTest, thePlayerMayLetItTryAgain) {
  http.play({std::nullopt});
  const auto content = ask("rsrc/a.dat");
  run(1);
  EXPECT_TRUE(manager().isLoading());
  // Has to be in place before the answer, because answerMessage() runs the clock and the new try
  // happens within it.
  http.play({good});
  answerMessage(MessageDialog::RESULT_POSITIVE);
  EXPECT_EQ(*content, "good");
  EXPECT_FALSE(manager().isLoading());
}

TEST_F(RsrcManagerTest, whatTheRecoveryForgotCanBeLoadedAgain) {
  http.play({std::nullopt});
  // Giving up the first load drops the second as well. If either path were still noted as on its
  // way, a later load would join it and wait in vain.
  const auto first = ask("rsrc/a.dat"), second = ask("rsrc/b.dat");
  run(1);
  // The message of the second load waits behind that of the first, and goes with the way back.
  answerMessage(MessageDialog::RESULT_NEGATIVE);
  EXPECT_EQ(message(), "");
  http.play({good});
  EXPECT_EQ(load("rsrc/a.dat"), "good");
  EXPECT_EQ(load("rsrc/b.dat"), "good");
}

TEST_F(RsrcManagerTest, aFullDiskLeavesNoHalfFiles) {
  // The file of 5000 bytes doesn't fit, so the load ends without content and no part of it stays
  // in the cache. The sound of the same size arrives whole because it isn't written there.
  const FullDisk disk(1000);
  http.play({Bytes(5000, 'x')});
  EXPECT_EQ(load("rsrc/a.dat"), "");
  EXPECT_EQ(message(), "error.storage_failed");
  EXPECT_THAT(cached(), IsEmpty());
  answerMessage(MessageDialog::RESULT_POSITIVE);
  // Sounds play from memory.
  EXPECT_EQ(load("rsrc/a.mp3").size(), 5000);
  EXPECT_EQ(message(), "");
  EXPECT_THAT(cached(), IsEmpty());
}

TEST_F(RsrcManagerTest, takesFilesFromWhereTheyBelong) {
  const std::string packaged = "rsrc/json/HomeLayout_1.json";
  // Unlisted files come from the package, listed ones from the file server, under rsrc_en if they
  // have a locale and the language isn't ja; vi gets the en file here. A full address is fetched
  // as it stands but not kept.
  struct {
    const char* locale;
    bool isListed, hasLocale;
    std::string path, url;  ///< an empty address: from the package
  } const cases[] = {
      {"ja", false, false, packaged, ""},
      {"ja", true, true, packaged, FILES + packaged},
      {"en", true, false, packaged, FILES + packaged},
      {"en", true, true, packaged, std::string(FILES) + "rsrc_en/json/HomeLayout_1.json"},
      {"vi", true, true, packaged, std::string(FILES) + "rsrc_en/json/HomeLayout_1.json"},
      {"ja", false, false, "http://elsewhere.test/a", "http://elsewhere.test/a"},
  };
  http.play({good});
  for (const auto& [locale, isListed, hasLocale, path, url] : cases) {
    SCOPED_TRACE(url);
    Engine::setLocale(locale);
    RsrcManager::clearCache();
    RsrcManager::clearFileCache();
    list(isListed ? path : "another", good, hasLocale);
    EXPECT_EQ(load(path) == "good", !url.empty());
    EXPECT_EQ(http.takeUrls(), url.empty() ? std::vector<std::string>() : std::vector{url});
    EXPECT_EQ(runtime::folders().cache.exists(path), isListed);
  }
}

TEST_F(RsrcManagerTest, namesFromOutsideReachNoFile) {
  // Puts the cache two folders below the secret, so that ../../secret would lead exactly to it.
  runtime::folders().cache = runtime::Folder(folder.place() + "/inner/cache");
  folder.write("secret", good);
  http.play({bad});
  for (const std::string path :
       {"../../secret", "file:///etc/passwd", "/etc/passwd", "gopher://files.test/"}) {
    EXPECT_EQ(load(path), "") << path;
    EXPECT_EQ(message(), "connection.error.download");
    answerMessage(MessageDialog::RESULT_NEGATIVE);
  }
  EXPECT_THAT(http.takeUrls(), IsEmpty());
  EXPECT_EQ(folder.read("secret"), good);
}

TEST_F(RsrcManagerTest, loadsOfOnePathShareTheirContent) {
  http.play({good});
  // The first two loads share one request. The third is answered before loadByteArray returns, as
  // no time runs before the count. The pointers are compared, not the bytes: all three callers
  // hold one object, which outlives clearCache().
  std::vector<Ptr<const Bytes>> contents;
  const auto keep =
      always([&contents](const Ptr<const Bytes>& bytes) { contents.push_back(bytes); });
  manager().loadByteArray("rsrc/a.dat", keep);
  manager().loadByteArray("rsrc/a.dat", keep);
  run(0.1);
  manager().loadByteArray("rsrc/a.dat", keep);
  ASSERT_EQ(contents.size(), 3);
  EXPECT_EQ(http.calls().size(), 1);
  EXPECT_EQ(contents[0], contents[1]);
  EXPECT_EQ(contents[0], contents[2]);
  RsrcManager::clearCache();
  EXPECT_EQ(*contents[0], good);
}

TEST_F(RsrcManagerTest, whoAsksFromInsideTheAnswerIsAnsweredToo) {
  http.play({good});
  Ptr<std::string> again;
  // The inner load starts while the callbacks of its own path are being served, and must not get
  // lost among them.
  manager().loadByteArray("rsrc/a.dat", always([&] { again = ask("rsrc/a.dat"); }));
  run(1);
  ASSERT_TRUE(again);
  EXPECT_EQ(*again, "good");
}

TEST_F(RsrcManagerTest, cancelledLoadsNeverCallBack) {
  const auto def = std::make_shared<GameDef>();
  def->screening = std::make_shared<ScreeningDef>();
  // With these flags in the definitions cancelLoading() lets the load go on, and its content still
  // arrives.
  def->screening->flags = Bytes{0, 0, 0, 1};
  reset(def);
  const auto kept = ask("rsrc/a.dat");
  manager().cancelLoading();
  http.play({good});
  run(0.1);
  EXPECT_EQ(*kept, "good");

  reset();
  // Keeps the request open until it is cancelled. The good answer that follows must not reach the
  // old callback, yet a new load of the path must work.
  http.play({});
  const auto cancelled = ask("rsrc/b.dat");
  manager().cancelLoading();
  EXPECT_FALSE(manager().isLoading());
  http.play({good});
  run(0.1);
  EXPECT_EQ(*cancelled, "");
  EXPECT_EQ(load("rsrc/b.dat"), "good");
}

TEST_F(RsrcManagerTest, answersAfterTheEndAreHarmless) {
  const auto bytes = ask("rsrc/a.dat");
  manager().loadBitmapData("rsrc/a.png", always([] { FAIL(); }));
  RsrcManager::shutdown();
  http.play({good});
  run(0.1);
  EXPECT_EQ(*bytes, "");
}

TEST_F(RsrcManagerTest, knowsPicturesFromOtherFiles) {
  const Bytes picture = runtime::Bitmap(3, 2).encodePng();
  // Nothing is listed, so neither size nor hash can refuse the first answer. It is turned down for
  // not being a picture, which costs the second request.
  http.play({good, picture});
  EXPECT_TRUE(isDecoded("rsrc/a.png"));
  EXPECT_EQ(http.takeUrls().size(), 2);
}

TEST_F(RsrcManagerTest, aPictureThatCantBeDecodedIsLoadedAgain) {
  const Bytes picture = runtime::Bitmap(3, 2).encodePng();
  // Twenty bytes still hold the PNG signature and part of the header, so the start looks right and
  // the decoding fails.
  const Bytes damaged(picture.begin(), picture.begin() + 20);
  for (const char* path : {"rsrc/a.png", "rsrc/a.jpg"}) {
    runtime::folders().cache.write(path, damaged);
    // The cached copy costs no request; the first one brings damage again, the second the picture,
    // which then replaces the copy. PNG bytes under a .jpg name decode as well.
    http.play({damaged, picture});
    EXPECT_TRUE(isDecoded(path));
    EXPECT_EQ(http.takeUrls().size(), 2);
    EXPECT_EQ(runtime::folders().cache.read(path), picture);
  }
  http.play({damaged});
  EXPECT_FALSE(isDecoded("rsrc/b.jpg"));
  EXPECT_EQ(http.takeUrls().size(), 4);
}

TEST_F(RsrcManagerTest, picturesOfFriendsAreFetchedEachTime) {
  http.play({runtime::Bitmap(3, 2).encodePng()});
  int32_t arrived = 0;
  for (int32_t i = 0; i < 2; ++i) {
    manager().loadImageDirectly("https://photos.test/me", "twitter/7.png",
                                always([&](const Ptr<runtime::Bitmap>& bitmap) {
                                  arrived += bitmap && bitmap->width() == 3;
                                }));
    run(0.1);
  }
  EXPECT_EQ(arrived, 2);
  EXPECT_THAT(http.takeUrls(), ElementsAre("https://photos.test/me", "https://photos.test/me"));
  EXPECT_THAT(cached(), ElementsAre("rsrc/tmp/twitter/7.png"));
}

// ---- the cache check -----------------------------------------------------------------------

TEST_F(RsrcManagerTest, theCheckDeletesWhatIsUnknownOrBroken) {
  // broken counts listed files that don't fit their listing; unknown ones are deleted uncounted. A
  // wrong size still ends in success, but a wrong hash at the right size makes the check report
  // failure.
  struct {
    const char* name;
    std::optional<Bytes> listed;
    int32_t broken;
    bool isKept, success;
  } const cases[] = {
      {"as listed", good, 0, true, true},
      {"unknown", {}, 0, false, true},
      {"of another size", bytesOf("longer"), 1, false, true},
      {"of another content", bad, 1, false, false},
  };
  for (const auto& [name, listed, expected, isKept, success] : cases) {
    SCOPED_TRACE(name);
    runtime::folders().cache.write("rsrc/deep/er/a.dat", good);
    // Lies outside rsrc, so it is neither deleted nor counted: checked is 1 with two files in the
    // cache.
    runtime::folders().cache.write("setting/master", good);
    list(listed ? "rsrc/deep/er/a.dat" : "rsrc/b.dat", listed.value_or(good));
    int32_t checked = 0, broken = 0;
    std::optional<bool> result;
    const auto check = std::make_shared<RsrcManager::CacheCheck>();
    check->onChecked = always([&] { ++checked; });
    check->onBroken = always([&] { ++broken; });
    manager().checkCacheFiles(check, always([&](bool ok) { result = ok; }));
    run(0.1);
    EXPECT_EQ(result, success);
    EXPECT_EQ(checked, 1);
    EXPECT_EQ(broken, expected);
    EXPECT_EQ(runtime::folders().cache.exists("rsrc/deep/er/a.dat"), isKept);
    EXPECT_TRUE(runtime::folders().cache.exists("setting/master"));
  }
}

TEST_F(RsrcManagerTest, theCheckEndsWhenItIsCancelled) {
  for (const char* name : {"rsrc/a", "rsrc/b", "rsrc/c"})
    runtime::folders().cache.write(name, good);
  const auto check = std::make_shared<RsrcManager::CacheCheck>();
  // The check owns this callback. A shared pointer to the check in it would form a cycle and
  // neither would be freed, hence the raw one.
  check->onChecked = always([check = check.get()] { check->isCanceled = true; });
  std::optional<bool> result;
  manager().checkCacheFiles(check, always([&](bool ok) { result = ok; }));
  run(0.1);
  // None of the three is listed. The first is already deleted when the flag is set, the others
  // stay, and cancelling counts as success.
  EXPECT_EQ(result, true);
  EXPECT_THAT(cached(), ElementsAre("rsrc/b", "rsrc/c"));
}

// ---- the font module -----------------------------------------------------------------------

TEST_F(RsrcManagerTest, takesFontsOnlyFromTheirMaker) {
  const std::string key =
      "-----BEGIN PUBLIC KEY-----\n"
      "MCowBQYDK2VwAyEAx8FAG/DQWZLN6vQR5EPG9L17AVkrevqEMiMBGVU+/sM=\n"
      "-----END PUBLIC KEY-----\n";
  Bytes signature = runtime::fromBase64(
      "5Q0AWOazJW0lVp+7DJWhmgSqL+5wiORFf9MqEXsXNNohFaYKj2sx7ZejJFuVZ4DMm3T44ZYKTXThllFNYsGmBQ==");
  // The bytes 0 and 64, then the signature, then the content, which is handed on without this
  // head. The signature fits "the module"; one changed letter is refused.
  const auto module = [&](const std::string& content) {
    Bytes bytes = {0, 64};
    bytes.insert(bytes.end(), signature.begin(), signature.end());
    bytes.insert(bytes.end(), content.begin(), content.end());
    return bytes;
  };
  folder.write("package/rsrc/font/YolkmoteFont.pem", bytesOf(key));
  runtime::folders().package = runtime::Folder(folder.place() + "/package");
  Engine::setLocale("vi");
  struct {
    const char* name;
    std::optional<Bytes> served;
    bool isTaken;
  } const cases[] = {
      {"signed", module("the module"), true},
      {"changed", module("the Module"), false},
      {"cut short", Bytes{0, 64, 1}, false},
      {"missing", std::nullopt, false},
  };
  for (const auto& [name, served, isTaken] : cases) {
    SCOPED_TRACE(name);
    RsrcManager::clearFileCache();
    // Lists what will be served, so that size and hash fit even the changed module and it is left
    // to the signature to refuse it.
    list("rsrc/font/YolkmoteFont.fonts", served.value_or(good));
    http.play({served});
    vorel::PartialBitmapFont::useEmbed = true;
    std::optional<Ptr<const Bytes>> answer;
    manager().loadFontModule(always([&](const Ptr<const Bytes>& fonts) { answer = fonts; }));
    EXPECT_TRUE(Engine::isTouchInputLocked());
    run(1);
    ASSERT_TRUE(answer);
    EXPECT_EQ(*answer ? **answer : Bytes(), isTaken ? bytesOf("the module") : Bytes());
    EXPECT_EQ(vorel::PartialBitmapFont::useEmbed, isTaken);
    EXPECT_EQ(cached().size(), isTaken ? 1 : 0);
    EXPECT_FALSE(Engine::isTouchInputLocked());
    EXPECT_EQ(http.takeUrls().front(), std::string(FILES) + "rsrc_vi/font/YolkmoteFont.fonts");
  }
  // Without a listing there is nothing to ask for: the answer is null, and useEmbed is already
  // false when the call returns.
  reset();
  vorel::PartialBitmapFont::useEmbed = true;
  manager().loadFontModule(always([](const Ptr<const Bytes>& fonts) { EXPECT_FALSE(fonts); }));
  EXPECT_FALSE(vorel::PartialBitmapFont::useEmbed);
  EXPECT_THAT(http.takeUrls(), IsEmpty()) << "nobody has made one";
  vorel::PartialBitmapFont::useEmbed = true;
}

}  // namespace
}  // namespace yolkmote
