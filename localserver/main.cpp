#include <cstdio>
#include <random>

#include "localserver/Server.h"

namespace {

/// localserver [--port N] [--data FOLDER] [--package FOLDER] [--seed N] [--veterans]
int run(int argc, char** argv) {
  yolkmote::server::Server::Settings settings;
  std::string port = "8101", seed;
  const std::map<std::string, std::string*> options = {{"--port", &port},
                                                       {"--data", &settings.data},
                                                       {"--package", &settings.package},
                                                       {"--seed", &seed}};
  for (int i = 1; i < argc; ++i) {
    const std::string name = argv[i];
    if (name == "--veterans") {
      settings.veterans = true;
    } else if (options.contains(name) && i + 1 < argc) {
      *options.at(name) = argv[++i];
    } else {
      std::fprintf(stderr, "unknown option %s\n", argv[i]);
      return 2;
    }
  }
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  const auto chance = seed.empty() ? std::random_device()() : std::stoul(seed);
  runtime::seedRandom(static_cast<uint32_t>(chance));
  yolkmote::server::Server server(settings);
  std::printf("listening on port %d\n", server.bind(std::stoi(port)));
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
