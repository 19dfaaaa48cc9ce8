/*
 * Checks that a record packed with one set of fields opens with another: a field of the same name
 * and type keeps its value, the others get their defaults.
 */
#include "localserver/Kept.h"

#include <gtest/gtest.h>

using namespace yolkmote;

namespace before {
struct Pet {
  int32_t name = 7, legs = 4;
  KEPT(Pet, name, legs)
};
}  // namespace before

namespace now {
struct Pet {
  std::string name = "Rex";
  int32_t legs = 0, tails = 1;
  KEPT(Pet, name, legs, tails)
};
}  // namespace now

TEST(Kept, AFieldOfAnotherTypeBeginsAnewAndTheOthersStay) {
  server::Shelf old;
  // 3 is the default of neither Pet, so it must come from the shelf.
  old.get<before::Pet>().legs = 3;
  server::Shelf shelf(old.pack());
  const now::Pet& pet = shelf.get<now::Pet>();
  EXPECT_EQ(std::tie(pet.name, pet.legs, pet.tails), std::tuple("Rex", 3, 1));
}
