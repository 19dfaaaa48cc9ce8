#pragma once

#include <gtest/gtest.h>

#include "journeys/harness/Playthrough.h"

/// A test that tells a player's story; Playthrough has the words for it. It watches by itself: no
/// warning that wasn't announced, every picture fit to be seen, and at the end no lock or texture
/// left, and the same stock in the game and on the server.
///
///   using Kitchen = Journey;
///   TEST_F(Kitchen, ABurntDishIsRepaired) {
///     startAtHome({{"rank", 5}});
///     tap("slot0");
///     look("repair");
///     tap("%dialog.button.ok");
///     arriveAt<RouletteScene>();
///   }
class Journey : public testing::Test, protected Playthrough {
 protected:
  explicit Journey(const Device& device = {});
  void TearDown() override;

  /// Lets the screen come to rest, writes build/pictures/SUITE-NAME.png and inspects all that
  /// shows.
  void look(const std::string& name);
  /// A picture of this very moment. Only its texts are inspected, since things may be moving.
  void glimpse(const std::string& name);
  /// From now on the inspection lets faults pass whose line has these words.
  void tolerate(const std::string& words, const char* reason);
  /// Money, metal, creatures and items in the game equal the server's.
  void expectSameStock();

 private:
  void report(const std::string& picture, const std::vector<std::string>& faults) const;
  std::string pictureName(const std::string& name) const;

  std::vector<std::string> tolerated_;
};

/// A journey that is made on several devices.
///
///   using Shop = Journeys;
///   ON_BOTH_PHONES(Shop);
///   TEST_P(Shop, APackIsBought) { ... }
class Journeys : public Journey, public testing::WithParamInterface<Device> {
 protected:
  Journeys() : Journey(GetParam()) {}
};

/// "android_ja", and with the size where it isn't that of the layouts.
void PrintTo(const Device& device, std::ostream* out);

#define ON_DEVICES(Suite, ...) \
  INSTANTIATE_TEST_SUITE_P(, Suite, testing::Values(__VA_ARGS__), testing::PrintToStringParamName())
/// Android in Japanese and iOS in English: both phones and both languages in two runs.
#define ON_BOTH_PHONES(Suite) ON_DEVICES(Suite, Device{"android", "ja"}, Device{"ios", "en"})
