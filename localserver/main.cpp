#include <fcntl.h>
#include <malloc.h>
#include <netinet/in.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <random>
#include <thread>

#include "localserver/PortFile.h"
#include "localserver/Server.h"

namespace {

using yolkmote::server::Form;
using yolkmote::server::PortFile;
using yolkmote::server::Server;

constexpr int32_t FIRST_PORT = 8101;

/// Each game holds a shared lock on the file. The server's own lock lasts to its end, so that a
/// game which starts just then waits, and starts another server.
void endWithTheLastGame(const std::string& lockFile, Server& server) {
  const int file = open(lockFile.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) throw std::runtime_error("can't open " + lockFile);
  std::thread([file, &server] {
    if (flock(file, LOCK_EX) == 0) server.stop();
  }).detach();
}

/// The last line on the standard output: whoever waits for the port reads to its end.
void announce(int32_t port) {
  std::printf("listening on port %d\n", port);
  std::fflush(stdout);
  dup2(STDERR_FILENO, STDOUT_FILENO);
}

/// The server itself can't try: newer versions of its library bind no other port after a failure.
bool isFree(int32_t port) {
  const int tried = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const int yes = 1;
  setsockopt(tried, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  const sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  const bool bound = bind(tried, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  close(tried);
  return bound;
}

/// The port of last time, or another if a stranger has that now.
int32_t bindOwnPort(Server& server, PortFile& file) {
  const int32_t usual = file.port() > 0 ? file.port() : FIRST_PORT;
  const int32_t port = server.bind(isFree(usual) ? usual : 0);
  file.write(port);
  return port;
}

/// localserver --data FOLDER [--port N] [--package FOLDER] [--seed N] [--country N] [--control]
///             [--while LOCK_FILE] [--order NAME=TEXT]...
/// Without a port it chooses its own; where a server plays on that data already, it tells the port
/// of that one and ends.
int run(int argc, char** argv) {
  Server::Settings settings;
  std::string port, seed, country, lockFile;
  Form orders;
  const std::map<std::string, std::string*> options = {
      {"--port", &port}, {"--data", &settings.data}, {"--package", &settings.package},
      {"--seed", &seed}, {"--country", &country},    {"--while", &lockFile}};
  for (int i = 1; i < argc; ++i) {
    const std::string name = argv[i];
    if (name == "--control") {
      settings.takesOrders = true;
    } else if (name == "--order" && i + 1 < argc) {
      const std::string order = argv[++i];
      const size_t equals = std::min(order.find('='), order.size());
      orders.emplace_back(order.substr(0, equals),
                          order.substr(std::min(equals + 1, order.size())));
    } else if (options.contains(name) && i + 1 < argc) {
      *options.at(name) = argv[++i];
    } else {
      throw std::runtime_error("unknown option " + name);
    }
  }
  if (settings.data.empty()) throw std::runtime_error("--data must name a folder");
  if (!country.empty()) settings.country = std::stoi(country);
  // Requests take turns on many threads. With memory of its own, each would fetch anew what the
  // players of a request take, and give it all back.
  mallopt(M_ARENA_MAX, 1);
  // An installation id is all that a login needs.
  umask(S_IRWXG | S_IRWXO);
  std::filesystem::create_directories(settings.data);
  std::optional<PortFile> portFile;
  if (port.empty() && portFile.emplace(settings.data).isTaken()) {
    announce(portFile->port());
    return 0;
  }
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  const auto chance = seed.empty() ? std::random_device()() : std::stoul(seed);
  runtime::seedRandom(static_cast<uint32_t>(chance));
  Server server(settings);
  const int32_t bound = portFile ? bindOwnPort(server, *portFile) : server.bind(std::stoi(port));
  server.obey(orders);
  if (!lockFile.empty()) endWithTheLastGame(lockFile, server);
  announce(bound);
  server.run();
  return 0;
}

}  // namespace

int main(int argc, char** argv) {
  try {
    return run(argc, argv);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "localserver: %s\n", error.what());
    return 1;
  }
}
