#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>

#include "app/YolkmoteMain.h"

int main(int argc, char** argv) {
  // The installation id among the data is all that a login needs.
  umask(S_IRWXG | S_IRWXO);
  // A browser that it opens must not hold the lock that keeps the game server.
  close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
  try {
    yolkmote::YolkmoteMain(argc, argv).run();
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "yolkmote: %s\n", error.what());
    return 1;
  }
}
