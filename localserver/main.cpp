#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <random>
#include <thread>

#include "localserver/Server.h"

namespace {

using yolkmote::server::Form;
using yolkmote::server::Server;

/// Each game holds a shared lock on the file. The server's own lock lasts to its end, so that a
/// game which starts just then waits, and starts another server.
void endWithTheLastGame(const std::string& lockFile) {
  const int file = open(lockFile.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) throw std::runtime_error("can't open " + lockFile);
  std::thread([file] {
    if (flock(file, LOCK_EX) == 0) std::_Exit(0);
  }).detach();
}

/// localserver --data FOLDER [--port N] [--package FOLDER] [--seed N] [--country N] [--veterans]
///             [--while LOCK_FILE] [--order NAME=TEXT]...
int run(int argc, char** argv) {
  Server::Settings settings;
  std::string port = "8101", seed, country, lockFile;
  Form orders;
  const std::map<std::string, std::string*> options = {
      {"--port", &port}, {"--data", &settings.data}, {"--package", &settings.package},
      {"--seed", &seed}, {"--country", &country},    {"--while", &lockFile}};
  for (int i = 1; i < argc; ++i) {
    const std::string name = argv[i];
    if (name == "--veterans") {
      settings.veterans = true;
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
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  const auto chance = seed.empty() ? std::random_device()() : std::stoul(seed);
  runtime::seedRandom(static_cast<uint32_t>(chance));
  Server server(settings);
  const int32_t bound = server.bind(std::stoi(port));
  server.obey(orders);
  if (!lockFile.empty()) endWithTheLastGame(lockFile);
  std::printf("listening on port %d\n", bound);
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
