#pragma once

#include <optional>

#include "platform/runtime/Value.h"

namespace packer {

/// Music, an effect or a voice, as NAME.notes.json writes it:
///
///   {
///     "tempo": 96,                  beats a minute
///     "beats": 4,                   beats of a bar
///     "swing": 0.2,                 how much the second half of each beat comes late, 0 to 1
///     "loop": true,                 the end flows into the beginning
///     "level": -3,                  decibels above or below the common loudness
///     "form": "A A' B A'",          the sections in the order in which they are played
///     "chords": {"A": "C Am F:2 G7:2"},
///     "voices": [{
///       "instrument": "musicbox",   a name of Instrument.cpp
///       "octave": 5,                of notes that name none
///       "gain": 0.8, "pan": -0.3,   pan from -1 (left) to 1
///       "reverb": 0.25,             how much of the voice the room answers
///       "attack": 0.01, "decay": 1, "release": 0.2,       seconds, instead of the instrument's own
///       "notes": {"A": "e g:1/2 a g | c6:2 -", "B": …},
///       "sing": "pu yo yon"         the syllables of a speaking instrument, one for each note
///     }]
///   }
///
/// Notes stand between blanks: "c", "f#5", "bb3" (b flat), "c+e+g" together, "c>g" sliding, "-" a
/// rest, "x" a stroke of a drum. ":3/2" gives the length in beats, for the notes that follow too;
/// "!" before it makes a note louder and "?" softer. A number is a step of the chord that sounds:
/// 1 its root, 3 and 5 its third and fifth, 8 the root above. "|" checks that a bar ends there.
///
/// A chord lasts a bar unless it tells its beats. Where there are chords, notes that end before
/// their section start over. "A'" takes what is written for "A" where nothing is written for "A'".
/// Without a form there is one section, and its notes and chords are plain texts. Long texts may be
/// a list of texts.
struct Note {
  double start = 0, length = 0;  ///< in seconds
  double from = 69, to = 69;     ///< in half tones, 69 is the a of 440 Hz
  double loudness = 1;
  std::string syllable;
};

struct Voice {
  std::string instrument;
  double gain = 1, pan = 0, reverb = 0;
  std::optional<double> attack, decay, release;
  std::vector<Note> notes;
};

struct Score {
  double length = 0;  ///< in seconds, without what rings on after the last note
  bool loop = false;
  double level = 0;
  std::vector<Voice> voices;
};

/// Throws on anything that can't be played, with a message that tells the place.
Score readScore(const runtime::Value& document);

}  // namespace packer
