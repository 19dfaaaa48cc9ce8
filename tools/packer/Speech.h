#pragma once

#include "Instrument.h"

namespace packer {

/// The babble of a small creature: one syllable such as "pu", "kyo", "shan" or "mai", sung on the
/// pitch of the note. The higher it speaks, the smaller its mouth.
Samples speak(const Note& note, uint32_t seed);

}  // namespace packer
