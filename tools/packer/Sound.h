#pragma once

#include "Instrument.h"

namespace packer {

struct Stereo {
  Samples left, right;
};

/// Plays a score in a small room. What rings on after the end of a loop is heard at its beginning,
/// so that nothing breaks off where it starts over. All sounds come out equally loud, except for
/// the level that the score tells, and none is clipped.
Stereo render(const Score& score);

float peak(const Stereo& sound);

/// In LUFS (ITU-R BS.1770): of a whole piece, or of its loudest 0.4 seconds.
double loudness(const Stereo& sound, bool whole);

/// An mp3 whose header tells where the sound begins and ends to the sample, so that it loops.
runtime::Bytes toMp3(const Stereo& sound);

}  // namespace packer
