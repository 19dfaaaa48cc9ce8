#include <cstdio>

#include "app/YolkmoteMain.h"

int main(int argc, char** argv) {
  try {
    yolkmote::YolkmoteMain(argc, argv).run();
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "yolkmote: %s\n", error.what());
    return 1;
  }
}
