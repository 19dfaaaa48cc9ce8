// A player of chance for as long as one likes: a restless finger, or a newcomer who has aims and
// begins with the first launch. It tells each failure and goes on.
//   usage: bench_finger SEED STEPS new|veteran|newcomer [android|ios [ja|en [PACKAGE...]]]
// The master data of the packages are published in turns while he plays.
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
int32_t play(const std::string& seed, int32_t steps, const std::string& kind, const Device& device,
             std::vector<std::string> packages) {
  const std::string title = kind + "-" + seed + "-" + device.phone + "-" + device.language;
  Playthrough game(title, device);
  const auto finger = begin(game, kind, std::stoul(seed));
  finger->vary(std::move(packages));
  int32_t failures = 0;
  for (int32_t step = 0; step < steps; ++step) {
    try {
      finger->step();
    } catch (const std::exception& failure) {
      std::cout << "failure " << ++failures << ": " << failure.what() << "\n" << std::endl;
      finger->startOver();
    }
  }
  std::cout << title << ": " << steps << " steps among " << finger->touches().size()
            << " things to touch, " << failures << " failures" << std::endl;
  return failures;
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  const auto isKind = [](const std::string& word) {
    return word == "new" || word == "veteran" || word == "newcomer";
  };
  if (words.size() < 3 || !isKind(words[2])) {
    std::cerr << "usage: bench_finger SEED STEPS new|veteran|newcomer [android|ios [ja|en "
                 "[PACKAGE...]]]\n";
    return 2;
  }
  try {
    const std::string phone = words.size() > 3 ? words[3] : "android";
    const std::string language = words.size() > 4 ? words[4] : phone == "ios" ? "en" : "ja";
    const std::vector<std::string> packages(words.begin() + std::min<size_t>(words.size(), 5),
                                            words.end());
    return play(words[0], std::stoi(words[1]), words[2], {phone, language}, packages) > 0;
  } catch (const std::exception& error) {
    std::cerr << "the run can't go on: " << error.what() << "\n";
    return 1;
  }
}
