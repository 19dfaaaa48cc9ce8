#include <SDL.h>
#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include "platform/runtime/Clock.h"

/// The graphics driver leaks a few strings in modules that it unloads again, and the leak report
/// can't name them then. With all modules kept, it names our own leaks and nothing else.
extern "C" int dlclose(void*) {
  return 0;
}

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  runtime::seedRandom(1);
  const int result = RUN_ALL_TESTS();
  SDL_Quit();
  FcFini();
  return result;
}
