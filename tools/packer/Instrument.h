#pragma once

#include "Score.h"

namespace packer {

using Samples = std::vector<float>;

/// One note of a voice, until it can't be heard any more. The same seed gives the same sound.
Samples play(const Voice& voice, const Note& note, uint32_t seed);

}  // namespace packer
