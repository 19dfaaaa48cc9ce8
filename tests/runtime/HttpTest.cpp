/*
 * Runs the HTTP client against a small server on the loopback address that sends raw text picked
 * by the test, so that cut, looping and silent answers can be had at will. The server works on its
 * own thread, while the client is driven from the test by update(). A test therefore asks first,
 * then calls updateUntil() until its callbacks have noted enough in local variables, and only then
 * compares. The last test uses no network: a fake takes the client's place and is told how each
 * call ends.
 */
#include "platform/runtime/Http.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <map>
#include <thread>

#include "platform/runtime/Clock.h"
#include "platform/runtime/CurlHttpClient.h"
#include "support/FakeHttp.h"

namespace runtime {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;
using Error = HttpAnswer::Error;

/// Answers each connection with the raw text that belongs to the asked path. For a path that it
/// doesn't know it keeps the connection open and says nothing.
class RawServer {
 public:
  using Answers = std::map<std::string, std::string>;

  explicit RawServer(Answers answers)
      : answers_(std::move(answers)), listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    // The port is still 0 here, so the system picks a free one; getsockname() then writes it back
    // into address for the url.
    bind(listener_, reinterpret_cast<sockaddr*>(&address), length);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &length);
    listen(listener_, 64);
    url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    // Started last, because serve() uses the listening socket and the answers from the other
    // thread.
    thread_ = std::thread([this] { serve(); });
  }
  ~RawServer() {
    // The shutdown makes the waiting accept() fail, which ends serve(). Only after the join may
    // the sockets be closed and silent_ be read, since the thread uses both.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
    for (const int connection : silent_) close(connection);
  }

  std::string url(const std::string& path) const { return url_ + path; }

 private:
  void serve() {
    for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) {
      std::string request;
      char buffer[4096];
      // The form of the test's POST ends in "end".
      while (!(request.starts_with("GET") ? request.ends_with("\r\n\r\n")
                                          : request.ends_with("end"))) {
        const ssize_t count = recv(connection, buffer, sizeof buffer, 0);
        // The peer has closed or failed. What came so far is still looked up, and an empty request
        // finds no answer.
        if (count <= 0) break;
        request.append(buffer, count);
      }
      // In "GET /a.png HTTP/1.1" the path starts at 4 and ends before the blank at 10. Without any
      // blank, npos + 1 gives 0 and the whole text is taken as the path.
      const size_t path = request.find(' ') + 1;
      const auto answer = answers_.find(request.substr(path, request.find(' ', path) - path));
      if (answer == answers_.end()) {
        // Kept until the destructor, since closing it now would look like an ended answer and not
        // like silence.
        silent_.push_back(connection);
        continue;
      }
      // The answer "echo" sends the request back as the body, which shows a test exactly what the
      // client wrote.
      const std::string text =
          answer->second == "echo" ? "HTTP/1.0 200 OK\r\n\r\n" + request : answer->second;
      // The client may hang up in the middle of a long answer; without the flag that would raise
      // SIGPIPE and end the whole test program.
      send(connection, text.data(), text.size(), MSG_NOSIGNAL);
      // For an answer without Content-Length this close is what marks the end of the body.
      close(connection);
    }
  }

  Answers answers_;
  std::vector<int> silent_;
  int listener_;
  std::string url_;
  std::thread thread_;
};

// Drives the client until done() holds or 20 seconds have passed. It reads the steady clock
// directly, so the limit also works while a ManualClock stands still. A failed assertion leaves
// only this helper, not the calling test.
void updateUntil(HttpClient& client, const std::function<bool()>& done) {
  const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!done() && std::chrono::steady_clock::now() < deadline) {
    client.update();
    std::this_thread::yield();
  }
  ASSERT_TRUE(done());
}

std::string text(const Bytes& body) {
  return {body.begin(), body.end()};
}

TEST(Http, AnswersAndErrors) {
  const RawServer server({
      {"/a.png", "HTTP/1.0 200 OK\r\nContent-Length: 4\r\n\r\nbody"},
      {"/gone", "HTTP/1.0 404 Not Found\r\n\r\nno such file"},
      {"/moved", "HTTP/1.0 302 Found\r\nLocation: /a.png\r\n\r\nelsewhere"},
      {"/out", "HTTP/1.0 302 Found\r\nLocation: file:///etc/passwd\r\n\r\n"},
      {"/cut", "HTTP/1.0 200 OK\r\nContent-Length: 9\r\n\r\nbody"},
      {"/loop", "HTTP/1.0 302 Found\r\nLocation: /loop\r\n\r\n"},
  });
  // An error doesn't wipe what came before it: /cut promises 9 bytes and sends 4, and the callback
  // still gets status 200 and those 4 bytes. The redirects that fail keep their 302. The field
  // from is compared with the end of the final url, so an empty one fits any url.
  const struct {
    std::string url;
    Error error;
    int32_t status;
    std::string body, from;
  } cases[] = {
      {server.url("/a.png"), Error::None, 200, "body", "/a.png"},
      {server.url("/gone"), Error::Status, 404, "no such file", "/gone"},
      {server.url("/moved"), Error::None, 200, "body", "/a.png"},
      {server.url("/out"), Error::Connection, 302, "", ""},
      {server.url("/cut"), Error::Connection, 200, "body", "/cut"},
      {server.url("/loop"), Error::Connection, 302, "", "/loop"},
      {"file:///etc/passwd", Error::Connection, 0, "", ""},
      {"http://127.0.0.1:1/", Error::Connection, 0, "", ""},
      {"nonsense://", Error::Connection, 0, "", ""},
  };
  CurlHttpClient client;
  size_t answered = 0;
  for (const auto& expected : cases) {
    client.get(expected.url, always([&](const HttpAnswer& answer) {
                 ++answered;
                 EXPECT_EQ(answer.error, expected.error) << expected.url << ": " << answer.message;
                 EXPECT_EQ(answer.status, expected.status) << expected.url;
                 EXPECT_EQ(text(answer.body), expected.body) << expected.url;
                 EXPECT_THAT(answer.url, EndsWith(expected.from));
               }));
  }
  EXPECT_EQ(answered, 0u) << "no answer comes inside the call that asks";
  updateUntil(client, [&] { return answered == std::size(cases); });
}

TEST(Http, AnAnswerWithoutEndStops) {
  // 64 << 20 is 67,108,864 bytes. The server sends one byte more and no Content-Length, so the
  // client can notice the excess only while it receives.
  constexpr size_t MOST = 64 << 20;
  const RawServer server({{"/endless", "HTTP/1.0 200 OK\r\n\r\n" + std::string(MOST + 1, 'x')}});
  CurlHttpClient client;
  std::optional<HttpAnswer> answer;
  client.get(server.url("/endless"), always([&](const HttpAnswer& it) { answer = it; }));
  updateUntil(client, [&] { return answer.has_value(); });
  EXPECT_EQ(answer->error, Error::Connection);
  EXPECT_LE(answer->body.size(), MOST);
}

TEST(Http, NoProxyIsAskedForThisMachine) {
  const RawServer server(RawServer::Answers{{"/a", "HTTP/1.0 200 OK\r\n\r\nbody"}});
  // This is the address that ends in a connection error in the table above, so a body can arrive
  // only if the client goes past the proxy.
  setenv("http_proxy", "http://127.0.0.1:1", 1);
  for (const char* named : {"", "elsewhere.test", "*"}) {
    setenv("no_proxy", named, 1);
    // A new client for each round meets the variables as they were just set.
    CurlHttpClient client;
    std::optional<HttpAnswer> given;
    client.get(server.url("/a"), always([&](const HttpAnswer& answer) { given = answer; }));
    updateUntil(client, [&] { return given.has_value(); });
    EXPECT_EQ(text(given->body), "body") << named;
  }
  // The environment belongs to the process, so later tests would inherit the dead proxy.
  unsetenv("http_proxy");
  unsetenv("no_proxy");
}

TEST(Http, PostsAFormAndLetsCallbacksAskAnew) {
  const RawServer server(RawServer::Answers{{"/ykm/main", "echo"}});
  CurlHttpClient client;
  std::string echo;
  client.post(server.url("/ykm/main"), {{"s", "a b&c=卵"}, {"n", ""}, {"e", "end"}},
              always([&](const HttpAnswer&) {
                // Asks from inside a callback, so the client must bear a new call while it is
                // handing out an answer.
                client.get(server.url("/ykm/main"),
                           always([&](const HttpAnswer& answer) { echo += text(answer.body); }));
              }));
  client.post(server.url("/ykm/main"), {{"s", "a b&c=卵"}, {"n", ""}, {"e", "end"}},
              always([&](const HttpAnswer& answer) { echo += text(answer.body); }));
  updateUntil(client, [&] { return echo.find("GET /ykm/main") != std::string::npos; });
  EXPECT_THAT(echo, HasSubstr("POST /ykm/main HTTP/1.1\r\n"));
  // A blank becomes %20 and not a plus sign, the separators inside a value are escaped, 卵 becomes
  // its three UTF-8 bytes, and an empty value keeps its name and equals sign.
  EXPECT_THAT(echo, HasSubstr("\r\n\r\ns=a%20b%26c%3D%E5%8D%B5&n=&e=end"));
}

TEST(Http, SilentServersEndAndCancelledCallsStayQuiet) {
  ManualClock clock;
  // Silence is measured with this clock, so 20 seconds pass without waiting.
  installClock(&clock);
  const RawServer server(RawServer::Answers{{"/a", "HTTP/1.0 200 OK\r\n\r\nbody"}});
  CurlHttpClient client;
  std::vector<Error> errors;
  const auto note = always([&](const HttpAnswer& answer) { errors.push_back(answer.error); });
  // More downloads than run at once: the last ones must get their turn, and their own 20 seconds.
  std::vector<Ptr<HttpCall>> silent;
  for (int i = 0; i < 8; ++i) silent.push_back(client.get(server.url("/silent"), note));
  client.get(server.url("/a"), note);
  client.post(server.url("/a"), {{"e", "end"}}, note);
  updateUntil(client, [&] { return errors.size() == 1; });
  EXPECT_THAT(errors, ElementsAre(Error::None)) << "a POST waits for no download";

  // The seven cancelled calls add nothing to errors, but make room for the GET of /a that was
  // waiting behind them. silent[0] is left to run into its limit.
  for (int i = 1; i < 8; ++i) silent[i]->cancel();
  updateUntil(client, [&] { return errors.size() == 2; });
  // The clock hasn't moved before this, so silent[0] is now 1 ms short of 20,000 and must still be
  // open.
  clock.advance(19'999);
  client.update();
  EXPECT_FALSE(silent[0]->ended());
  clock.advance(1);
  client.update();
  EXPECT_THAT(errors, ElementsAre(Error::None, Error::None, Error::Silence));
  installClock(nullptr);
}

TEST(Http, TheFakeAnswersWhatTheTestSays) {
  FakeHttp fake;
  std::string got;
  http().get("http://host/a", always([&](const HttpAnswer& answer) { got += text(answer.body); }));
  http().post("http://host/b", {{"u", "1"}},
              always([&](const HttpAnswer& answer) { got += std::to_string(answer.status); }));
  EXPECT_EQ(fake.last().request().form[0].second, "1");
  fake.answer(0, {'x'});
  // No call is named here; it is the later one, the post, that fails, as the 503 after the x
  // shows.
  fake.fail(Error::Status, 503);
  // Settling a call runs no callback yet; that is left to update(), as with the real client.
  EXPECT_EQ(got, "");
  fake.update();
  EXPECT_EQ(got, "x503");
}

}  // namespace
}  // namespace runtime
