/*
 * Sings one syllable by adding up sine waves, each as loud as the mouth lets its frequency out,
 * and a stream of noise for the breath. The spelling is first turned into a list of moments, each
 * with a time and a position of the mouth. While the samples are made, the mouth is read from that
 * list once per block of 64, between the two nearest moments. Pitch and overtone levels are worked
 * out at the same pace, and the levels glide from block to block.
 */
#include "Speech.h"

#include <algorithm>

#include "Noise.h"

namespace packer {

namespace {

/// How the mouth stands at a moment.
struct Mouth {
  double resonances[3];  ///< in Hz, of a mouth of usual size
  double voice = 1;      ///< loudness of the tone
  double nose = 0;       ///< 1 with closed lips: the upper resonances are gone
  double hiss = 0;       ///< loudness of the breath
  double hissAt = 3000;  ///< its pitch in Hz
};

struct Moment {
  double time;  ///< in seconds
  Mouth mouth;
};

const std::map<char, Mouth> VOWELS = {
    {'a', {{850, 1350, 2900}}}, {'i', {{320, 2500, 3300}}}, {'u', {{360, 1250, 2500}}},
    {'e', {{520, 2050, 2900}}}, {'o', {{500, 900, 2700}}},
};
const Mouth HUM = {{280, 1100, 2300}, 0.55, 1};

// Keeps the resonances and the nose, so a sound can fade in or out without the mouth changing its
// shape.
Mouth with(Mouth mouth, double voice, double hiss = 0, double hissAt = 3000) {
  mouth.voice = voice;
  mouth.hiss = hiss;
  mouth.hissAt = hissAt;
  return mouth;
}

/// A burst or a stream of breath before the vowel.
struct Breath {
  double length, hiss, hissAt;
};
const std::map<std::string_view, Breath> BREATHS = {
    {"p", {0.012, 0.9, 900}},   {"t", {0.014, 0.9, 4500}}, {"k", {0.018, 0.9, 1900}},
    {"s", {0.075, 0.45, 6600}}, {"sh", {0.08, 0.5, 3600}}, {"ch", {0.05, 0.7, 3900}},
    {"ts", {0.05, 0.6, 6000}},  {"h", {0.05, 0.3, 1600}},  {"f", {0.06, 0.25, 2600}},
    {"z", {0.05, 0.3, 6000}},   {"j", {0.04, 0.4, 3700}},
};

/// Appends the way from the consonant to the vowel; answers when the vowel is reached.
double startWith(const std::string& consonant, const Mouth& vowel, std::vector<Moment>& moments) {
  if (consonant.empty()) {
    moments.push_back({0, with(vowel, 0)});
    moments.push_back({0.02, vowel});
    return 0.02;
  }
  // "kyo" is spoken as "k" before an "i" that slides into the "o": the "i" is reached after 0.043
  // seconds, the "o" after 0.093. A "y" alone is found among the starts below.
  if (consonant.size() > 1 && consonant.back() == 'y') {
    const double time =
        startWith(consonant.substr(0, consonant.size() - 1), VOWELS.at('i'), moments);
    moments.push_back({time + 0.05, vowel});
    return time + 0.05;
  }
  if (const auto breath = BREATHS.find(consonant); breath != BREATHS.end()) {
    const auto& [length, hiss, hissAt] = breath->second;
    // The breath has its pitch already while it is silent; otherwise the pitch would sweep from
    // the usual 3000 Hz during the burst.
    moments.push_back({0, with(vowel, 0, 0, hissAt)});
    moments.push_back({0.004, with(vowel, 0, hiss, hissAt)});
    moments.push_back({0.004 + length, with(vowel, 0.1, hiss * 0.7, hissAt)});
    moments.push_back({0.025 + length, vowel});
    return 0.025 + length;
  }
  const std::map<std::string_view, Mouth> starts = {
      {"m", HUM},
      {"n", {{300, 1600, 2500}, 0.55, 0.8}},
      {"y", with(VOWELS.at('i'), 0.7)},
      {"w", with(VOWELS.at('u'), 0.7)},
      {"r", {{400, 1250, 1700}, 0.5}},
      {"b", {{240, 800, 2200}, 0.3, 1}},
      {"d", {{240, 1700, 2600}, 0.3, 1}},
      {"g", {{240, 2000, 2400}, 0.3, 1}},
  };
  const auto start = starts.find(consonant);
  if (start == starts.end()) throw std::runtime_error("\"" + consonant + "\" can't be spoken");
  // Voiced consonants fade in, are held from 0.015 to 0.045 seconds and then open into the vowel.
  moments.push_back({0, with(start->second, 0)});
  moments.push_back({0.015, start->second});
  moments.push_back({0.045, start->second});
  moments.push_back({0.08, vowel});
  return 0.08;
}

/// The way of the mouth through a syllable: a consonant, one or two vowels, and perhaps an "n".
std::vector<Moment> plan(const std::string& syllable, double length) {
  const size_t vowel = syllable.find_first_of("aiueo");
  if (vowel == std::string::npos) {
    throw std::runtime_error("the syllable \"" + syllable + "\" has no vowel");
  }
  const Mouth& first = VOWELS.at(syllable[vowel]);
  std::vector<Moment> moments;
  const double open = startWith(syllable.substr(0, vowel), first, moments);
  // A note too short for its consonant is lengthened: "sha" opens at 0.105 seconds, so it takes at
  // least 0.135, whatever the note says.
  length = std::max(length, open + 0.03);

  Mouth last = first;
  for (const char letter : syllable.substr(vowel + 1)) {
    const auto next = VOWELS.find(letter);
    if (next == VOWELS.end() && letter != 'n') {
      throw std::runtime_error("the syllable \"" + syllable + "\" can't end so");
    }
    // In "mai" of 0.5 seconds the "a" is open at 0.08, begins to turn at 0.08 + 0.42 * 0.35 =
    // 0.227 and is an "i" at 0.307. An "n" comes later, to leave the vowel more time.
    const double turn = open + (length - open) * (letter == 'n' ? 0.6 : 0.35);
    // Repeats the position so far, so that the mouth holds it until the turn instead of drifting
    // from the start.
    moments.push_back({turn, last});
    last = letter == 'n' ? HUM : next->second;
    moments.push_back({turn + std::min(0.08, (length - turn) / 2), last});
  }
  moments.push_back({length - 0.015, last});
  // The fade ends 0.04 seconds after the note, so the samples are longer than the note.
  moments.push_back({length + 0.04, with(last, 0)});
  return moments;
}

Mouth between(const std::vector<Moment>& moments, double time) {
  const auto next = std::find_if(moments.begin(), moments.end(),
                                 [&](const Moment& moment) { return moment.time > time; });
  if (next == moments.end()) return moments.back().mouth;
  if (next == moments.begin()) return next->mouth;
  const Moment& before = *std::prev(next);
  // The moment before is not later than the time and the next one is, so the divisor is above zero
  // even if two moments coincide.
  const double part = (time - before.time) / (next->time - before.time);
  const Mouth &a = before.mouth, &b = next->mouth;
  Mouth mouth;
  for (int i = 0; i < 3; i++)
    mouth.resonances[i] = std::lerp(a.resonances[i], b.resonances[i], part);
  mouth.voice = std::lerp(a.voice, b.voice, part);
  mouth.nose = std::lerp(a.nose, b.nose, part);
  mouth.hiss = std::lerp(a.hiss, b.hiss, part);
  mouth.hissAt = std::lerp(a.hissAt, b.hissAt, part);
  return mouth;
}

/// How loud the mouth lets a frequency out.
double response(const Mouth& mouth, double frequency, double size) {
  constexpr double LEVELS[] = {1, 0.6, 0.3};
  constexpr double WIDTHS[] = {130, 190, 280};
  double sum = 0.02;
  for (int i = 0; i < 3; i++) {
    // A resonance lets through its full level at its centre and half of it one width away: 850 Hz
    // with a width of 130 is at half at 980 Hz.
    const double away = (frequency - mouth.resonances[i] * size) / (WIDTHS[i] * size);
    sum += LEVELS[i] * (i == 0 ? 1 : 1 - 0.9 * mouth.nose) / (1 + away * away);
  }
  return sum;
}

}  // namespace

Samples speak(const Note& note, uint32_t seed) {
  constexpr int32_t BLOCK = 64;
  constexpr int32_t OVERTONES = 40;
  const std::vector<Moment> moments =
      plan(note.syllable.empty() ? "a" : note.syllable, note.length);
  const double length = moments.back().time;
  // A greater value means higher resonances, thus a smaller mouth. Pitch 69 gives 1.2 and an
  // octave more 1.48, since the resonances follow only 0.3 of the way.
  const double size = 1.2 * std::pow(2, ((note.from + note.to) / 2 - 69) / 12 * 0.3);
  std::minstd_rand random(seed);
  Noise breath(seed);

  Samples samples(static_cast<size_t>(length * RATE));
  Mouth mouth{};
  double phase = 0, step = 0, wobble = 0;
  double levels[OVERTONES + 1] = {}, targets[OVERTONES + 1] = {};
  for (size_t i = 0; i < samples.size(); i++) {
    const double time = static_cast<double>(i) / RATE;
    if (i % BLOCK == 0) {
      mouth = between(moments, time);
      const double part = std::min(1.0, time / note.length);
      const double slide = part * part * (3 - 2 * part);
      // Wanders at random but is pulled back to zero, so it stays within 0.04 / (1 - 0.9) = 0.4
      // semitones.
      wobble = wobble * 0.9 + (random() * (2.0 / std::minstd_rand::max()) - 1) * 0.04;
      const double vibrato =
          0.2 * std::sin(2 * std::numbers::pi * 6.2 * time) * std::min(1.0, time / 0.25);
      const double pitch = std::lerp(note.from, note.to, slide) + vibrato + wobble;
      const double frequency = 440 * std::pow(2, (pitch - 69) / 12);
      step = frequency / RATE;
      for (int32_t k = 1; k <= OVERTONES; k++) {
        // Each block starts from the levels the last one aimed at; a jump here would be heard as a
        // click.
        levels[k] = targets[k];
        const bool heard = frequency * k < 10000;
        targets[k] =
            heard ? mouth.voice * response(mouth, frequency * k, size) / std::pow(k, 0.8) : 0;
      }
    }
    // Adding up steps keeps the wave unbroken when the pitch changes. Dropping whole turns is
    // harmless because each overtone is a whole multiple.
    phase += step;
    phase -= std::floor(phase);
    const double part = static_cast<double>(i % BLOCK) / BLOCK;
    double sum = 0;
    // Overtones fall silent from the top, so the first silent one ends the sum.
    for (int32_t k = 1; k <= OVERTONES && (levels[k] > 0 || targets[k] > 0); k++) {
      sum += std::lerp(levels[k], targets[k], part) * std::sin(2 * std::numbers::pi * phase * k);
    }
    if (mouth.hiss > 0) sum += mouth.hiss * breath.next(mouth.hissAt * size, 0.7);
    samples[i] = static_cast<float>(sum * note.loudness);
  }
  return samples;
}

}  // namespace packer
