#include <gtest/gtest.h>

#include "platform/runtime/Clock.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  runtime::seedRandom(1);
  return RUN_ALL_TESTS();
}
