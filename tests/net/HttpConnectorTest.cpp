/*
 * Plays the server for a connector and checks what it sends, whom it calls back and which dialogs
 * it raises. Tests start requests, read the recorded form and answer by hand, and time moves only
 * through pass(). A session must be opened before packets can be sent or read, because both sides
 * encrypt with the key that the login answer hands over. Numbered answers have to carry the
 * sequence number of their packet. The later tests close a session under a running action and
 * follow the silent login that sends it again.
 */
#include "net/HttpConnector.h"

#include <gmock/gmock.h>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Friends.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/device/LocalUserBlockData.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/ApplicationSettings.h"
#include "net/PacketUtil.h"
#include "net/ResponseMismatchError.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"
#include "support/FakeHttp.h"
#include "support/TestFolder.h"
#include "ui/dialogs/MessageDialog.h"

using namespace yolkmote;
using runtime::always;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Words = TuvServletConstants;

namespace {

const std::string UIID = "0123456789-0123456789-0123456789-012";
constexpr int32_t PING = Words::GENERAL_PING;

/// A connector whose server, clock and dialogs the test plays itself.
class HttpConnectorTest : public testing::Test {
 protected:
  // The clock and the folder are in place before the UIID is stored, and the host pattern is set
  // before the default host is asked for, since that host is made from it.
  HttpConnectorTest() {
    runtime::installClock(&clock_);
    runtime::folders().storage = folder_;
    DataStorage::changeUiidByTakeover(UIID);
    ApplicationSettings::setServletHostPattern("game%03d.test");
    ApplicationSettings::setResourceUrlBase("");
    ConnectorHooks hooks;
    // The connector's timers hang on the same juggler that pass() advances, so without pass() no
    // timeout or resending comes due.
    hooks.clock = frames_;
    // Dialogs are only recorded. The test plays the player by calling choose() with a button
    // index, even long after the dialog came up or a second time.
    hooks.showMessage = [this](int32_t type, const std::string& text, Later<void(int32_t)> chosen) {
      dialogs.push_back({type, text, chosen});
    };
    // Cancelling here frees the connector as the way to the title would, so the tests can go on
    // with another request after a recovery.
    hooks.recover = [this] {
      ++recoveries;
      connector.cancel();
    };
    hooks.isSuspended = [this] { return suspended; };
    hooks.isInputLocked = [this] { return locked; };
    hooks.lockInput = [this](bool locks) { locked = locks; };
    hooks.returnHome = [this] { ++returns; };
    // With slowMasterData the login hangs at this point until the test calls the stored function
    // itself; otherwise it goes on at once.
    hooks.updateMasterData = [this](int32_t version, Later<void()> done) {
      masterData.emplace_back(version, done);
      if (!slowMasterData) done();
    };
    connector.setHooks(hooks);
    connector.setServletHost(ApplicationSettings::getDefaultServletHost());
  }
  // The pattern, the player's data and the storage are static and would leak into the next test.
  // The clock is uninstalled here because clock_ is destroyed right after this body and the
  // installed pointer would dangle.
  ~HttpConnectorTest() override {
    ApplicationSettings::setServletHostPattern(ApplicationSettings::DEFAULT_SERVLET_HOST);
    UserDataWrapper::shutdown();
    DataStorage::shutdown();
    runtime::installClock(nullptr);
  }

  struct Dialog {
    int32_t type;
    std::string text;
    Later<void(int32_t)> choose;
  };

  // Moves time in steps of 10 ms, each with the clock first, then the frame timers, then the
  // connections, so pass(0.03) makes three rounds. Rounding keeps a product that falls just short
  // of a whole number from losing a step.
  void pass(double seconds) {
    for (int32_t left = std::lround(seconds * 100); left > 0; --left) {
      clock_.advance(10);
      frames_->advanceTime(0.01);
      http.update();
    }
  }

  // Extras are a second value straight behind the first. Null extras are left out altogether, so
  // the content then ends after the value.
  static Bytes encode(const Value& value, const Value& extras = {}) {
    ByteWriter out;
    CompatibleDataIO::writeAny(out, value);
    if (!extras.isNull()) CompatibleDataIO::writeAny(out, extras);
    return out.take();
  }
  // Puts one byte in front of the content. Negative codes wrap, so -1 goes out as 255. The same
  // helper writes sequence numbers, which therefore have to fit into a byte as well.
  static Bytes withCode(int32_t code, Bytes content = {}) {
    content.insert(content.begin(), static_cast<uint8_t>(code));
    return content;
  }
  static Bytes plain(const Value& value, const Value& extras = {}) {
    return withCode(Words::RESPONSE_PLAIN, encode(value, extras));
  }
  // Encrypts with the key that openSession() set last, so a session must have been opened before.
  // The code stays readable in front of the ciphertext.
  Bytes enciphered(Bytes content, int32_t code = Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE) const {
    return withCode(code, server_.encrypt(content));
  }
  // The sequence number lies inside the encryption: an answer to packet 181 is the code byte, then
  // the ciphertext of 181, the value and the extras.
  Bytes numbered(int32_t sequence, const Value& value, const Value& extras = {}) const {
    return enciphered(withCode(sequence, encode(value, extras)));
  }

  // A field that wasn't sent gives "(none)", which keeps it apart from one that was sent empty.
  // With fromLast = 1 the search is in the request before the last.
  std::string field(const std::string& name, int32_t fromLast = 0) const {
    for (const auto& [key, value] : request(fromLast).form) {
      if (key == name) return value;
    }
    return "(none)";
  }
  const runtime::HttpRequest& request(int32_t fromLast = 0) const {
    return http.calls().at(http.calls().size() - 1 - fromLast)->request();
  }
  std::string url(int32_t fromLast = 0) const { return request(fromLast).url; }
  // Undoes the Base64 and the encryption of the form field with the server's present key. Requests
  // from before the latest openSession() with another key can't be read this way.
  Ptr<Packet> packet(int32_t fromLast = 0) const {
    const Bytes body = server_.decrypt(runtime::fromBase64(field("e", fromLast)));
    RecordReader reader(body);
    return CompatibleDataIO::read(reader).as<Packet>();
  }

  // The update delivers the answer at once but lets no time pass, so packets that wait in the
  // queue still need a pass() to go out.
  void answer(const Bytes& body) {
    http.answer(body);
    http.update();
  }
  /// Answers the last packet as it was numbered.
  void answerPacket(const Value& value = {}, const Value& extras = {}) {
    answer(numbered(packet()->sequence, value, extras));
  }
  // Answers the entrance request in flight, so a login must already be under way. The server takes
  // the new key first, as the connector may send with it while the answer is being handled. A
  // keyByte of 2 gives a key of sixteen 2s and the id "session2".
  void openSession(uint8_t keyByte = 1) {
    const Bytes key(16, keyByte);
    server_.setKeyBytes(key);
    answer(plain(Value::List{Value::List{14, masterVersion, 1}, "session" + std::to_string(keyByte),
                             key, "http://files.test/"}));
  }
  void login() {
    connector.login({}, "device");
    openSession();
    // A failed ASSERT leaves only this helper; the calling test still runs on.
    ASSERT_FALSE(connector.getSessionId().empty());
  }
  void send(int32_t type, HttpConnector::Callback callback = {}) {
    connector.sendRequest(PacketUtil::create(type), std::move(callback));
  }
  /// Sends a packet whose answer adds its name to `done`.
  void act(const std::string& name, int32_t type = Words::GENERAL_ENTER_SHOP) {
    send(type, always([this, name] { done.push_back(name); }));
  }

  FakeHttp http;
  HttpConnector connector;
  std::vector<Dialog> dialogs;
  std::vector<std::string> done;
  std::vector<std::pair<int32_t, Later<void()>>> masterData;
  int32_t masterVersion = 345;  ///< the server's
  int32_t recoveries = 0, returns = 0;
  bool suspended = false, locked = false, slowMasterData = false;

 private:
  TestFolder folder_;
  runtime::ManualClock clock_;
  Ptr<quorral::Juggler> frames_ = std::make_shared<quorral::Juggler>();
  AESEncryptor server_;
};

// ---- hosts and login -----------------------------------------------------------------------

TEST_F(HttpConnectorTest, HostsBecomeUrls) {
  struct Case {
    const char *host, *entrance, *main, *file, *socket;
  };
  // A bare name gets https on port 8443 for the entrance and http on 8080 for the rest. A given
  // port replaces both, and a given scheme holds for all of them, with wss as the counterpart of
  // https.
  for (const Case& c : std::initializer_list<Case>{
           {"a.test", "https://a.test:8443/ykm/entrance", "http://a.test:8080/ykm/main",
            "http://a.test:8080/ykm/static/f", "ws://a.test:8080/ykm/f"},
           {"a.test:9", "https://a.test:9/ykm/entrance", "http://a.test:9/ykm/main",
            "http://a.test:9/ykm/static/f", "ws://a.test:9/ykm/f"},
           {"https://a.test", "https://a.test/ykm/entrance", "https://a.test/ykm/main",
            "https://a.test/ykm/static/f", "wss://a.test/ykm/f"}}) {
    connector.setServletHost(c.host);
    connector.login({}, "");
    EXPECT_EQ(url(), c.entrance);
    openSession();
    send(PING);
    EXPECT_EQ(url(), c.main);
    answerPacket();
    EXPECT_EQ(connector.getServletResourceUrl("f"), c.file);
    EXPECT_EQ(connector.getWebSocketUrl("f"), c.socket);
  }
}

TEST_F(HttpConnectorTest, LoginOpensASession) {
  int32_t version = 0;
  connector.login(always([&](int32_t told) { version = told; }), "device");
  EXPECT_EQ(field("u"), UIID);
  EXPECT_EQ(field("c"), "20");
  EXPECT_EQ(field("i"), "device");
  EXPECT_EQ(field("l"), "ja");
  EXPECT_EQ(field("n"), "(none)");
  // Before the first session is open, sendRequest throws instead of keeping the packet for later.
  EXPECT_THROW(send(PING), std::exception);
  openSession();
  EXPECT_EQ(version, 345);
  EXPECT_EQ(DataStorage::getLastConnectedServletHost(), "game101.test");
  EXPECT_EQ(ApplicationSettings::getResourceUrl("f"), "http://files.test/f");

  // A key of the wrong length leaves the session as it was.
  connector.login(always([] { FAIL(); }), "device");
  answer(plain(Value::List{Value::List{14, 345, 1}, "other", Bytes(15, 2), nullptr}));
  EXPECT_EQ(connector.getSessionId(), "session1");
  EXPECT_EQ(dialogs.back().text, "?message.error.response_mismatch");
}

TEST_F(HttpConnectorTest, AChosenHostCountsForThisRun) {
  DataStorage::setLastConnectedServletHost("last.test");
  // A pattern without a place for a number goes before the host that was stored as the last one
  // connected.
  ApplicationSettings::setServletHostPattern("http://chosen.test");
  connector.setServletHost(ApplicationSettings::getDefaultServletHost());
  login();
  EXPECT_EQ(url(), "http://chosen.test/ykm/entrance");
  connector.login({}, "");
  http.fail(FakeHttp::Error::Connection);
  http.update();
  // Although a login at chosen.test went through, the stored host is still last.test, and the
  // numbered pattern brings it back.
  ApplicationSettings::setServletHostPattern("game%03d.test");
  EXPECT_EQ(ApplicationSettings::getDefaultServletHost(), "last.test");
}

TEST_F(HttpConnectorTest, LoginTriesTheOtherHosts) {
  DataStorage::setLastConnectedServletHost("last.test");
  connector.setServletHost("last.test");
  connector.login({}, "");
  std::vector<std::string> hosts;
  // Each failure moves the login on to the next host within the same update, so url() names a new
  // one in each round. After the fourth the dialog ends the loop.
  while (dialogs.empty()) {
    hosts.push_back(url());
    http.fail(FakeHttp::Error::Connection);
    http.update();
  }
  EXPECT_THAT(hosts, ElementsAre(HasSubstr("last"), HasSubstr("game101"), HasSubstr("game102"),
                                 HasSubstr("game103")));
  EXPECT_EQ(dialogs[0].type, MessageDialog::TYPE_CONNECTION_ERROR_ATLOGIN);
  dialogs[0].choose(1);
  EXPECT_EQ(recoveries, 0) << "the title is there";
}

TEST_F(HttpConnectorTest, LoginFollowsRedirects) {
  const auto redirect = [&](const std::string& host) {
    answer(plain(Value::List{Value::List{7}, host}));
  };
  connector.login({}, "");
  redirect("b.test");
  EXPECT_THAT(url(), HasSubstr("b.test"));
  EXPECT_EQ(field("n"), "(none)");
  // The second redirect leads back to the host where the login began, and now the form carries n,
  // though empty.
  redirect("game101.test");
  EXPECT_EQ(field("n"), "");
  openSession();
  EXPECT_FALSE(connector.getSessionId().empty());

  connector.login({}, "");
  // By the eleventh redirect at the latest the login must have given up, or a server that points
  // to itself would keep it busy forever.
  for (int i = 0; i < 11; ++i) redirect("b.test");
  EXPECT_EQ(dialogs.back().type, MessageDialog::TYPE_CONNECTION_ERROR_ATLOGIN);
  EXPECT_FALSE(connector.isResponseWaiting());
}

TEST_F(HttpConnectorTest, InstallationIdsAreAskedForAtFiveHosts) {
  std::vector<std::string> ids;
  const auto ask = [&] {
    connector.generateUiid(always([&](const std::string& id) { ids.push_back(id); }));
  };
  ask();
  answer(plain(UIID));
  ask();
  // An id of the wrong form brings up a dialog and isn't handed to the callback, so ids still
  // holds one entry here.
  answer(plain("too short"));
  EXPECT_EQ(dialogs.size(), 1u);
  const size_t before = http.calls().size();
  ask();
  // Five hosts are asked in turn. When none answers, the callback still runs, with an empty id, so
  // the caller isn't left waiting.
  while (ids.size() < 2) {
    http.fail(FakeHttp::Error::Silence);
    http.update();
  }
  EXPECT_THAT(ids, ElementsAre(UIID, ""));
  EXPECT_EQ(http.calls().size() - before, 5u);
}

TEST_F(HttpConnectorTest, QuestionsBeforeTheLoginEndInTime) {
  std::vector<std::string> answers;
  const auto ask = [&](double timeout) {
    connector.getGameSettingVersionWithoutLogin(
        "g", timeout, always([&](const Value& value) { answers.push_back(value.print()); }));
  };
  ask(2);
  answer(plain(Value::List{345, 1}));
  ask(2);
  // 2.1 seconds exceed the limit of 2, so the callback runs without any answer from the server and
  // the connector is free again.
  pass(2.1);
  EXPECT_FALSE(connector.isResponseWaiting());
  EXPECT_EQ(answers.size(), 2u);

  // Its time runs out while another request is in flight, which goes on.
  ask(2);
  http.fail(FakeHttp::Error::Connection);
  http.update();
  connector.login({}, "");
  pass(2.1);
  EXPECT_EQ(answers.size(), 3u);
  openSession();
  EXPECT_FALSE(connector.getSessionId().empty());
}

TEST_F(HttpConnectorTest, NoSecretIsPrinted) {
  testing::internal::CaptureStdout();
  testing::internal::CaptureStderr();
  login();
  send(Words::GENERAL_CHECK_TAKEOVER_CODE);
  answerPacket("CODE12345", Value::List{"menu:1"});
  connector.generateUiid({});
  // An id with one character too many, whose text mustn't turn up in anything printed about it.
  answer(plain(UIID + "x"));
  const std::string printed =
      testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr();
  // Shows that the log really was captured; with empty output the checks for missing secrets would
  // prove nothing.
  EXPECT_THAT(printed, HasSubstr("sendRequest 181"));
  for (const std::string& secret : {UIID, std::string("session1"), std::string("CODE12345")}) {
    EXPECT_THAT(printed, Not(HasSubstr(secret)));
  }
}

// ---- requests ------------------------------------------------------------------------------

TEST_F(HttpConnectorTest, RequestsWaitForTheirTurn) {
  login();
  act("first");
  EXPECT_EQ(packet()->sequence, 181);
  act("second");
  act("third");
  // Time alone doesn't send the second packet. It needs the answer to the first and then a few
  // frames.
  pass(0.1);
  EXPECT_EQ(packet()->sequence, 181);
  answerPacket();
  pass(0.03);
  EXPECT_EQ(packet()->sequence, 182);
  answerPacket();
  pass(0.03);
  answerPacket();
  EXPECT_THAT(done, ElementsAre("first", "second", "third"));
  // The numbers 181 to 183 are used up, so the packets of this loop have 184 to 256. The number is
  // kept in a byte, which is why the last one wraps to 0.
  for (int i = 184; i <= 256; ++i) {
    act("more");
    answerPacket();
  }
  EXPECT_EQ(packet()->sequence, 0);
}

/// The title reports a touched banner while the player moves his game: he can try again at once.
TEST_F(HttpConnectorTest, WhoeverIsRefusedHearsOfIt) {
  login();
  act("banner");
  const size_t calls = http.calls().size();
  const auto hear = always([this](const Value& answer) { done.push_back(answer.print()); });
  // The banner's packet is in flight, so these three are turned down on the spot, each with its
  // own sign of failure: 42, an empty id and null. None of them is queued, as the unchanged number
  // of calls shows.
  connector.useTakeoverCode("CODE12345", "password", UIID, hear);
  connector.generateUiid(always([this](const std::string& id) { done.push_back("id " + id); }));
  connector.getGameSettingVersionWithoutLogin("g", 0, hear);
  EXPECT_THAT(done, ElementsAre("42", "id ", "null"));
  answerPacket();
  pass(1);
  EXPECT_EQ(done.back(), "banner");
  EXPECT_EQ(http.calls().size(), calls);
}

TEST_F(HttpConnectorTest, ALostAnswerIsAskedForAgain) {
  login();
  act("lost");
  const std::string body = field("e");
  http.fail(FakeHttp::Error::Connection);
  // After 7 seconds without an answer the same text goes out on a second connection. Identical
  // ciphertext means an identical sequence number, by which the server can recognise the
  // repetition.
  pass(7.02);
  EXPECT_EQ(field("e"), body);
  EXPECT_EQ(field("e", 1), body);
  // Errors on the second connection don't count.
  answer(withCode(Words::RESPONSE_SESSION_CLOSED));
  EXPECT_TRUE(connector.isResponseWaiting());
  // Together with the 7.02 seconds before, this passes the limit of 18 seconds at which the player
  // is asked.
  pass(11);
  ASSERT_EQ(dialogs.size(), 1u);
  EXPECT_EQ(dialogs[0].type, MessageDialog::TYPE_CONNECTION_ERROR);
  dialogs[0].choose(0);
  EXPECT_EQ(field("e"), body);
  answerPacket();
  EXPECT_THAT(done, ElementsAre("lost"));
  const size_t calls = http.calls().size();
  // The dialog has been used already; a second choice must not send anything or start a new
  // timeout.
  dialogs[0].choose(0);
  pass(20);
  EXPECT_EQ(http.calls().size(), calls);
  EXPECT_EQ(dialogs.size(), 1u);
}

TEST_F(HttpConnectorTest, AnAnswerComesOnce) {
  login();
  act("twice");
  const Bytes received = numbered(181, nullptr);
  pass(7.02);
  // Both connections deliver the same answer in one update, and only one of them may reach the
  // callback.
  http.answer(http.calls().size() - 1, received);
  http.answer(http.calls().size() - 2, received);
  http.update();
  act("next");
  answer(received);  // of the request before
  EXPECT_THAT(done, ElementsAre("twice"));
  EXPECT_TRUE(connector.isResponseWaiting());
  // The late answer to 181 has used up the connection of packet 182, so the true answer can only
  // come over the second connection, opened after 7 seconds.
  pass(7.02);
  answerPacket();
  EXPECT_THAT(done, ElementsAre("twice", "next"));
}

TEST_F(HttpConnectorTest, EveryAnswerEndsTheWaiting) {
  login();
  // The first two are valid without a sequence number and reach their callbacks. The congestion
  // code, a ciphertext too short to hold a vector and an empty body each end in a dialog, which
  // makes two callbacks and three dialogs.
  const std::vector<Bytes> answers = {plain(nullptr),
                                      enciphered(encode(nullptr), Words::RESPONSE_ENCRYPTED),
                                      withCode(Words::RESPONSE_CONGESTION),
                                      withCode(Words::RESPONSE_ENCRYPTED, Bytes(5)),
                                      {}};
  for (const Bytes& received : answers) {
    act("");
    answer(received);
    EXPECT_FALSE(connector.isResponseWaiting());
  }
  const size_t calls = http.calls().size();
  EXPECT_EQ(done.size(), 2u);
  EXPECT_EQ(dialogs.size(), 3u);
  pass(20);
  EXPECT_EQ(http.calls().size(), calls);
  EXPECT_EQ(dialogs.size(), 3u);
}

TEST_F(HttpConnectorTest, CancelLeavesWhatWaits) {
  login();
  act("cancelled");
  act("waits");
  EXPECT_TRUE(connector.cancel());
  // A packet that is merely queued doesn't count as something to cancel, hence false.
  EXPECT_FALSE(connector.cancel());
  pass(0.03);
  EXPECT_EQ(packet()->sequence, 182);
  answerPacket();
  act("next");
  // The queued packet kept its number 182, but the next one has 185 instead of 183: after
  // cancelling, later numbers leave a gap.
  EXPECT_EQ(packet()->sequence, 185);
  answerPacket();
  EXPECT_THAT(done, ElementsAre("waits", "next"));
  pass(20);
  EXPECT_TRUE(dialogs.empty());
}

TEST_F(HttpConnectorTest, WhatWaitsCanBeDropped) {
  login();
  act("cancelled");
  act("dropped");
  connector.login(always([] { FAIL(); }), "device");
  const size_t calls = http.calls().size();
  connector.cancel();
  // cancel() ends just the packet in flight. It takes logOut() to drop the queued packet and the
  // queued login, while the session itself remains usable for the next packet.
  connector.logOut();
  pass(1);
  EXPECT_EQ(http.calls().size(), calls);
  act("next");
  answerPacket();
  EXPECT_THAT(done, ElementsAre("next"));
}

TEST_F(HttpConnectorTest, ALoginWaitsUntilTheConnectorIsFree) {
  login();
  act("request");
  // Unlike generateUiid(), which is turned down while a packet is in flight, a login is queued and
  // sent after the answer.
  connector.login(always([this] { done.push_back("login"); }), "device");
  pass(0.1);
  answerPacket();
  pass(0.1);
  openSession(2);
  EXPECT_THAT(done, ElementsAre("request", "login"));
}

TEST_F(HttpConnectorTest, ARetryLocksTheInputAgainIfItWasLocked) {
  login();
  for (const bool wasLocked : {true, false}) {
    locked = wasLocked;
    act("slow");
    pass(18.1);
    locked = false;  // by the dialog
    dialogs.back().choose(0);
    // The retry restores the lock that held before the dialog, and the answer then releases it in
    // both cases.
    EXPECT_EQ(locked, wasLocked);
    answerPacket();
    EXPECT_FALSE(locked);
  }
}

TEST_F(HttpConnectorTest, ExtrasComeAfterTheCallbackUnlessAskedFor) {
  login();
  connector.setExtraResponseCallback([this](const Value& extra) {
    done.push_back(extra.asText());
    return false;
  });
  act("callback");
  answerPacket(nullptr, Value::List{"a", "b"});
  EXPECT_THAT(done, ElementsAre("callback", "a", "b"));
  done.clear();
  connector.sendRequest(PacketUtil::create(PING), always([this] { done.push_back("callback"); }),
                        {.extrasFirst = true});
  answerPacket(nullptr, Value::List{"a", "b"});
  EXPECT_THAT(done, ElementsAre("a", "b", "callback"));
  done.clear();
  act("callback");
  // Extras that aren't a list spoil the whole answer: the callback doesn't run either, although it
  // would have come before them.
  answerPacket(nullptr, "no list");
  EXPECT_TRUE(done.empty());
  EXPECT_EQ(dialogs.size(), 1u);
}

TEST_F(HttpConnectorTest, AnswersWaitUntilTheGameIsAwake) {
  login();
  suspended = true;
  act("asleep");
  // The answer arrives during the suspension and is kept. It reaches the callback within 0.2
  // seconds after the game wakes up.
  answerPacket();
  pass(1);
  EXPECT_TRUE(done.empty());
  suspended = false;
  pass(0.2);
  EXPECT_THAT(done, ElementsAre("asleep"));
}

TEST_F(HttpConnectorTest, ErrorsAreToldAndLeadToTheTitle) {
  login();
  // A text as the server writes it: two bytes for the length, here 3, then the UTF-8 bytes of one
  // character. Of the codes below just -8 shows it; the others have messages of their own.
  const Bytes text = {0, 3, 0xE5, 0x8D, 0xB5};
  struct Case {
    int32_t code, type;
    std::string message;
  };
  const std::vector<Case> cases = {
      {-1, MessageDialog::TYPE_ERROR, "?message.error.server_internal"},
      {-3, MessageDialog::TYPE_CONNECTION_ERROR_ATLOGIN, "?message.error.maintenance"},
      {-4, MessageDialog::TYPE_ERROR, "?message.error.congestion"},
      {-6, MessageDialog::TYPE_ERROR, "?message.error.response_mismatch"},
      {-8, MessageDialog::TYPE_ERROR, "卵"},
      {-9, MessageDialog::TYPE_ERROR, "?message.error.response_mismatch"},
      {-100, MessageDialog::TYPE_ERROR, "?message.error.server_internal"}};
  for (const Case& c : cases) {
    act("never");
    answer(withCode(c.code, text));
    EXPECT_EQ(dialogs.back().type, c.type);
    EXPECT_EQ(dialogs.back().text, c.message);
    recoveries = 0;
    dialogs.back().choose(1);
    EXPECT_EQ(recoveries, 1);
  }
  // An exception of this type from a callback is treated like an unreadable answer and ends in the
  // same dialog.
  send(PING, always([] { throw ResponseMismatchError("not what was asked for"); }));
  answerPacket();
  EXPECT_EQ(dialogs.back().text, "?message.error.response_mismatch");
  send(PING);
  answer({});
  EXPECT_EQ(dialogs.back().text, "?message.error.response_mismatch");
  EXPECT_FALSE(connector.isLastRequestSuccessed());
  EXPECT_TRUE(done.empty());
}

TEST_F(HttpConnectorTest, ALoginTellsHowManyFollow) {
  const auto followed = std::make_shared<UserProfileData>();
  followed->encodedUid = 7;
  followed->followState = UserProfileData::FOLLOWSTATE_FOLLOW;
  // The fourth entry holds the counts, 5 followers and 2 friends. They are taken as told, not
  // counted from the list of followed players, which has one entry.
  connector.applyLogin(Value::List{std::make_shared<UserData>(), Value::List{followed},
                                   Value::List{0}, Value::List{5, 2}, Value::List{}},
                       true);
  const FriendPart& friends = UserDataWrapper::friendPart();
  EXPECT_TRUE(friends.existsInFollow(7));
  EXPECT_EQ(friends.getNumFollowers(), 5);
  EXPECT_EQ(friends.getNumFriends(), 2);
}

TEST_F(HttpConnectorTest, OnlyAnotherPlayerCostsTheBlockList) {
  const auto logIn = [this](int32_t encodedUid) {
    const auto record = std::make_shared<UserData>();
    record->encodedUid = encodedUid;
    connector.applyLogin(
        Value::List{record, nullptr, Value::List{0}, Value::List{0, 0}, Value::List{}});
  };
  DataStorage::loadUserBlockData()->addBlock(std::make_shared<UserProfileData>());
  // Without the local data it's unknown who played last, and that must not pass for a change of
  // player. The first login as 7 therefore keeps the block list, the second finds the same player,
  // and only 8 empties it.
  DataStorage::resetLocalData();  // they were damaged
  for (int32_t i = 0; i < 2; ++i) logIn(7);
  EXPECT_EQ(DataStorage::loadUserBlockData()->profiles.size(), 1);
  logIn(8);
  EXPECT_TRUE(DataStorage::loadUserBlockData()->profiles.empty());
}

// ---- silent login --------------------------------------------------------------------------

class ReloginTest : public HttpConnectorTest {
 protected:
  void closeSession() { answer(withCode(Words::RESPONSE_SESSION_CLOSED)); }
  // The login data of a player in the order applyLogin() takes it: the record, no followed
  // players, and the lists behind them.
  static Value playerOf(int32_t uid) {
    const auto record = std::make_shared<UserData>();
    record->uid = uid;
    return Value::List{record, nullptr, Value::List{5}, Value::List{1, 2}, Value::List{}};
  }
  // Answers the packet that reloads the player after a new session. Uid 0 fits tests that have
  // applied no other player; a different one would cost the interrupted action.
  void answerRelogin() {
    EXPECT_EQ(packet()->type, Words::GENERAL_RELOGIN);
    answerPacket(playerOf(0));
  }
};

TEST_F(ReloginTest, AClosedSessionLosesNoAction) {
  login();
  slowMasterData = true;
  act("interrupted");
  act("waiting");
  // From here the silent login runs in fixed steps: entrance request, master data, the packet that
  // reloads the player, the interrupted packet again, and then the queue in its old order.
  closeSession();
  act("later");
  EXPECT_THAT(url(), HasSubstr("entrance"));
  openSession(2);
  pass(1);  // nothing goes out before the master data is there
  EXPECT_THAT(url(), HasSubstr("entrance"));
  masterData.back().second();
  answerRelogin();
  EXPECT_EQ(field("s"), "session2");
  // Only the packet that is sent a second time carries this mark; the queued ones go out for the
  // first time and don't.
  EXPECT_TRUE(packet()->relogin);
  answerPacket();
  for (int i = 0; i < 2; ++i) {
    pass(0.03);
    EXPECT_EQ(field("s"), "session2");
    EXPECT_FALSE(packet()->relogin);
    answerPacket();
  }
  EXPECT_THAT(done, ElementsAre("interrupted", "waiting", "later"));
  EXPECT_TRUE(dialogs.empty());
}

TEST_F(ReloginTest, AnActionKeepsItsWays) {
  connector.setExtraResponseCallback([this](const Value& extra) {
    done.push_back(extra.asText());
    return true;
  });
  // Both the order of the extras and the handler for a refusal must survive the second sending.
  // The handler takes the place of the dialog, so none comes up.
  for (const bool isRefused : {false, true}) {
    login();
    connector.sendRequest(
        PacketUtil::create(PING), always([this] { done.push_back("callback"); }),
        {.extrasFirst = true, .refused = always([this] { done.push_back("refused"); })});
    closeSession();
    openSession(2);
    answerRelogin();
    isRefused ? answer(withCode(Words::RESPONSE_INVALID_REQUEST))
              : answerPacket(nullptr, Value::List{"extra"});
  }
  EXPECT_THAT(done, ElementsAre("extra", "callback", "refused"));
  EXPECT_TRUE(dialogs.empty());
}

TEST_F(ReloginTest, WhoIsAnotherPlayerNowLosesTheAction) {
  connector.applyLogin(playerOf(7));
  login();
  act("interrupted");
  closeSession();
  act("later");
  openSession(2);
  // The connector knows player 7, but the reloaded record says 8. The interrupted and the queued
  // action belong to 7, so both are dropped, and the loaded player isn't replaced.
  answerPacket(playerOf(8));
  const size_t calls = http.calls().size();
  pass(20);
  EXPECT_EQ(http.calls().size(), calls);
  EXPECT_EQ(player().getUid(), 7);
  EXPECT_EQ(dialogs.back().text, "?message.error.moved");
  dialogs.back().choose(0);
  EXPECT_EQ(recoveries, 1);
  EXPECT_TRUE(done.empty());
}

TEST_F(ReloginTest, TouchesThatAClosedServerRefusesGoOutWithTheNextPacket) {
  const auto touches = [this] {
    const auto extras = orEmpty(packet()->payloadExtra);
    return extras.empty() ? "" : extras.front();
  };
  const auto& settings = DataStorage::getLocalData();
  struct Case {
    const char* what;
    std::function<void()> before;
    const char* expected;
  };
  const Case cases[] = {
      {"at the first try", [] {}, "send_touch:1,0,2-3-0-0"},
      {"after a lost answer",
       [this] {
         // The first sending may have reached the server although no answer came. Touches sent
         // again could count twice, so none are expected in the next packet.
         pass(18.1);
         dialogs.back().choose(0);
       },
       ""},
      {"after a silent login",
       [this] {
         // The closed session refused the packet, so its touches are still uncounted when the
         // repeated packet meets the closed server.
         closeSession();
         openSession(2);
         answerRelogin();
       },
       "send_touch:1,0,2-3-0-0"},
      {"during a silent login", [this] { closeSession(); }, "send_touch:1,0,2-3-0-0"},
  };
  for (const auto& [what, before, expected] : cases) {
    for (const int32_t code : {Words::RESPONSE_MAINTENANCE, Words::RESPONSE_CONGESTION}) {
      login();
      connector.applyLogin(playerOf(0));
      // One touch for index 0 and two for index 2 give "1,0,2", and the bonus of 3 follows behind
      // the dash, as in "send_touch:1,0,2-3-0-0".
      for (const int32_t index : {0, 2, 2}) settings->incrementPendingNum(index);
      settings->addPendingBonusValue(3);
      act("refused");
      before();
      // In the last case this code answers the entrance request of the silent login, in the others
      // the packet itself.
      answer(withCode(code));
      connector.cancel();
      login();
      connector.applyLogin(playerOf(0));
      act("next");
      EXPECT_EQ(touches(), expected) << what;
      answerPacket();
    }
  }
}

TEST_F(ReloginTest, ASessionMayCloseAgainMeanwhile) {
  login();
  act("interrupted");
  closeSession();
  openSession(2);
  closeSession();  // under the request that reloads the player
  openSession(3);
  answerRelogin();
  EXPECT_EQ(field("s"), "session3");
  // Closing under the reloading packet just started another login, but this is the action's own
  // second failure. It is given up with a dialog, or a server that keeps closing sessions would
  // cause an endless loop.
  closeSession();
  EXPECT_EQ(dialogs.back().text, "?message.error.server_internal");
  EXPECT_FALSE(connector.isResponseWaiting());
  EXPECT_TRUE(done.empty());
}

TEST_F(ReloginTest, GivenUpWithTheRequestOrTheLogin) {
  login();
  slowMasterData = true;
  act("interrupted");
  act("waiting");
  closeSession();
  openSession(2);
  connector.cancel();
  // The master data arrives after the cancelling. This late call must not revive the login, so the
  // next packet out is the one that waited, not a reloading one.
  masterData.back().second();
  pass(0.03);
  EXPECT_EQ(packet()->type, Words::GENERAL_ENTER_SHOP);
  closeSession();
  while (dialogs.empty()) {
    http.fail(FakeHttp::Error::Connection);
    http.update();
  }
  const size_t calls = http.calls().size();
  // While the dialog about the failed login is open, a new packet is queued and stays there. It
  // goes out once the choice has led to the recovery, which cancels the login.
  act("next");
  pass(20);
  EXPECT_EQ(http.calls().size(), calls);
  dialogs.back().choose(1);
  EXPECT_EQ(recoveries, 1);
  pass(0.03);
  closeSession();
  // An entrance answer that demands an update also ends the silent login and drops the interrupted
  // packet. The connector works again after the recovery.
  answer(plain(Value::List{Value::List{Words::ENTRANCE_RESPONSE_NEED_UPDATE}}));
  dialogs.back().choose(0);
  EXPECT_EQ(recoveries, 2);
  act("last");
  answerPacket();
  EXPECT_THAT(done, ElementsAre("last"));
}

TEST_F(ReloginTest, AnActionThatCameTooLateLeadsHome) {
  for (const int32_t type : {Words::GENERAL_ENTER_SHOP, PING}) {
    login();
    act("interrupted", type);
    // The server has moved on to new master data since the action was sent. A refusal now counts
    // as having come too late, and the player is led home instead of to the title.
    ++masterVersion;
    closeSession();
    openSession(2);
    answerRelogin();
    if (type == PING) {
      answerPacket();
      // A ping that succeeds doesn't settle the matter: the first action after it is still treated
      // as too late when it is refused.
      act("after the ping");
    }
    answer(withCode(Words::RESPONSE_INVALID_REQUEST));
    EXPECT_EQ(dialogs.back().text, "?error.msg.timeout");
    dialogs.back().choose(0);
  }
  EXPECT_EQ(returns, 2);
}

}  // namespace
