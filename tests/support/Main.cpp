#include <SDL.h>
#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include "platform/runtime/Clock.h"

/// The graphics driver leaks a few strings in modules that it unloads again, and the leak report
/// can't name them then. With all modules kept, it names our own leaks and nothing else.
extern "C" int dlclose(void*) {
  return 0;
}

/// The leak search guesses where a module's thread data begins from the bytes before it, and
/// crashes now and then when they look like an address.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  runtime::seedRandom(1);
  // Many run at once, and each draws but a few pictures: the software renderer needs no threads.
  setenv("LP_NUM_THREADS", "0", 0);
  // The desktop's bus is none of their business, and its library leaks when it looks for one.
  setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null", 1);
  const int result = RUN_ALL_TESTS();
  // What a failed test leaves behind would bury its message under the report of leaks.
  if (result != 0) {
    std::fflush(nullptr);
    std::_Exit(result);
  }
  SDL_Quit();
  FcFini();
  return result;
}
