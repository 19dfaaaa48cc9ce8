/*
 * Runs the server as a process of its own and talks to it over HTTP, mostly through the game's
 * connector and, where a packet has to be late, doubled or broken, through a session opened by
 * hand. install() gets an id, login() a session for it, and loadPlayer() the player, in this
 * order. The server's faults, such as lost answers or closed sessions, are arranged with order(),
 * which also reads the player's record past the connector. The connector's time is the juggler in
 * frames, so its timeouts pass as fast as a test advances it.
 */
#include "support/LocalServer.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/file.h>
#include <sys/socket.h>

#include <filesystem>
#include <thread>

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/YolkmoteDefs.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "net/ApplicationSettings.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"
#include "support/TestFolder.h"

using namespace yolkmote;
using runtime::always;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Words = TuvServletConstants;

namespace {

/// A small package: the server reads its rules from it.
class Package : public TestFolder {
 public:
  // The tests lean on these few entries: creature 5 is the one a new player has placed, there is a
  // comment 1 but no 0, and the rewards 2 and 10 show up in sums of money.
  Package() {
    GameDef def;
    def.version = 7;
    def.rule = std::make_shared<RuleDef>();
    def.rule->touchRewards = {2, 10};
    def.rule->yolkmoteTeamIds = std::vector<int32_t>{5};
    def.commentMap[1] = std::make_shared<CommentDef>();
    auto creature = std::make_shared<YolkmoteDef>();
    creature->id = 5;
    def.yolkmoteMap[5] = creature;
    auto pan = std::make_shared<KitchenwareDef>();
    pan->id = 3;
    pan->type = KitchenwareDef::TYPE_PAN;
    def.kitchenwareMap[3] = pan;
    auto treat = std::make_shared<UsefulDef>();
    treat->id = 1;
    treat->usable = UsefulDef::USABLE_HOME;
    def.usefulMap[1] = treat;
    ByteWriter out;
    CompatibleDataIO::write(out, std::make_shared<GameDef>(def));
    write("rsrc/setting/0.dat", runtime::deflate(out.bytes()));
    write("rsrc/a.txt", {'a'});
  }
};

/// The client and the server, each in its own process, over the network.
class LocalServerTest : public testing::Test {
 protected:
  // The host pattern and the storage folder are global, so they must be set before anything asks
  // for an id or stores one.
  LocalServerTest() : server({.data = folder.place(), .package = package.place()}) {
    ApplicationSettings::setServletHostPattern(server.url());
    runtime::folders().storage = settings;
    ConnectorHooks hooks;
    // The connector measures its waits by frames, which stands still unless a test or wait()
    // advances it.
    hooks.clock = frames;
    hooks.showMessage = [this](int32_t, const std::string& text, Later<void(int32_t)> choose) {
      dialogs.push_back(text);
      chooseInDialog = choose;
    };
    connector.setHooks(hooks);
    connector.setServletHost(server.url());
  }
  // Puts the globals back for the next test. The server member still lives here, so it can be
  // asked whether it outlasted the test and whether a sanitizer wrote a "runtime error" to its
  // log.
  ~LocalServerTest() override {
    ApplicationSettings::setServletHostPattern(ApplicationSettings::DEFAULT_SERVLET_HOST);
    UserDataWrapper::shutdown();
    DataStorage::shutdown();
    EXPECT_TRUE(server.isRunning());
    EXPECT_THAT(server.log(), Not(HasSubstr("runtime error")));
  }

  // Gives up after 20,000 rounds of a millisecond, which are also 20 seconds of the connector's
  // time. The condition is called once more at the end, so it must bear being repeated. A failed
  // assertion leaves this method alone, and the caller runs on.
  void wait(const std::function<bool()>& condition) {
    for (int32_t i = 0; i < 20'000 && !condition(); ++i) {
      runtime::http().update();
      frames->advanceTime(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(condition());
  }

  /// A session beside the game's, and its cipher.
  struct Session {
    std::string id;
    AESEncryptor cipher;
    runtime::HttpForm enclose(const Ptr<Packet>& packet) const {
      ByteWriter out;
      CompatibleDataIO::write(out, packet);
      return enclose(out.bytes());
    }
    runtime::HttpForm enclose(const Bytes& packet) const {
      return {{Words::REQUEST_PARAM_SESSION, id},
              {Words::REQUEST_PARAM_ENCRYPTED, cipher.encryptForBase64(packet)}};
    }
  };
  // Needs install() first, since it enters with the stored id. It leaves the connector's own
  // session out of it, so a test can choose sequence numbers and send the same bytes twice.
  Session openSession() {
    const Bytes answer =
        post("entrance", {{"u", DataStorage::getUiid()}, {"c", "20"}, {"l", "ja"}});
    RecordReader in(answer);
    // The first byte is the answer's code, the one other tests read with front(). The opening
    // itself is not enciphered, as it is what brings the key.
    in.skip(1);
    const Value opening = CompatibleDataIO::read(in);
    Session session{opening.at(1).asText(), {}};
    session.cipher.setKeyBytes(opening.at(2).asBytes());
    return session;
  }
  Bytes post(const std::string& servlet, runtime::HttpForm form) {
    Bytes body;
    const auto call = runtime::http().post(
        server.url() + "/ykm/" + servlet, std::move(form),
        always([&](const runtime::HttpAnswer& answer) { body = answer.body; }));
    wait([&] { return call->ended(); });
    return body;
  }

  void install() {
    std::string id;
    // The id is stored the way a takeover would do it, so login() and openSession() find it in
    // DataStorage.
    connector.generateUiid(always([&](const std::string& given) { id = given; }));
    wait([&] { return !id.empty(); });
    DataStorage::changeUiidByTakeover(id);
  }
  void login() {
    int32_t version = 0;
    connector.login(always([&](int32_t told) { version = told; }), "");
    wait([&] { return version != 0; });
  }
  Value ask(Ptr<Packet> packet) {
    Value answer;
    // A flag of its own is needed because a null Value is a proper answer too, as in FirstStart.
    bool answered = false;
    connector.sendRequest(std::move(packet), always([&](const Value& value) {
                            answer = value;
                            answered = true;
                          }));
    wait([&] { return answered; });
    return answer;
  }
  Value ask(int32_t type, const Value& object = {}) {
    return ask(PacketUtil::createWithObject(type, object));
  }
  Ptr<UserData> loadPlayer() {
    return ask(PacketUtil::createWithIntAndObject(Words::GENERAL_INIT_AT_LOGIN, {0}, "ja"))
        .at(0)
        .as<UserData>();
  }

  // The order matters: the server is started from the places of the folders, so they are built
  // before it and removed after it.
  Package package;
  TestFolder folder, settings;
  LocalServer server;
  Ptr<quorral::Juggler> frames = std::make_shared<quorral::Juggler>();
  HttpConnector connector;
  std::vector<std::string> dialogs;
  Later<void(int32_t)> chooseInDialog;
};

TEST_F(LocalServerTest, FirstStart) {
  install();
  login();
  EXPECT_FALSE(loadPlayer()->doneFirstLogin);
  ask(Words::PACKET_CHECKED_TERMS_OF_SERVICE);
  EXPECT_EQ(ask(Words::GENERAL_PROFILE_NAME, "a").at(0).at(0).asInt(),
            Words::RESPONSE_SET_PLAYERNAME_NOT_ENOUGH);
  auto info = std::make_shared<FirstLoginInfo>();
  info->name = "たまご";
  info->locale = "ja";
  // The request is refused with a null because the package knows no comment 0. With comment 1 the
  // same info goes through.
  EXPECT_TRUE(ask(Words::PACKET_SET_FIRSTLOGIN_INFO, info).isNull()) << "he has no comment 0";
  info->comment = 1;
  EXPECT_TRUE(ask(Words::PACKET_SET_FIRSTLOGIN_INFO, info).at(0).as<UserData>()->doneFirstLogin);

  // All is there again after a restart.
  server.start();
  // The restarted server has the same data folder, so whatever is found now was written to disk
  // before.
  login();
  const auto player = loadPlayer();
  EXPECT_EQ(player->playerName, "たまご");
  EXPECT_EQ(player->placedYolkmoteId, 5);
  EXPECT_TRUE(player->kitchenwareMap.contains(KitchenwareDef::TYPE_PAN));
  EXPECT_TRUE(player->touchInfo->params->empty());
  EXPECT_EQ(ask(Words::HOME_GET_INFO).size(), 5);
}

TEST_F(LocalServerTest, EveryActionIsDoneOnce) {
  install();
  login();
  const int32_t money = loadPlayer()->freeMoney;
  std::vector<int32_t> done;
  for (int32_t i = 0; i < 100; ++i) {
    // Every 25 pings bring one lost answer, one repeated, one closed session and a slow stretch of
    // two pings. With a step of 25 against the 3 below, each fault strikes pings that are waited
    // for and pings that are not.
    if (i % 25 == 3) server.order({{"lose", "1"}});
    if (i % 25 == 8) server.order({{"repeat", "1"}});
    if (i % 25 == 13) server.order({{"close", ""}});
    if (i % 25 == 18) server.order({{"slow", "30"}});
    if (i % 25 == 20) server.order({{"slow", "0"}});
    const auto packet = PacketUtil::create(Words::GENERAL_PING);
    // Two touches in each ping, and the third field, 2 * i, counts the touches sent before it.
    packet->payloadExtra = {"send_touch:1,1-1-" + std::to_string(2 * i) + "-1"};
    connector.sendRequest(packet, always([&done, i] { done.push_back(i); }));
    // Every third ping is not waited for, so the next one is sent while it may still be under way.
    if (i % 3 == 0) continue;
    // The size is i + 1 only if all earlier pings were answered too, those not waited for
    // included.
    const auto answered = [&] { return done.size() == static_cast<size_t>(i) + 1; };
    for (int32_t tries = 0; tries < 300 && !answered(); ++tries) {
      runtime::http().update();
      // Lost answers are asked for again after 7 seconds, which pass here in a blink.
      frames->advanceTime(0.05);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(answered()) << i;
  }
  EXPECT_TRUE(std::is_sorted(done.begin(), done.end()));
  // None of the faults may show: the connector has to get over them without asking the player.
  EXPECT_TRUE(dialogs.empty());
  const auto player = loadPlayer();
  // 100 pings with two touches each. A ping played twice would give more, a lost one less.
  EXPECT_EQ(player->sendTouchCount, 200);
  EXPECT_EQ(player->freeMoney, money + 100 * (2 + 10 + 2));
}

TEST_F(LocalServerTest, AnOldPacketIsNeverPlayedAgain) {
  install();
  const Session session = openSession();
  const auto touch = std::make_shared<Packet>();
  touch->type = Words::GENERAL_PING;
  touch->payloadExtra = {"send_touch:1-0-0-1"};
  touch->sequence = 100;
  // Enclosed once and kept, so that each later post sends the very same bytes.
  const runtime::HttpForm first = session.enclose(touch);
  const Bytes answer = post("main", first);
  // An immediate repeat gets the old answer, byte for byte, and is not played again.
  EXPECT_EQ(post("main", first), answer);
  // Long enough for all sequence numbers to come again.
  for (int32_t i = 1; i <= 256; ++i) {
    // Runs through 1 to 255 and then 0, so number 100 is used a second time. The number alone can
    // therefore not tell that the first packet is old.
    touch->sequence = static_cast<int16_t>(i & 255);
    post("main", session.enclose(touch));
  }
  EXPECT_EQ(post("main", first).front(), static_cast<uint8_t>(Words::RESPONSE_INVALID_REQUEST));
  // The first packet and the 256 after it; neither repeat of the first has counted.
  EXPECT_EQ(server.order({{"record", ""}}).as<UserData>()->sendTouchCount, 257);
}

TEST_F(LocalServerTest, AfterALostSessionTheNextEqualPacketIsNoOldOne) {
  install();
  login();
  server.order({{"hold", "8,1,9"}});
  loadPlayer();
  // Reads the server's own record, as the client's copy would not show what was really played.
  const auto left = [&] {
    return server.order({{"record", ""}}).as<UserData>()->usefulMap.at(1)->num;
  };
  // Makes a new packet at each call, equal to the last in all that is asked. The two below are two
  // wishes, and both must be paid: 9 - 2 = 7.
  const auto use = [] { return PacketUtil::createWithInt(Words::GENERAL_USE_USEFUL, 1); };
  ask(use());
  server.order({{"close", ""}});
  ask(use());
  EXPECT_EQ(left(), 7);

  // This one was played, and only its answer is lost.
  server.order({{"lose", "1"}});
  connector.sendRequest(use());
  // Waits until the packet was played, so that the session is closed after the payment and not
  // before it.
  wait([&] { return left() == 6; });
  server.order({{"close", ""}});
  frames->advanceTime(7);  // until the game sends it again
  // The connector cannot know whether the bomb was used, so it tells the player and does not pay a
  // second time.
  wait([&] { return !dialogs.empty(); });
  EXPECT_EQ(left(), 6);
}

TEST_F(LocalServerTest, WhoeverAsksForWhatIsGoneSinceALostSessionIsLedHome) {
  install();
  login();
  loadPlayer();
  server.order({{"close", ""}});
  ask(Words::GENERAL_PING);
  ask(Words::GENERAL_PING);
  // The pings have a session again by now. From here on the server turns down this one type of
  // request.
  server.order({{"refuse", runtime::toText(Words::GENERAL_ENTER_SHOP)}});
  connector.sendRequest(PacketUtil::create(Words::GENERAL_ENTER_SHOP));
  wait([&] { return !dialogs.empty(); });
  EXPECT_THAT(dialogs, ElementsAre("?error.msg.timeout"));
}

TEST_F(LocalServerTest, ALateCopyOfAnOlderPacketHasNothingPaidTwice) {
  install();
  login();
  server.order({{"hold", "8,1,9"}});
  loadPlayer();
  // Two rounds. left is lowered to 8 and then to 7, so the first sends the played payment before
  // the older packet and the second the other way round.
  for (int32_t left = 9; left > 7;) {
    const Session session = openSession();
    const auto packet = PacketUtil::create(Words::GENERAL_PING);
    const runtime::HttpForm older = session.enclose(packet);
    post("main", older);
    const auto payment = PacketUtil::createWithInt(Words::GENERAL_USE_USEFUL, 1);
    // The payment comes second in its session, after the ping.
    payment->sequence = 1;
    const runtime::HttpForm played = session.enclose(payment);
    post("main", played);
    --left;

    // Both come again after the session is gone, in either order.
    server.order({{"close", ""}});
    post("main", left % 2 ? older : played);
    post("main", left % 2 ? played : older);
    // Now the payment comes in a new session and says so with relogin. It still has to be known as
    // the one already played.
    payment->relogin = true;
    post("main", openSession().enclose(payment));
    EXPECT_EQ(server.order({{"record", ""}}).as<UserData>()->usefulMap.at(1)->num, left);
  }
}

TEST_F(LocalServerTest, AFullDiskIsNoFaultOfTheRequest) {
  install();
  const Session session = openSession();
  const auto touch = std::make_shared<Packet>();
  touch->type = Words::GENERAL_PING;
  touch->payloadExtra = {"send_touch:1-0-0-1"};
  const auto codeOfNext = [&] {
    ++touch->sequence;
    // Bytes are unsigned while the codes may be negative, so the first byte is turned back into a
    // signed one before it is compared.
    return static_cast<int8_t>(post("main", session.enclose(touch)).front());
  };
  EXPECT_EQ(codeOfNext(), Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE);
  server.fillDisk();
  // This code speaks of the server's trouble; calling the request invalid would blame the game.
  // The touch must not count, which is why three packets make a sum of 2.
  EXPECT_EQ(codeOfNext(), Words::RESPONSE_ERROR_OTHERS);
  server.fillDisk(false);
  EXPECT_EQ(codeOfNext(), Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE);
  EXPECT_EQ(server.order({{"record", ""}}).as<UserData>()->sendTouchCount, 2);
}

/// What the server answers to an empty question with these headers.
int64_t statusOf(const std::string& url, const std::vector<std::string>& headers,
                 const std::string& body = "a=b") {
  const std::unique_ptr<CURL, void (*)(CURL*)> request(curl_easy_init(), curl_easy_cleanup);
  // Curl keeps a pointer to this list and copies nothing, so it is freed after the request was
  // performed.
  curl_slist* list = nullptr;
  for (const std::string& header : headers) list = curl_slist_append(list, header.c_str());
  curl_easy_setopt(request.get(), CURLOPT_URL, (url + "/ykm/uiid").c_str());
  // Curl does not copy the body either; it has to live until the request is done. The size is
  // given, so curl need not look for a closing zero.
  curl_easy_setopt(request.get(), CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
  curl_easy_setopt(request.get(), CURLOPT_POSTFIELDS, body.c_str());
  curl_easy_setopt(request.get(), CURLOPT_HTTPHEADER, list);
  // The plus turns the lambda into the plain function pointer that a variadic call needs. It
  // claims every byte as taken, since curl breaks off if the number is smaller, and keeps the
  // answer out of the test's output.
  curl_easy_setopt(
      request.get(), CURLOPT_WRITEFUNCTION,
      +[](char*, size_t size, size_t count, void*) { return size * count; });
  // A refusal such as 403 is a completed request too, so this fails for broken connections and not
  // for a status.
  EXPECT_EQ(curl_easy_perform(request.get()), CURLE_OK);
  curl_slist_free_all(list);
  int64_t status = 0;
  curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
  return status;
}

TEST_F(LocalServerTest, AnswersNoPageOfAnotherSite) {
  // own is host and port, and port keeps its colon, so that it can be put behind another name.
  const std::string url = server.url(), own = url.substr(strlen("http://"));
  const std::string port = own.substr(own.find(':'));
  const struct {
    std::string host, origin;
    int64_t status;
  } cases[] = {{own, "", 200},
               {"localhost" + port, "", 200},
               {"veterans.localhost" + port, "http://veterans.localhost" + port, 200},
               {own, "http://evil.test", 403},
               {own, "null", 403},
               {"evil.test" + port, "", 403},
               {"evil.test" + port, "http://evil.test" + port, 403},
               {"notlocalhost" + port, "", 403}};
  // All cases reach the same server; just the headers differ. A foreign Host is refused even if
  // the Origin agrees with it, and "notlocalhost" shows that the name may not merely end in
  // localhost: a dot has to come before it.
  for (const auto& c : cases) {
    std::vector<std::string> headers = {"Host: " + c.host};
    if (!c.origin.empty()) headers.push_back("Origin: " + c.origin);
    EXPECT_EQ(statusOf(url, headers), c.status) << c.host << " " << c.origin;
  }
}

TEST_F(LocalServerTest, RefusesWhatCouldFillItsMemory) {
  for (const char* header :
       {"Content-Encoding: gzip", "Transfer-Encoding: chunked", "Range: bytes=0-0,0-0"})
    EXPECT_EQ(statusOf(server.url(), {header}), 403) << header;
  constexpr size_t MOST = 16 << 20;
  // 16 << 20 is 16,777,216 bytes, which is still taken, and one byte more is not. The empty
  // "Expect:" keeps curl from asking for leave before it sends a large body.
  EXPECT_EQ(statusOf(server.url(), {"Expect:"}, std::string(MOST, 'a')), 200);
  EXPECT_EQ(statusOf(server.url(), {"Expect:"}, std::string(MOST + 1, 'a')), 413);
}

TEST_F(LocalServerTest, AnswersBesideConnectionsThatSayNothing) {
  const std::string url = server.url();
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(runtime::toInt(url.substr(url.rfind(':') + 1)))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  // A hundred connections that never send a byte. A server that served one after the other would
  // be stuck at the first.
  std::vector<int> silent(100);
  for (int& connection : silent) {
    connection = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  }
  const auto began = std::chrono::steady_clock::now();
  EXPECT_EQ(statusOf(url, {}), 200);
  // The limit shows that the answer did not wait for the silent ones to be given up.
  EXPECT_LT(std::chrono::steady_clock::now() - began, std::chrono::seconds(4));
  for (const int connection : silent) close(connection);
}

/// As ./play starts it.
TEST(OwnPort, EachFolderHasOneServerAndThatItsPort) {
  const TestFolder one, two;
  // The server's program is expected beside the running test, wherever the test was started from.
  const std::string program =
      std::filesystem::read_symlink("/proc/self/exe").parent_path() / "localserver";
  const auto start = [&](const TestFolder& folder) {
    // setsid lets the server outlive the shell that popen() starts. Its errors go to a file, and
    // both folders' servers watch the lock in the first one.
    const std::string command = "setsid --fork " + program + " --data " + folder.place() +
                                " --while " + one.place() + "/lock 2>>" + one.place() + "/log";
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    int32_t port = 0;
    // The server goes on, but nobody is kept waiting for its output.
    EXPECT_EQ(fscanf(output.get(), "listening on port %d\n", &port), 1);
    // The end of the output comes once nobody holds the pipe any more, so a server that kept it
    // open would block here.
    EXPECT_EQ(fgetc(output.get()), EOF);
    return port;
  };
  // The server holds a lock on its port file while it runs, so an exclusive one is granted when it
  // has ended. The file has to be there, as it is not created here.
  const auto awaitEnd = [&] {
    const int locked = open((one.place() + "/port").c_str(), O_RDWR | O_CLOEXEC);
    flock(locked, LOCK_EX);
    close(locked);
  };
  // O_CLOEXEC matters: a server that inherited this descriptor would share the lock and keep
  // itself alive.
  const int lock = open((one.place() + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  flock(lock, LOCK_SH);
  const int32_t port = start(one);
  // A second start finds the first server running and tells its port.
  EXPECT_EQ(start(one), port);
  EXPECT_NE(start(two), port);
  // It ends with the last game, and the next one finds another at the same place.
  flock(lock, LOCK_UN);
  // Waits for the first folder's server, so that the next start cannot meet one that is about to
  // end.
  awaitEnd();
  flock(lock, LOCK_SH);
  EXPECT_EQ(start(one), port);
  close(lock);
  awaitEnd();
  // A game may be gone before its server is ready.
  EXPECT_EQ(start(one), port);
  // Nobody holds the lock now, so the server has told its port and ends by itself.
  awaitEnd();
  const auto mode = std::filesystem::status(one.place() + "/game.sqlite").permissions();
  // The mask 077 covers group and others: neither may have any right to the saved game.
  EXPECT_EQ(mode & std::filesystem::perms(077), std::filesystem::perms::none);
}

TEST_F(LocalServerTest, ComesBackAfterAFall) {
  install();
  login();
  server.stop();
  bool answered = false;
  connector.sendRequest(PacketUtil::create(Words::GENERAL_PING), always([&] { answered = true; }));
  // 200 steps of 0.1 make 20 seconds for the connector in a fraction of that for the test. It must
  // have given up by then, with one dialog for all its tries.
  for (int32_t i = 0; i < 200; ++i) {
    runtime::http().update();
    frames->advanceTime(0.1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_THAT(dialogs, ElementsAre("?message.connection.error"));
  server.start();
  // The first button sends the same request again, and its callback is still the one from above.
  chooseInDialog(0);
  wait([&] { return answered; });
}

TEST_F(LocalServerTest, AccountsMoveToAnotherPhone) {
  install();
  login();
  const int32_t uid = loadPlayer()->uid;
  const std::string old = DataStorage::getUiid();
  const std::string code = ask(Words::GENERAL_REQUEST_TAKEOVER_CODE, "secret").asText();
  EXPECT_EQ(ask(Words::GENERAL_CHECK_TAKEOVER_CODE).asText(), code);
  // Sends the code with a password and the id of the phone that wants the account. Each outcome, a
  // refusal too, is a value and not null, which is what the wait relies on.
  const auto take = [&](const std::string& password, const std::string& uiid) {
    Value result;
    connector.useTakeoverCode(code, password, uiid,
                              always([&](const Value& told) { result = told; }));
    wait([&] { return !result.isNull(); });
    return result;
  };
  EXPECT_EQ(take("wrong", "").at(0).asInt(), Words::TAKEOVER_RESPONSE_INVALID_CODE);
  EXPECT_EQ(take("secret", old).at(0).asInt(), Words::TAKEOVER_RESPONSE_CODE_PUBLISHED_SAME_UIID);
  const Value taken = take("secret", "another");
  ASSERT_EQ(taken.at(0).asInt(), Words::TAKEOVER_RESPONSE_SUCCESS);
  // The answer may have been lost.
  EXPECT_EQ(take("secret", "another"), taken);
  DataStorage::changeUiidByTakeover(taken.at(1).asText());
  login();
  EXPECT_EQ(loadPlayer()->uid, uid);
  // The code can be repeated until the account was used under its new id; the login above ends it.
  EXPECT_EQ(take("secret", "another").at(0).asInt(), Words::TAKEOVER_RESPONSE_INVALID_CODE);
}

TEST_F(LocalServerTest, AVeteranHasDoneTheTutorial) {
  install();
  server.order({{"now", "1800000000000"}, {"player", DataStorage::getUiid()}, {"veteran", ""}});
  login();
  // The client says that its own clock stands at 100. The server answers how far it is ahead of
  // that, hence the 100 taken off below.
  const Value answer =
      ask(PacketUtil::createWithIntAndObject(Words::GENERAL_INIT_AT_LOGIN, {100}, "en"));
  connector.applyLogin(answer);
  const UserDataWrapper& player = UserDataWrapper::wrapper();
  EXPECT_TRUE(player.isCompletedTutorial());
  EXPECT_EQ(player.getPlacedYolkmoteId(), 5);
  // applyLogin() fills the local data as well as the wrapper, and both must name the same player.
  EXPECT_EQ(DataStorage::getLocalData()->playerName, player.getPlayerName());
  EXPECT_EQ(answer.at(2).at(0).asInt(),
            TimeZoneUtil::epochMillisToOffsetSecs(1'800'000'000'000) - 100);
}

TEST_F(LocalServerTest, NamesANewerMasterData) {
  install();
  login();
  std::vector<std::string> extras;
  connector.setExtraResponseCallback([&](const Value& extra) {
    // An extra is either a text or a list that begins with one. Others than the two kinds looked
    // for here are passed over.
    const std::string key = extra.isList() ? extra.at(0).toText() : extra.toText();
    if (key.starts_with("reload") || key.starts_with("yolkmote")) extras.push_back(key);
    return true;
  });
  ask(Words::GENERAL_PING);
  // Whatever the first ping brought belongs to the login, and just the news of version 9 is to be
  // counted.
  extras.clear();
  server.order({{"version", "9"}});
  ask(Words::GENERAL_PING);
  ask(Words::GENERAL_PING);
  // Two pings, but one telling: the second must not repeat it.
  EXPECT_THAT(extras, ElementsAre("yolkmote:", "reload_setting:9"));

  const auto fetch = [&](const std::string& path) {
    runtime::HttpAnswer answer;
    const auto call = runtime::http().get(
        connector.getServletResourceUrl(path),
        always([&](const runtime::HttpAnswer& received) { answer = received; }));
    wait([&] { return call->ended(); });
    return answer;
  };
  // An older version or another language in the name still gets the setting of today, version 9.
  for (const char* version : {"9", "7", "fr.9"}) {
    const Bytes file = fetch(std::string("setting/setting.dat.") + version + ".20").body;
    EXPECT_EQ(GameSetting::decode(file)->version, 9) << version;
  }
  // The package has no rsrc_en, so the file comes from rsrc. A path that climbs out of the package
  // finds nothing.
  EXPECT_EQ(fetch("rsrc_en/a.txt").body, Bytes{'a'});
  EXPECT_EQ(fetch("../../../../../../etc/passwd").status, 404);

  Package newer;
  newer.write("rsrc/b.txt", {'b'});
  // The new package lacks the old file, so the server can have it from the earlier one alone.
  std::filesystem::remove(newer.place() + "/rsrc/a.txt");
  server.order({{"publish", newer.place()}});
  EXPECT_EQ(fetch("rsrc/b.txt").body, Bytes{'b'});
  EXPECT_EQ(fetch("rsrc/a.txt").body, Bytes{'a'}) << "older games still show it";
}

/// Run it with --gtest_repeat for longer: each round throws other packets.
TEST_F(LocalServerTest, StandsBrokenPackets) {
  install();
  login();
  const auto drawByte = [] { return static_cast<uint8_t>(runtime::random() * 256); };
  const auto drawTo = [](size_t limit) { return static_cast<size_t>(runtime::random() * limit); };
  const Session session = openSession();

  const auto packet = PacketUtil::createWithIntAndObject(Words::PACKET_DONE_NOTICE_GUIDE, {3, 4},
                                                         std::make_shared<FirstLoginInfo>());
  packet->payloadExtra = {"send_touch:1,1-1-0-1", "send_drop:1,2,3,4"};
  constexpr int32_t PACKETS = 1500;
  int32_t answers = 0;
  for (int32_t i = 0; i < PACKETS; ++i) {
    packet->sequence = static_cast<int16_t>(i & 255);
    ByteWriter good;
    CompatibleDataIO::write(good, packet);
    Bytes body = good.take();
    // Up to five bytes are changed, sometimes none, so sound packets are mixed with the broken
    // ones. Every fourth is cut short as well.
    for (size_t change = drawTo(6); change > 0; --change) body[drawTo(body.size())] = drawByte();
    if (i % 4 == 0) body.resize(drawTo(body.size()));
    std::string enciphered = session.cipher.encryptForBase64(body);
    // This damage comes after the enciphering, so it strikes the Base64 text; the changes above
    // reach the reader of packets.
    if (i % 9 == 0) enciphered[drawTo(enciphered.size())] = static_cast<char>(drawByte());
    static const std::vector<std::string> servlets = {"entrance", "uiid", "takeover", "direct",
                                                      "report"};
    const std::string servlet = i % 10 == 0 ? servlets[drawTo(servlets.size())] : "main";
    const std::string noise(drawTo(40), static_cast<char>(drawByte()));
    runtime::http().post(server.url() + "/ykm/" + servlet,
                         {{"s", session.id},
                          {"e", enciphered},
                          {"u", noise},
                          {"t", noise},
                          {"pwt", noise},
                          {"d", noise},
                          {"c", "20"},
                          {"l", "ja"},
                          {"log", "x"}},
                         always([&](const runtime::HttpAnswer& answer) {
                           ++answers;
                           EXPECT_TRUE(answer.ok()) << answer.message;
                         }));
    // Lets at most 16 requests gather before all of them must be answered.
    if (i % 16 == 0) wait([&] { return answers == i + 1; });
  }
  // The callbacks write to a local variable, so none may be left open when the test ends.
  wait([&] { return answers == PACKETS; });
  // The proof that the server still works: the connector gets a session and the player can be
  // read.
  login();
  loadPlayer();
}

}  // namespace
