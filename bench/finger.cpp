// A restless finger for as long as one likes. It tells each failure and goes on.
//   usage: bench_finger SEED STEPS new|veteran [android|ios]
#include <iostream>

#include "journeys/harness/RestlessFinger.h"

namespace {

/// Answers the number of failures.
int32_t play(const std::string& seed, int32_t steps, bool isVeteran, const std::string& phone) {
  Playthrough game("finger-" + seed, {phone, phone == "ios" ? "en" : "ja"});
  RestlessFinger finger(game, std::stoul(seed));
  isVeteran ? game.startAtHome() : game.startAtTitle();
  int32_t failures = 0;
  for (int32_t step = 0; step < steps; ++step) {
    try {
      finger.step();
    } catch (const std::exception& failure) {
      std::cout << "failure " << ++failures << ": " << failure.what() << "\n" << std::endl;
      finger.startOver();
    }
  }
  std::cout << "seed " << seed << ": " << steps << " steps among " << finger.touches().size()
            << " things to touch, " << failures << " failures" << std::endl;
  return failures;
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  if (words.size() < 3 || words.size() > 4 || (words[2] != "new" && words[2] != "veteran")) {
    std::cerr << "usage: bench_finger SEED STEPS new|veteran [android|ios]\n";
    return 2;
  }
  try {
    const std::string phone = words.size() > 3 ? words[3] : "android";
    return play(words[0], std::stoi(words[1]), words[2] == "veteran", phone) > 0;
  } catch (const std::exception& error) {
    std::cerr << "the run can't go on: " << error.what() << "\n";
    return 1;
  }
}
