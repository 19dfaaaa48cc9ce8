/*
 * Runs the real server as a child process and talks to it over HTTP. start() forks it with its
 * output in a log file and reads the port from there. Orders, packets and takeovers all go through
 * send(), which blocks until the answer is there and throws when it isn't a plain one.
 */
#include "support/LocalServer.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/CurlHttpClient.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Text.h"

using yolkmote::CompatibleDataIO;

namespace {

constexpr auto STEP = std::chrono::milliseconds(2);
// With the step above, 240 seconds.
constexpr int32_t STEPS_AT_MOST = 120'000;

/// What the child does instead of returning: it ends with the test, whatever ends that.
[[noreturn]] void run(const std::string& log, char* const* arguments) {
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  const int output = open(log.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  // The copies stay open in the server, while the descriptor itself closes with execv.
  dup2(output, STDOUT_FILENO);
  dup2(output, STDERR_FILENO);
  signal(SIGXFSZ, SIG_IGN);  // a full disk ends no program
  // The phone's disk may be full.
  const rlimit everything = {RLIM_INFINITY, RLIM_INFINITY};
  // The child inherits the limit on file sizes from the test, which may have lowered it.
  setrlimit(RLIMIT_FSIZE, &everything);
  execv(arguments[0], arguments);
  // Ends the child without running the test program's own exit handlers.
  _exit(1);
}

}  // namespace

LocalServer::LocalServer(Settings settings) : settings_(std::move(settings)) {
  start();
}

// Also serves as a restart: a running server is killed first, and the new one is given the port
// the last one announced, so addresses stay valid.
void LocalServer::start() {
  stop();
  // The server's program lies beside the test's own.
  const auto tests = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  std::vector<std::string> words = {tests / "localserver",
                                    "--port",
                                    std::to_string(port_),
                                    "--data",
                                    settings_.data,
                                    "--package",
                                    settings_.package,
                                    "--seed",
                                    std::to_string(settings_.seed),
                                    "--control"};
  std::vector<char*> arguments;
  // The pointers lead into the words, so the list must be complete before and stay unchanged until
  // the fork.
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  std::filesystem::create_directories(settings_.data);
  const std::string log = settings_.data + "/" + LOG;
  // An old log would announce a port before the new server listens.
  std::filesystem::remove(log);
  process_ = fork();
  if (process_ == 0) run(log, arguments.data());
  waitForPort();
}

void LocalServer::waitForPort() {
  const std::string announced = "listening on port ";
  // Stops early when the child has ended, so a server that fails at once isn't waited for.
  for (int32_t i = 0; i < STEPS_AT_MOST && isRunning(); ++i) {
    const std::string text = log();
    const size_t place = text.find(announced);
    // Without the line break at the end, the number might be only half written.
    if (place != std::string::npos && text.ends_with('\n')) {
      port_ = runtime::toInt(text.substr(place + announced.size()));
      return;
    }
    std::this_thread::sleep_for(STEP);
  }
  throw std::runtime_error("the local server does not start: " + log());
}

void LocalServer::stop() {
  if (!isRunning()) return;
  kill(process_, SIGKILL);
  // Collects the killed child, so that it doesn't remain as a zombie.
  waitpid(process_, nullptr, 0);
  process_ = 0;
}

bool LocalServer::isRunning() {
  // A child that ended by itself is collected here and forgotten, so its number isn't used for a
  // later kill.
  if (process_ > 0 && waitpid(process_, nullptr, WNOHANG) == process_) process_ = 0;
  return process_ > 0;
}

void LocalServer::fillDisk(bool full) {
  constexpr rlim_t LESS_THAN_A_PAGE = 4000;
  // Only the soft limit is lowered. The hard one stays unlimited, so the disk can be emptied
  // again.
  const rlimit size = {full ? LESS_THAN_A_PAGE : RLIM_INFINITY, RLIM_INFINITY};
  prlimit(process_, RLIMIT_FSIZE, &size, nullptr);
}

std::string LocalServer::log() const {
  const auto text = runtime::Folder(settings_.data).read(LOG);
  return text ? std::string(text->begin(), text->end()) : "";
}

runtime::Value LocalServer::order(runtime::HttpForm orders) const {
  return send("control", std::move(orders));
}

runtime::Value LocalServer::send(const std::string& servlet, runtime::HttpForm form) const {
  runtime::CurlHttpClient client;
  runtime::Bytes answer;
  const auto call =
      client.post(url() + "/ykm/" + servlet, std::move(form),
                  runtime::always([&](const runtime::HttpAnswer& given) { answer = given.body; }));
  for (int32_t i = 0; i < 4 * STEPS_AT_MOST && !call->ended(); ++i) {
    client.update();
    // Dividing by 4.0 keeps the half millisecond, which whole milliseconds would round to 0. Four
    // times the steps make the same 240 seconds.
    if (!call->ended()) std::this_thread::sleep_for(STEP / 4.0);
  }
  // The answer is also empty when the call failed or never ended.
  if (answer.empty() || answer[0] != yolkmote::TuvServletConstants::RESPONSE_PLAIN) {
    const std::string printed = log();
    // The search begins before the final line break, so this is the last whole line: "b" of "a",
    // "b".
    throw std::runtime_error("an order was refused; the server's last words: " +
                             printed.substr(printed.rfind('\n', printed.size() - 2) + 1));
  }
  yolkmote::RecordReader in(answer);
  // Passes over the byte that marks a plain answer.
  in.skip(1);
  return CompatibleDataIO::read(in);
}

runtime::Value LocalServer::ask(const std::string& uiid,
                                const runtime::Ptr<yolkmote::Packet>& packet) const {
  runtime::ByteWriter out;
  CompatibleDataIO::write(out, packet);
  return order({{"player", uiid}, {"ask", runtime::toBase64(out.bytes())}});
}

void LocalServer::takeOver(const std::string& code, const std::string& password,
                           const std::string& uiid) const {
  using Words = yolkmote::TuvServletConstants;
  // The answer isn't needed, but a refusal still throws.
  send("takeover", {{Words::REQUEST_PARAM_TAKEOVER, code},
                    {Words::REQUEST_PARAM_TAKEOVER_PASSWORD, password},
                    {Words::REQUEST_PARAM_UIID, uiid}});
}
