#pragma once

#include <cstdint>

/// What the player has earned on the offerwall. From before a company gives up his points until the
/// server has paid for them, they wait on the device.
namespace yolkmote::offerwallPoints {

void keep(int32_t points);
/// The company has them still.
void giveBack(int32_t points);
/// Has the server pay for all that waits.
void claim();
/// The player's fresh record tells whether a claim without an answer was paid.
void playerReloaded();

}  // namespace yolkmote::offerwallPoints
