/*
 * Checks what the device keeps from one run of the program to the next: the installation id, the
 * tokens, the settings, the last host and the blocked players. A typical test changes something
 * through DataStorage or settings(), lets restart() read the files again and looks at what has
 * come back. The fixtures share one storage folder, into which some tests write broken or foreign
 * bytes by hand. The settings record is also read straight from bytes laid out for its versions 0
 * to 3. The last test needs no storage and turns AMF3 bytes into values and back.
 */
#include "data/device/DataStorage.h"

#include "data/DataHooks.h"
#include "data/PlayerTest.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Friends.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/LocalData.h"
#include "data/device/LocalMails.h"
#include "data/device/LocalUserBlockData.h"
#include "net/HttpConnector.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/ObjectStore.h"
#include "platform/runtime/Shutdown.h"
#include "support/FakeHttp.h"
#include "support/FullDisk.h"
#include "support/Kill.h"
#include "util/Amf3.h"
#include "util/Program.h"

namespace yolkmote {
namespace {

using runtime::always;
using testing::ElementsAre;
using testing::Optional;

// Thirty-three digits and three hyphens, 36 characters in all.
const std::string UIID = "0123456789-0123456789-0123456789-012";
const std::string OTHER_UIID = "9876543210-9876543210-9876543210-987";

// Gives every test an installation id without asking a server. The destructor also has to put the
// language back to "ja", because Program holds it statically and some tests load settings in
// another language.
class DataStorageTest : public PlayerTest {
 protected:
  DataStorageTest() { DataStorage::changeUiidByTakeover(UIID); }
  ~DataStorageTest() override {
    runtime::shutDown();
    Program::setLocale("ja");
  }

  /// What the start of the program does, up to the settings.
  static void restart() {
    // loadLocalData() throws when it can't read the settings, and resetLocalData() then puts fresh
    // ones in their place. The exception ends here, so a test that wants to know whether loading
    // worked must look at the values afterwards.
    DataStorage::shutdown();
    DataStorage::init({});
    try {
      DataStorage::loadLocalData();
    } catch (const std::exception&) {
      DataStorage::resetLocalData();
    }
  }
  // True only if both the return value and the callback report success. isSaved is a local that is
  // read right after the call, so the callback has to run before saveLocalData() returns.
  static bool save() {
    bool isSaved = false;
    return DataStorage::saveLocalData(always([&](bool written) { isSaved = written; })) && isSaved;
  }
  /// Every file below the storage folder in one text.
  std::string allFiles() const {
    std::string all;
    // Joins the raw bytes of file after file, so that one search covers them all.
    for (const std::string& file : storage.listAll()) {
      const Bytes content = *storage.read(file);
      all.append(content.begin(), content.end());
    }
    return all;
  }
  runtime::Folder stores = storage.folder("stores");
};

TEST_F(DataStorageTest, HashesAreTheSameEverywhere) {
  EXPECT_EQ(DataStorage::RSHash(""), 0u);
  EXPECT_EQ(DataStorage::RSHash("a"), 97u);
  // The result must stay unsigned: this value is above 2,147,483,647 and would turn negative in an
  // int32_t.
  EXPECT_EQ(DataStorage::RSHash("abc"), 2969644032u);
}

TEST_F(DataStorageTest, TheServerGivesTheInstallationId) {
  FakeHttp http;
  // Sends the request for an id through HttpConnector, where FakeHttp can catch and answer it.
  dataHooks().askForUiid = [](auto callback, int32_t retryMax) {
    HttpConnector::main().generateUiid(callback, retryMax);
  };
  DataStorage::shutdown();
  // The fixture's constructor has already set an id. Its file must go, or init() would find it and
  // ask nobody.
  stores.remove("yolkmote_uiid.secret");
  std::vector<bool> answers;
  const auto start = [&] {
    DataStorage::init(always([&](bool hasUiid) { answers.push_back(hasUiid); }));
  };
  // Builds a reply the way the client expects it: one byte that marks a plain body, then the id as
  // CompatibleDataIO writes a string. The callback of init() runs within update().
  const auto answer = [&](const std::string& uiid) {
    ByteWriter out;
    CompatibleDataIO::write(out, uiid);
    Bytes body = {TuvServletConstants::RESPONSE_PLAIN};
    body.insert(body.end(), out.bytes().begin(), out.bytes().end());
    http.answer(body);
    http.update();
  };
  start();
  ASSERT_EQ(http.calls().size(), 1u);
  EXPECT_FALSE(DataStorage::saveLocalData()) << "nobody to save for";
  answer(OTHER_UIID);
  // No reply is queued for this second start, so its true can only come from the id that the first
  // one obtained.
  start();
  EXPECT_THAT(answers, ElementsAre(true, true));
  restart();
  EXPECT_EQ(DataStorage::getUiid(), OTHER_UIID);
  EXPECT_FALSE(DataStorage::isValidUiid(std::string(36, '0')));
  // One character short of the 36 that an id has.
  EXPECT_FALSE(DataStorage::isValidUiid(std::string(35, '1')));
}

TEST_F(DataStorageTest, NoSecretIsReadableInTheStorage) {
  // The id before the takeover is searched for as well, so no file may go on holding it in plain
  // text.
  DataStorage::changeUiidByTakeover(OTHER_UIID);
  DataStorage::setAccessToken({"key-of-the-player", "secret-of-the-player"});
  DataStorage::setRequestToken("request-key", "request-secret");
  save();
  const std::string all = allFiles();
  // "of-the-player" is part of both the key and the secret, and "request-" of both halves of the
  // request token, so two searches cover four texts.
  for (const char* secret : {UIID.c_str(), OTHER_UIID.c_str(), "of-the-player", "request-"})
    EXPECT_EQ(all.find(secret), std::string::npos) << secret;
  restart();
  // Shows that the token was really written. Without this check, a token that never reached a file
  // would pass the search above.
  EXPECT_EQ(DataStorage::getAccessToken()->secret, "secret-of-the-player");
  DataStorage::resetTwitterToken();
  restart();
  EXPECT_FALSE(DataStorage::getAccessToken());
}

TEST_F(DataStorageTest, AnotherAccountStartsAfresh) {
  settings().setLocale("en");
  settings().addReceipt(1, "receipt");
  settings().setPushToken("token");
  settings().musicVolume = 0.5;
  const auto blocked = std::make_shared<UserProfileData>();
  DataStorage::loadUserBlockData()->addBlock(blocked);
  DataStorage::setAccessToken({"key", "secret"});
  // The takeover drops what belongs to the player, such as the chosen language, the receipts, the
  // push token and the blocked players. The volume belongs to the device and stays.
  DataStorage::changeUiidByTakeover(OTHER_UIID);
  restart();
  EXPECT_EQ(DataStorage::getUiid(), OTHER_UIID);
  EXPECT_TRUE(settings().needSelectLocale);
  EXPECT_FALSE(settings().existsReceipt(1)) << "the store brings it to the next player";
  EXPECT_EQ(settings().getPushToken(), "");
  EXPECT_EQ(settings().musicVolume, 0.5);
  EXPECT_TRUE(DataStorage::loadUserBlockData()->profiles.empty());
  EXPECT_TRUE(DataStorage::getAccessToken()) << "until another player has logged in";
}

TEST_F(DataStorageTest, AChosenLanguageStaysIfTheGameKnowsIt) {
  // Each pair holds the chosen language and the one in use after a restart. "vi" is not among the
  // game's languages and becomes "en", yet it still counts as a choice, so the player isn't asked
  // again.
  for (const auto& [chosen, spoken] : {std::pair{"ja", "ja"}, {"cn", "cn"}, {"vi", "en"}}) {
    settings().setLocale(chosen);
    save();
    restart();
    EXPECT_EQ(settings().getLocale(), spoken);
    EXPECT_EQ(Program::locale(), spoken);
    EXPECT_FALSE(settings().needSelectLocale);
  }
}

TEST_F(DataStorageTest, ASaveThatFailsLosesNothing) {
  settings().addReceipt(1, "old");
  ASSERT_TRUE(save());
  // A receipt of 70,000 characters can't be written, which makes the whole save fail. In memory it
  // queues behind "old", so the oldest receipt is unchanged.
  settings().addReceipt(1, std::string(70'000, 'x'));
  EXPECT_FALSE(save());
  EXPECT_EQ(settings().getOldestReceipt(1), "old");
  restart();
  // The file is still the one from the first save: "old" is its only receipt, and after the shift
  // none is left.
  EXPECT_EQ(settings().shiftReceipt(1), "old");
  EXPECT_FALSE(settings().existsReceipt(1));

  // Without a place to write to, everything waits in memory.
  runtime::folders().storage = {};
  DataStorage::changeUiidByTakeover(OTHER_UIID);
  settings().addReceipt(2, "newer");
  EXPECT_FALSE(save());
  runtime::folders().storage = storage;
  // One save after the folder has returned must write both the settings and the id that changed in
  // the meantime.
  EXPECT_TRUE(save());
  restart();
  EXPECT_EQ(DataStorage::getUiid(), OTHER_UIID) << "written with the settings";
  EXPECT_EQ(settings().getOldestReceipt(2), "newer");
}

TEST_F(DataStorageTest, BrokenSettingsAreKeptBeside) {
  settings().friendKey = "00042";
  ASSERT_TRUE(save());
  const Bytes sound = *stores.read("yolkmote_storage");
  // Expects that unreadable settings give way to empty ones and that their bytes end up in the
  // ".damaged" file. The sound bytes are taken before, so each case can start from them.
  const auto expectFresh = [&](const char* what) {
    {
      // While the disk is full, neither the load nor the save may lose the unreadable file. The
      // inner block ends the shortage before the next save.
      const FullDisk disk(10);
      restart();
      EXPECT_FALSE(save()) << what;
    }
    EXPECT_EQ(settings().friendKey, "") << what;
    ASSERT_TRUE(save()) << what;
    restart();
    // A second save, now of sound settings, must leave the damaged copy alone. The copy is then
    // removed, so that the next case has to make its own.
    ASSERT_TRUE(save()) << what;
    EXPECT_TRUE(stores.exists("yolkmote_storage.damaged")) << what;
    stores.remove("yolkmote_storage.damaged");
  };
  stores.write("yolkmote_storage", Bytes(sound.begin(), sound.end() - 20));
  expectFresh("cut short");
  stores.write("yolkmote_storage", Bytes(500, 0x5A));
  expectFresh("noise");
  // The untouched bytes load again, which proves that the cases before failed because of the
  // damage and not because of the way the file was put there.
  stores.write("yolkmote_storage", sound);
  restart();
  EXPECT_EQ(settings().friendKey, "00042");

  // As when a copy of the files comes from another device.
  DataStorage::changeUiidByTakeover(OTHER_UIID);
  // These bytes are whole but were saved under UIID, and the settings carry a hash of the
  // installation, so under OTHER_UIID they count as unreadable.
  stores.write("yolkmote_storage", sound);
  expectFresh("another installation's");
}

TEST_F(DataStorageTest, SurvivesAKillAtAnyMoment) {
  settings().friendKey = "0";
  settings().addReceipt(1, "0");
  ASSERT_TRUE(save());
  int32_t last = 0;
  for (int round = 0; round < 200; ++round) {
    // The delay grows by 137 microseconds a round, from 500 to 20,913, and starts over at round
    // 150, so that the kill hits different moments of a save.
    killWhileWriting(std::chrono::microseconds(500 + 137 * (round % 150)), [&](int32_t i) {
      // Numbers go on from the last one that survived: with last = 41 the saves write 42, 43 and
      // so on. The key and the only receipt get the same number, so a mixture of two saves would
      // show as a difference.
      settings().friendKey = std::to_string(last + 1 + i);
      settings().shiftReceipt(1);
      settings().addReceipt(1, settings().friendKey);
      DataStorage::saveLocalData();
    });
    restart();
    ASSERT_EQ(DataStorage::getUiid(), UIID);
    ASSERT_EQ(settings().getOldestReceipt(1), settings().friendKey);
    // Strictly greater, so at least one save of every round must have reached the files.
    ASSERT_GT(std::stoi(settings().friendKey), last);
    last = std::stoi(settings().friendKey);
  }
}

TEST_F(DataStorageTest, RemembersTheLastHost) {
  // The test calls no save(), so the host has to be stored without one. The same holds for
  // clearing it.
  DataStorage::setLastConnectedServletHost("game101.test");
  restart();
  EXPECT_EQ(DataStorage::getLastConnectedServletHost(), "game101.test");
  DataStorage::setLastConnectedServletHost("");
  restart();
  EXPECT_EQ(DataStorage::getLastConnectedServletHost(), "");
}

TEST_F(DataStorageTest, BlockedPlayers) {
  const auto list = DataStorage::loadUserBlockData();
  const auto one = record<UserProfileData>(
      R"({"encodedUid": 1, "playerName": "卵", "playerRank": 2, "comment": -3, "snsType": -1})");
  const auto two = record<UserProfileData>(R"({"encodedUid": 2, "snsType": 1})");
  two->snsProfileImage = Bytes{7, 8};
  list->addBlock(one);
  list->addBlock(two);
  list->addBlock(record<UserProfileData>(R"({"encodedUid": 1, "playerName": "たまご"})"));

  // The third addBlock() had the uid of the first, so it replaced that entry in place: there are
  // two players, and the new name stands at the front.
  const auto stored = DataStorage::loadUserBlockData();
  ASSERT_EQ(stored->profiles.size(), 2u);
  EXPECT_EQ(stored->profiles[0]->playerName, "たまご");
  EXPECT_THAT(stored->profiles[1]->snsProfileImage, Optional(ElementsAre(7, 8)));
  EXPECT_EQ(stored->profiles[1]->snsType, 1);
  // The list was loaded anew, so "one" is not the object inside it and is recognised by its uid.
  // The removal is stored at once, as the next load shows.
  EXPECT_TRUE(stored->removeBlock(one));
  EXPECT_FALSE(stored->removeBlock(one));
  EXPECT_FALSE(DataStorage::loadUserBlockData()->containsBlock(1));
  // A file that can't be read gives an empty list instead of an exception.
  stores.write("yolkmote_block", {1, 2, 3});
  EXPECT_TRUE(DataStorage::loadUserBlockData()->profiles.empty());
}

// ---- the settings record ------------------------------------------------------------------

class LocalDataTest : public DataStorageTest {
 protected:
  /// The settings as a version of the program wrote them.
  static Bytes layOut(int32_t version, const std::string& date = "") {
    // Writes the fields in exactly the order in which readExternal() takes them. Later versions
    // only append: the sort type from 1 on, the video count with its date from 2 on, and one more
    // number from 3 on.
    ByteWriter out;
    out.u8(static_cast<uint32_t>(version));
    // Ties the record to the installation that is current when the bytes are laid out.
    out.u32(DataStorage::getHashId());
    out.text("00042");
    out.i32(2 | 4 | 8);
    out.u8(2);  // players with receipts
    // Each player is a uid, the number of his receipts and the receipts themselves.
    for (const int32_t uid : {5, 9}) {
      out.i32(uid);
      out.u8(1);
      out.text("receipt " + std::to_string(uid));
    }
    out.i32(1);  // mails
    LocalMailData mail;
    mail.uniqueKey = 3;
    mail.writeExternal(out);
    out.i32(0);
    for (const char* text : {"push", "ja", "Yolk"}) out.text(text);
    out.i32(1);
    out.text("attribution");
    // Volumes are stored as whole hundredths: 28 is read back as 0.28.
    for (const int32_t volume : {28, 100, 0}) out.i32(volume);
    out.i32(1);  // messages
    out.i32(77);
    LocalMessageData message;
    message.type = MessageData::TYPE_FRIEND;
    message.writeExternal(out);
    out.boolean(true);
    // The count 2 covers the numbers 4 and 6, so getPendingNum(1) is 6 and index 2 gives 0. The 30
    // that follows is already another field.
    out.u8(2);
    for (const int32_t number : {4, 6, 30, 8, 50}) out.i32(number);
    Amf3::write(out, Value::Map{{"1", Bytes{9}}});
    Amf3::write(out, Value::List{"t1"});
    Amf3::write(out, Value::List{});
    Amf3::write(out, Value::Map{{"t1", "Tom"}});
    Amf3::write(out, Value::Map{});
    out.i32(111);
    if (version >= 1) out.u8(2);
    if (version >= 2) {
      out.i32(3);
      out.text(date);
    }
    if (version >= 3) out.i32(222);
    return out.take();
  }
  static Ptr<LocalData> read(const Bytes& bytes) {
    const auto settings = std::make_shared<LocalData>();
    runtime::ByteReader in(bytes);
    settings->readExternal(in);
    // Bytes left over would mean that a field was skipped. An exception from readExternal() passes
    // on to the caller.
    EXPECT_EQ(in.remaining(), 0u);
    return settings;
  }
};

TEST_F(LocalDataTest, ReadsWhatEveryVersionWrote) {
  for (int32_t version = 0; version <= 3; ++version) {
    SCOPED_TRACE(version);
    // The qualified name is needed, because inside its own initialiser "read" already means the
    // new variable.
    const auto read = LocalDataTest::read(layOut(version));
    EXPECT_EQ(read->friendKey, "00042");
    EXPECT_TRUE(read->isNeedDownloadFirstRsrc());
    EXPECT_FALSE(read->isRequestedFirstStoragePermission()) << "this is no Android";
    EXPECT_EQ(read->getOldestReceipt(5), "receipt 5");
    EXPECT_EQ(read->getOldestReceipt(9), "receipt 9");
    EXPECT_EQ(read->getLocalMailData().front()->uniqueKey, 3);
    EXPECT_EQ(read->getOperatorMessageMap().size(), 1u);
    EXPECT_TRUE(read->checkSamePushToken("push"));
    EXPECT_EQ(read->musicVolume, 0.28);
    EXPECT_FALSE(read->isUseSoundPool());
    EXPECT_EQ(read->getPendingNum(1), 6);
    EXPECT_EQ(read->getPendingNum(2), 0);
    EXPECT_THAT(*read->getSnsImageByteArray(1), ElementsAre(9));
    EXPECT_EQ(read->getTwitterName("t1"), "Tom");
    EXPECT_EQ(read->getInterstitialIntervalSecs(), 111);
    EXPECT_EQ(read->getFriendSortType(), version >= 1 ? 2 : 0);
    EXPECT_EQ(read->showedPriorityVideoCount, version >= 2 ? 3 : 0);
    EXPECT_EQ(read->videoAdRewardUpdateTimeSecs, version >= 3 ? 222 : 0);
    ByteWriter out;
    read->writeExternal(out);
    // Only the bytes of version 3 are compared, since the older layouts lack fields that the
    // record now has.
    if (version == 3) {
      EXPECT_EQ(out.bytes(), layOut(3));
    }
  }
  Bytes cut = layOut(3);
  // Records cut off after 0, 7, 14 and more bytes must throw rather than give half-filled
  // settings.
  for (size_t size = 0; size < cut.size(); size += 7)
    EXPECT_THROW(read(Bytes(cut.begin(), cut.begin() + size)), runtime::DataError);
}

TEST_F(LocalDataTest, PriorityVideosAreCountedByTheDay) {
  const runtime::CalendarTime now = runtime::localTime(clock.unixMillis());
  // The stored date is year, month and day with the month counted from 0, so the fifth of March
  // 2024 is "2024 2 5".
  const auto date = [&](int32_t day) {
    return std::to_string(now.year) + " " + std::to_string(now.month - 1) + " " +
           std::to_string(day);
  };
  EXPECT_EQ(read(layOut(3, date(now.day)))->showedPriorityVideoCount, 3);
  // A date other than today's sets the count of 3 back to 0. On the last day of a month day + 1 is
  // no real date, but it still differs from today.
  EXPECT_EQ(read(layOut(3, date(now.day + 1)))->showedPriorityVideoCount, 0);
  EXPECT_TRUE(settings().notEqualShowedPriorityVideoDate());
  settings().setPriorityDate();
  EXPECT_FALSE(settings().notEqualShowedPriorityVideoDate());
  save();
  restart();
  EXPECT_FALSE(settings().notEqualShowedPriorityVideoDate());
  pass(86'400);
  EXPECT_TRUE(settings().notEqualShowedPriorityVideoDate());
}

TEST_F(LocalDataTest, TouchesWaitForTheServer) {
  settings().incrementPendingNum(3);
  settings().addPendingBonusValue(20);
  EXPECT_FALSE(settings().existsPendingNum()) << "before the login";
  EXPECT_FALSE(settings().popPendingNums());
  login();
  EXPECT_TRUE(settings().existsPendingNum());
  EXPECT_EQ(settings().popPendingBonusValues(), 20);
  // One touch at index 3 fills the places before it with zeros. Popping clears the numbers but
  // keeps the four places, as the list after the restart shows.
  EXPECT_THAT(settings().popPendingNums(), Optional(ElementsAre(0, 0, 0, 1)));
  EXPECT_FALSE(settings().existsPendingNum());
  restart();
  EXPECT_EQ(settings().popPendingBonusValues(), 0);
  EXPECT_THAT(settings().popPendingNums(), Optional(ElementsAre(0, 0, 0, 0)));

  settings().incrementPendingFriendTouchEventCount(1, 5);
  settings().incrementPendingFriendTouchEventCount(2, 5);
  settings().incrementPendingFriendTouchEventCount(2, 6);
  settings().incrementPendingFriendTouchEventCount(3, 0);
  // Friend 2 leads with two events worth 5 + 6 = 11. One call hands out that friend and drops the
  // others, so the second call finds nothing.
  const auto money = settings().popPendingFriendTouchEventCounts();
  EXPECT_EQ(money->encodedUid, 2);
  EXPECT_EQ(money->amount, 11);
  EXPECT_FALSE(settings().popPendingFriendTouchEventCounts());
}

TEST_F(LocalDataTest, AdRatesOverwriteFromTheFront) {
  define(R"({"rule": {"bannerCircleSec": 60}})");
  // Half of the 60 seconds of a round go to "d", which gives 30. The time table puts the largest
  // share first, while the plain list keeps the order of the text.
  settings().setBannerAdsRate("b:25,a:25,d:50");
  std::vector<std::string> order;
  for (const auto& share : settings().getBannerAdsTimeRate()) order.push_back(share.company);
  EXPECT_THAT(order, ElementsAre("d", "a", "b"));
  EXPECT_EQ(settings().getbannerAdsTimeCompanyRate("d"), 30);
  // Only the first place is overwritten: "b", "a", "d" becomes "c", "a", "d". The rate of "b" can
  // still be asked for although it has left the list.
  settings().setBannerAdsRate("c:100");
  EXPECT_THAT(settings().getBannerAdsList(), ElementsAre("c", "a", "d"));
  EXPECT_EQ(settings().getBannerAdsRate("b"), 25);
  EXPECT_EQ(settings().getBannerAdsTimeRate().size(), 1u);
  EXPECT_TRUE(settings().getVideoAdsList().empty());
  // A rate that is no number, or that isn't there, counts as 0.
  settings().setVideoAdsRate("x:some,y");
  EXPECT_EQ(settings().getVideoAdsRate("x"), 0);
  EXPECT_EQ(settings().getVideoAdsRate("y"), 0);
}

TEST_F(LocalDataTest, PicturesOfNetworksBecomeTextures) {
  const Bytes png = runtime::Bitmap(3, 2).encodePng();
  Ptr<quorral::Texture> shown;
  settings().setSnsImageByteArray(
      0, png, true, always([&](const Ptr<quorral::Texture>& texture) { shown = texture; }));
  // The texture is made in deferred work, so the callback fires only here. After a restart the
  // stored bytes go the same way, and until then the texture is null.
  runtime::runDeferred();
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown->width(), 3);
  restart();
  EXPECT_EQ(settings().getSnsImageTexture(0), nullptr);
  runtime::runDeferred();
  EXPECT_TRUE(settings().getSnsImageTexture(0));
  // A picture that comes too late doesn't return.
  settings().restorationSnsImageByByteArray();
  // Queues the conversion again, and reset() comes before it can run. Its late result must not
  // fill the emptied settings.
  settings().reset();
  runtime::runDeferred();
  EXPECT_EQ(settings().getSnsImageTexture(0), nullptr);
}

TEST_F(LocalDataTest, OldMessages) {
  ByteWriter out;
  out.i16(2);  // a version without a group
  // 200 doesn't fit into a signed byte, so the length has to be read as unsigned. The book id
  // further down is signed and must stay -5.
  out.u8(200);
  for (int i = 0; i < 200; ++i) out.i16(i);
  out.i32(0);
  out.text("operator");
  out.i16(-5);
  out.u8(11);
  out.text("hello");
  out.i32(60);
  runtime::ByteReader in(out.bytes());
  LocalMessageData message;
  message.readExternal(in);
  EXPECT_EQ(in.remaining(), 0u);
  EXPECT_EQ(message.seq.size(), 200u);
  EXPECT_EQ(message.bookId, -5);
  EXPECT_TRUE(message.checkTargetId(0));
  EXPECT_FALSE(message.checkTargetId(1));
  message.seq = {1, 2};
  message.receiverNames = {"a", "b"};
  EXPECT_EQ(message.toString(), "1,2 " + TimeZoneUtil::getDateTime(60) +
                                    " from:operator, to=a,b, msg:hello, type:11, group:0");

  // write() and read() use another format than readExternal(), and the group is part of it.
  // toString() names the fields, so equal texts stand for equal messages.
  ByteWriter wire;
  message.write(wire);
  LocalMessageData read;
  RecordReader reader(wire.bytes());
  read.read(reader);
  EXPECT_EQ(reader.remaining(), 0u);
  EXPECT_EQ(read.toString(), message.toString());
}

TEST(Amf3, ReadsReferencesAndRefusesWhatItDoesntKnow) {
  const auto read = [](const Bytes& bytes) {
    runtime::ByteReader in(bytes);
    return Amf3::read(in);
  };
  // ["a", "a", [], the same []]
  EXPECT_EQ(read({9, 9, 1, 6, 3, 'a', 6, 0, 9, 1, 1, 9, 2}),
            Value(Value::List{"a", "a", Value::List{}, Value::List{}}));
  // An AMF3 integer has 29 bits with a sign. All of them set means -1 and not 536,870,911.
  EXPECT_EQ(read({4, 0xFF, 0xFF, 0xFF, 0xFF}), Value(-1));
  // The number takes two bytes of seven bits each: 1 * 128 + 0 = 128.
  EXPECT_EQ(read({10, 0x13, 1, 3, 'k', 4, 0x81, 0}), Value(Value::Map{{"k", 128}}));
  // Input that ends early, refers to something never read or claims far more elements than there
  // are bytes must end in DataError.
  for (const Bytes& broken :
       {Bytes{}, {9}, {6, 2}, {8, 1}, {9, 0xFF, 0xFF, 0xFF, 0xFF, 1}, {10, 7, 1}, {12, 9, 1}})
    EXPECT_THROW(read(broken), runtime::DataError);
  Bytes deep;
  // Five thousand arrays, each inside the one before, must end in an error and not in an exhausted
  // stack.
  for (int i = 0; i < 5'000; ++i) deep.insert(deep.end(), {9, 3, 1});
  EXPECT_THROW(read(deep), runtime::DataError);

  ByteWriter out;
  // A length of 20,000 needs three bytes in AMF3, which the short strings above don't reach.
  const Value value = Value::Map{{"long", std::string(20'000, 'x')}, {"n", 0.5}, {"t", true}};
  Amf3::write(out, value);
  EXPECT_EQ(read(out.bytes()), value);
}

}  // namespace
}  // namespace yolkmote
