// A player of chance for as long as one likes: a restless finger, or a newcomer who has aims and
// begins with the first launch. It tells each failure and goes on.
//   usage: bench_finger SEED STEPS new|veteran|newcomer [android|ios]
#include <iostream>

#include "journeys/harness/Newcomer.h"
#include "journeys/harness/Obliging.h"

namespace {

std::unique_ptr<RestlessFinger> begin(Playthrough& game, const std::string& kind, uint32_t seed) {
  if (kind == "newcomer") {
    auto newcomer = std::make_unique<Newcomer>(game, seed);
    obliging::signUp(game);
    return newcomer;
  }
  auto finger = std::make_unique<RestlessFinger>(game, seed);
  kind == "veteran" ? game.startAtHome() : game.startAtTitle();
  return finger;
}

/// Answers the number of failures.
int32_t play(const std::string& seed, int32_t steps, const std::string& kind,
             const std::string& phone) {
  Playthrough game(kind + "-" + seed + "-" + phone, {phone, phone == "ios" ? "en" : "ja"});
  const auto finger = begin(game, kind, std::stoul(seed));
  int32_t failures = 0;
  for (int32_t step = 0; step < steps; ++step) {
    try {
      finger->step();
    } catch (const std::exception& failure) {
      std::cout << "failure " << ++failures << ": " << failure.what() << "\n" << std::endl;
      finger->startOver();
    }
  }
  std::cout << kind << " " << seed << " on " << phone << ": " << steps << " steps among "
            << finger->touches().size() << " things to touch, " << failures << " failures"
            << std::endl;
  return failures;
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  const auto isKind = [](const std::string& word) {
    return word == "new" || word == "veteran" || word == "newcomer";
  };
  if (words.size() < 3 || words.size() > 4 || !isKind(words[2])) {
    std::cerr << "usage: bench_finger SEED STEPS new|veteran|newcomer [android|ios]\n";
    return 2;
  }
  try {
    const std::string phone = words.size() > 3 ? words[3] : "android";
    return play(words[0], std::stoi(words[1]), words[2], phone) > 0;
  } catch (const std::exception& error) {
    std::cerr << "the run can't go on: " << error.what() << "\n";
    return 1;
  }
}
