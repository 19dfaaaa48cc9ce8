/*
 * Turns a note into samples by adding up decaying sines and a band of noise. A table describes
 * each instrument; a voice may override its attack, release and decay, and from the result follows
 * how long the note is heard and how many samples it needs. The samples are made in short blocks:
 * pitch and the decay of each part are worked out once a block, while attack and release are
 * applied sample by sample.
 */
#include "Instrument.h"

#include <algorithm>
#include <complex>

#include "Noise.h"
#include "Speech.h"

namespace packer {

namespace {

/// A sine that belongs to a tone.
struct Partial {
  double ratio;  ///< to the pitch of the note
  double level;
  double decay;  ///< seconds in which it falls to a third; 0 holds it as long as the note lasts
};

/// Noise around a pitch: breath, a mallet's knock, a brush.
struct Air {
  double level = 0, ratio = 1;
  double width = 1;   ///< in octaves
  double decay = 0;   ///< as that of a partial
  double grains = 0;  ///< clicks a second; 0 is a steady hiss
};

// The table below fills this by position, so the order of the fields matters: a new field belongs
// at the end, or each entry that reaches past it must change.
struct Instrument {
  std::vector<Partial> partials;
  Air air;
  double attack = 0.002;
  /// Seconds in which the end of a note dies away; 0 lets it ring until it has decayed.
  double release = 0;
  double vibrato = 0;  ///< in half tones
  double drop = 0;     ///< half tones by which the pitch falls at the start
};

/// A plucked string: the higher a partial, the softer and the shorter.
Instrument string(double decay, double brightness, double release) {
  Instrument made;
  for (int32_t k = 1; k <= 12; k++) {
    // Partials grow weaker with k, and those for which k * 0.23 is close to a whole number nearly
    // vanish, such as the fourth with 0.92.
    const double plucked = std::abs(std::sin(std::numbers::pi * k * 0.23)) / k;
    // The ratios lie slightly above whole numbers, the more so the higher they are: the tenth is
    // 10.12 instead of 10. With a decay of 0.8 the second partial gets 0.8 / 2^0.7 = 0.49 seconds.
    made.partials.push_back({k * (1 + 0.00012 * k * k), plucked * std::pow(brightness, k - 1),
                             decay / std::pow(k, 0.7)});
  }
  made.air = {0.05, 5, 1.5, 0.008};
  made.release = release;
  return made;
}

/// Drums are tuned so that "x" in octave 4 is their own pitch.
const std::map<std::string, Instrument, std::less<>> INSTRUMENTS = {
    {"musicbox",
     {{{1, 1, 0.7}, {2, 0.1, 0.5}, {3.01, 0.3, 0.3}, {5.8, 0.22, 0.1}, {9.2, 0.08, 0.04}}}},
    {"marimba", {{{1, 1, 0.28}, {3.93, 0.26, 0.08}, {9.6, 0.08, 0.03}}, {0.08, 3, 1.5, 0.008}}},
    {"kalimba", {{{1, 1, 0.45}, {2, 0.12, 0.2}, {5.6, 0.14, 0.05}}, {0.05, 6, 1, 0.006}}},
    {"bell", {{{1, 1, 0.9}, {2.76, 0.35, 0.4}, {5.4, 0.16, 0.15}, {8.9, 0.06, 0.06}}}},
    {"guitar", string(0.8, 0.82, 0.12)},
    {"harp", string(1.2, 0.7, 0)},
    {"pizzicato", string(0.16, 0.7, 0.1)},
    {"bass", string(0.9, 0.5, 0.07)},
    {"flute", {{{1, 1, 0}, {2, 0.16, 0}, {3, 0.05, 0}}, {0.035, 2, 1.2}, 0.05, 0.07, 0.14}},
    {"whistle", {{{1, 1, 0}, {2, 0.03, 0}}, {0.03, 1, 0.5}, 0.03, 0.05, 0.2}},
    {"reed",
     {{{1, 1, 0}, {2, 0.12, 0}, {3, 0.4, 0}, {5, 0.16, 0}, {7, 0.05, 0}}, {}, 0.03, 0.06, 0.08}},
    {"horn",
     {{{1, 1, 0}, {2, 0.6, 0}, {3, 0.38, 0}, {4, 0.2, 0}, {5, 0.1, 0}, {6, 0.05, 0}},
      {},
      0.035,
      0.08,
      0.06}},
    {"strings",
     {{{0.997, 0.6, 0},
       {1.003, 0.6, 0},
       {1.996, 0.2, 0},
       {2.005, 0.2, 0},
       {3, 0.12, 0},
       {4.01, 0.05, 0}},
      {},
      0.22,
      0.35,
      0.05}},
    {"tone", {{{1, 1, 0}}, {}, 0.004, 0.02}},
    {"bubble", {{{1, 1, 0.05}, {2, 0.1, 0.02}}, {}, 0.003}},
    {"block", {{{3.1, 1, 0.025}, {4.9, 0.4, 0.015}}, {0.1, 6, 1, 0.004}}},
    {"triangle", {{{9.1, 1, 0.5}, {14.7, 0.7, 0.4}, {23.3, 0.4, 0.25}}}},
    {"kick", {{{0.23, 1, 0.09}}, {0.03, 2, 1.5, 0.01}, 0.002, 0, 0, 12}},
    {"tom", {{{0.5, 1, 0.14}, {0.82, 0.3, 0.07}}, {0.08, 2, 1.5, 0.02}, 0.002, 0, 0, 4}},
    {"snare", {{{0.75, 0.5, 0.05}}, {0.6, 9, 1.6, 0.06}}},
    {"brush", {{}, {1, 14, 1.3, 0.06}, 0.012}},
    {"shaker", {{}, {1, 24, 0.8, 0.025}, 0.012}},
    {"clap", {{}, {1, 5, 0.8, 0.045}, 0.001}},
    {"cymbal", {{{21, 0.06, 0.3}, {27.7, 0.05, 0.25}}, {1, 28, 0.9, 0.28}, 0.004}},
    {"air", {{}, {1, 1, 0.5}, 0.03, 0.05}},
    {"crackle", {{}, {1, 1, 0.8, 0, 90}, 0.01, 0.03}},
};

/// The height of a sound over its time, from 0 to 1.
class Envelope {
 public:
  Envelope(double attack, double release, double length)
      : attack_(attack), release_(release), length_(length) {}

  // The release sets in at the end of the note and multiplies with the attack, so a note shorter
  // than its attack keeps rising while it dies away. With an attack of 0 the first condition is
  // false from the start, and nothing is divided by 0.
  double at(double time) const {
    const double rise = time < attack_ ? time / attack_ : 1;
    const double fall = release_ > 0 && time > length_ ? std::exp((length_ - time) / release_) : 1;
    return rise * fall;
  }
  double fall(double time, double decay) const { return decay > 0 ? std::exp(-time / decay) : 1; }

 private:
  double attack_, release_, length_;
};

constexpr double SILENT = 7;  // decays after which 60 dB are gone

Instrument instrumentOf(const Voice& voice) {
  const auto found = INSTRUMENTS.find(voice.instrument);
  if (found == INSTRUMENTS.end()) {
    throw std::runtime_error("there is no instrument \"" + voice.instrument + "\"");
  }
  // A copy, so that the changes for this voice don't reach the shared table.
  Instrument instrument = found->second;
  instrument.attack = voice.attack.value_or(instrument.attack);
  instrument.release = voice.release.value_or(instrument.release);
  if (voice.decay) {
    // The voice's decay becomes that of the longest part, and the others keep their proportion:
    // 1.4 for a musicbox, whose longest is 0.7, doubles them all. If nothing decays by itself,
    // each part takes the value as it is.
    double longest = instrument.air.decay;
    for (const Partial& partial : instrument.partials) longest = std::max(longest, partial.decay);
    const auto stretch = [&](double& decay) {
      decay = longest > 0 ? decay * *voice.decay / longest : *voice.decay;
    };
    for (Partial& partial : instrument.partials) stretch(partial.decay);
    stretch(instrument.air.decay);
  }
  return instrument;
}

// A sound with a held part lasts until its release has died away: a flute note of 1 second takes 1
// + 7 * 0.07 = 1.49. Otherwise the decays limit it too, and without a release they alone count, so
// a musicbox rings for 7 * 0.7 = 4.9 seconds however short the note is.
double secondsHeard(const Instrument& instrument, double length) {
  double longest = 0;
  bool held = false;
  const auto look = [&](double level, double decay) {
    // A silent part doesn't hold the note. Instruments without air have a level and a decay of 0
    // there and would otherwise all count as held.
    if (level > 0 && decay == 0) held = true;
    longest = std::max(longest, decay);
  };
  for (const Partial& partial : instrument.partials) look(partial.level, partial.decay);
  look(instrument.air.level, instrument.air.decay);
  const double released = length + SILENT * instrument.release;
  if (held) return released + (instrument.release > 0 ? 0 : 0.01);
  return instrument.release > 0 ? std::min(released, SILENT * longest) : SILENT * longest;
}

}  // namespace

Samples play(const Voice& voice, const Note& note, uint32_t seed) {
  // This name isn't in the table, so it must be caught before the lookup, which would throw.
  if (voice.instrument == "creature") return speak(note, seed);

  constexpr size_t BLOCK = 32;
  Instrument instrument = instrumentOf(voice);
  // High strings and bars are shorter and fall silent sooner.
  const double shorter = std::pow(2, (60 - note.from) / 12 * 0.4);
  // A decay set by the voice holds at every pitch. Otherwise the partials of note 72, an octave
  // above 60, last 2^-0.4 = 0.76 times as long; held ones stay at 0, and the air keeps its decay.
  if (!voice.decay) {
    for (Partial& partial : instrument.partials) partial.decay *= shorter;
  }
  const Envelope envelope(instrument.attack, instrument.release, note.length);
  Noise noise(seed);

  const double seconds = secondsHeard(instrument, note.length);
  // Rounds up to whole blocks, since the loop below fills complete blocks and would write past the
  // end of anything else. There is at least one block, even for a sound of no length.
  Samples samples((static_cast<size_t>(seconds * RATE) / BLOCK + 1) * BLOCK);
  // One pointer on the unit circle for each partial. They start at angle 0, where the sine is 0,
  // so a note doesn't begin with a jump.
  std::vector<std::complex<double>> turns(instrument.partials.size(), 1);
  for (size_t block = 0; block < samples.size(); block += BLOCK) {
    const double time = static_cast<double>(block) / RATE;
    // The vibrato swells over the first 0.3 seconds and swings 5.4 times a second.
    const double vibrato = instrument.vibrato * std::min(1.0, time / 0.3) *
                           std::sin(2 * std::numbers::pi * 5.4 * time);
    // The pitch glides from one note to the other over the note's length and stays there while it
    // dies away. The drop is added on top and fades within hundredths of a second: a kick starts
    // 12 half tones, an octave, too high.
    const double pitch = std::lerp(note.from, note.to, std::min(1.0, time / note.length)) +
                         vibrato + instrument.drop * std::exp(-time / 0.015);
    // Pitches count half tones, with 69 at 440 Hz; 81 gives 880.
    const double frequency = 440 * std::pow(2, (pitch - 69) / 12);

    double sums[BLOCK] = {};
    for (size_t k = 0; k < turns.size(); k++) {
      const Partial& partial = instrument.partials[k];
      const double level = partial.level * envelope.fall(time, partial.decay);
      // Leaves out what is too soft to matter and what comes near half the sample rate, above
      // which a sine would fold back as a wrong, lower tone.
      if (level < 5e-4 || frequency * partial.ratio > 0.45 * RATE) continue;
      // Turning the pointer by a fixed angle for each sample takes the place of a sine call. As
      // its position is kept from block to block, the wave runs on without a break when the
      // frequency changes.
      const auto step = std::polar(1.0, 2 * std::numbers::pi * frequency * partial.ratio / RATE);
      std::complex<double> turn = turns[k];
      for (double& sum : sums) {
        sum += level * turn.imag();
        turn = {turn.real() * step.real() - turn.imag() * step.imag(),
                turn.real() * step.imag() + turn.imag() * step.real()};
      }
      turns[k] = turn;
    }
    const Air& air = instrument.air;
    const double airLevel = air.level * envelope.fall(time, air.decay);
    if (airLevel > 5e-4) {
      for (double& sum : sums) {
        // The middle of the noise band follows the note, with its glide and vibrato.
        sum += airLevel * noise.next(frequency * air.ratio, air.width, air.grains);
      }
    }
    // Applied sample by sample, because an attack of a millisecond or two would turn into audible
    // steps if it changed only once a block.
    for (size_t i = 0; i < BLOCK; i++) {
      samples[block + i] = static_cast<float>(
          sums[i] * envelope.at(time + static_cast<double>(i) / RATE) * note.loudness);
    }
  }
  return samples;
}

}  // namespace packer
