/*
 * Turns a score into finished stereo samples, and measures how loud samples are. Voices are played
 * one after the other into the left side, the right side and a mono feed for the room, whose
 * answer is then added to both sides. After that a loop gets its tail folded onto its beginning,
 * while an effect gets its silent end cut. The loudness is measured only then, since both steps
 * change it, and a single gain brings the whole sound to its level.
 */
#include "Sound.h"

#include <algorithm>

#include "Noise.h"

namespace packer {

namespace {

constexpr double MUSIC_LOUDNESS = -20;
constexpr double EFFECT_LOUDNESS = -17;
constexpr double VOICE_LOUDNESS = -20;
/// Leaves room for what the mp3 encoder adds.
constexpr float HIGHEST_PEAK = 0.85f;
constexpr double ROOM_SECONDS = 1.2;

/// Four delays that feed each other: the answer of a small wooden room.
class Room {
 public:
  // Each slot is read before it is overwritten, so a line answers after as many samples as it is
  // long, the first after 1423. The lengths are different primes, so that their echoes seldom fall
  // together.
  void add(float in, float& left, float& right) {
    float out[4];
    for (int i = 0; i < 4; i++) {
      out[i] = lines_[i][at_ % lines_[i].size()];
      dull_[i] += (out[i] - dull_[i]) * 0.55f;
    }
    // Each line gets its own sound less half the sum of all: 1, 0, 0, 0 becomes 0.5, -0.5, -0.5,
    // -0.5, which has the same energy. The echoes die away only through the factor 0.72 and the
    // dulling above.
    const float half = (dull_[0] + dull_[1] + dull_[2] + dull_[3]) / 2;
    for (int i = 0; i < 4; i++) lines_[i][at_ % lines_[i].size()] = in + (dull_[i] - half) * 0.72f;
    at_++;
    left += out[0] - out[2];
    right += out[1] - out[3];
  }

 private:
  std::array<Samples, 4> lines_{Samples(1423), Samples(1777), Samples(2137), Samples(2557)};
  std::array<float, 4> dull_{};
  size_t at_ = 0;
};

void add(Samples& target, const Samples& sound, size_t start, double gain) {
  if (target.size() < start + sound.size()) target.resize(start + sound.size());
  for (size_t i = 0; i < sound.size(); i++) {
    target[start + i] += static_cast<float>(sound[i] * gain);
  }
}

/// The mp3 encoder miscounts a last frame of very few samples; they are a thousandth of a second.
size_t encodable(size_t length) {
  // A length of 11540 is ten frames and 20 samples, so it becomes 11520.
  const size_t rest = length % 1152;
  return rest < 48 ? length - rest : length;
}

double gainTo(double wanted, double loudness) {
  return std::pow(10, (wanted - loudness) / 20);
}

Stereo mix(const Score& score) {
  Stereo mixed;
  Samples room;
  // The fixed seed makes the same score come out the same each time.
  std::minstd_rand random(1);
  const auto chance = [&] { return random() * (2.0 / std::minstd_rand::max()) - 1; };
  for (const Voice& voice : score.voices) {
    Samples played;
    // Accompaniments repeat the same few notes all the time.
    std::map<std::tuple<double, double, double, double, std::string>, Samples> known;
    for (const Note& note : voice.notes) {
      // Nobody plays like a clock.
      const double start = std::max(0.0, note.start + chance() * (score.loop ? 0.005 : 0));
      const double gain = 1 + chance() * 0.08;
      const double length = std::round(note.length * 1000) / 1000;
      // The key lacks the instrument, so each voice needs a map of its own. Equal notes share the
      // sound of the first and differ only in start and gain.
      Samples& sound = known[{note.from, note.to, length, note.loudness, note.syllable}];
      if (sound.empty()) sound = play(voice, note, random());
      add(played, sound, static_cast<size_t>(start * RATE), gain);
    }
    // A gain says how loud a voice is among the others, whatever instrument plays it.
    const double gain = voice.gain * gainTo(VOICE_LOUDNESS, loudness({played, played}, true));
    // The pan from -1 to 1 becomes a quarter turn, which keeps the power equal: 0 gives both sides
    // 1, while -1 gives the left 1.41 and the right 0.
    const double angle = (voice.pan + 1) * std::numbers::pi / 4;
    add(mixed.left, played, 0, gain * std::cos(angle) * std::numbers::sqrt2);
    add(mixed.right, played, 0, gain * std::sin(angle) * std::numbers::sqrt2);
    add(room, played, 0, gain * voice.reverb);
  }
  const size_t length = mixed.left.size() + static_cast<size_t>(ROOM_SECONDS * RATE);
  for (Samples* samples : {&mixed.left, &mixed.right, &room}) samples->resize(length);
  Room answer;
  for (size_t i = 0; i < length; i++) answer.add(room[i], mixed.left[i], mixed.right[i]);
  return mixed;
}

void closeLoop(Samples& samples, size_t length) {
  samples.resize(std::max(samples.size(), length));
  // With a length of 100, the samples 100 and 200 are both added to sample 0, so a tail may be
  // longer than the loop itself.
  for (size_t i = length; i < samples.size(); i++) samples[i % length] += samples[i];
  samples.resize(length);
}

/// Cuts the silence after an effect.
void cutEnd(Stereo& sound) {
  constexpr size_t FADE = 400;
  const float quiet = 0.004f * std::max(peak(sound), 1e-6f);
  size_t end = sound.left.size();
  while (end > 0 && std::abs(sound.left[end - 1]) < quiet && std::abs(sound.right[end - 1]) < quiet)
    end--;
  for (Samples* samples : {&sound.left, &sound.right}) {
    // One frame is the least, so the fade below finds its 400 samples even in a very short or
    // silent sound.
    samples->resize(encodable(std::max<size_t>(end, 1152)));
    for (size_t i = 0; i < FADE; i++)
      (*samples)[samples->size() - 1 - i] *= static_cast<float>(i) / FADE;
  }
}

/// The filter of BS.1770 that weighs frequencies as ears do; one biquad of the two.
class Biquad {
 public:
  Biquad(double b0, double b1, double b2, double a0, double a1, double a2)
      : b_{b0 / a0, b1 / a0, b2 / a0}, a_{a1 / a0, a2 / a0} {}
  double next(double in) {
    const double out = b_[0] * in + x_;
    x_ = b_[1] * in - a_[0] * out + y_;
    y_ = b_[2] * in - a_[1] * out;
    return out;
  }
  static Biquad shelf() {
    const double k = std::tan(std::numbers::pi * 1681.974450955533 / RATE), q = 0.7071752369554196;
    const double high = std::pow(10, 3.999843853973347 / 20),
                 band = std::pow(high, 0.4996667741545416);
    return {high + band * k / q + k * k, 2 * (k * k - high), high - band * k / q + k * k,
            1 + k / q + k * k,           2 * (k * k - 1),    1 - k / q + k * k};
  }
  static Biquad highPass() {
    const double k = std::tan(std::numbers::pi * 38.13547087602444 / RATE), q = 0.5003270373238773;
    const double a0 = 1 + k / q + k * k;
    return {a0, -2 * a0, a0, a0, 2 * (k * k - 1), 1 - k / q + k * k};
  }

 private:
  double b_[3], a_[2], x_ = 0, y_ = 0;
};

// The lower bound turns silence into about -121 instead of minus infinity, so gains can still be
// computed from it.
double toLufs(double power) {
  return -0.691 + 10 * std::log10(std::max(power, 1e-12));
}

}  // namespace

float peak(const Stereo& sound) {
  float highest = 0;
  for (const Samples* samples : {&sound.left, &sound.right}) {
    for (const float sample : *samples) highest = std::max(highest, std::abs(sample));
  }
  return highest;
}

double loudness(const Stereo& sound, bool whole) {
  constexpr size_t STEP = RATE / 10;
  // There are at least four tenths, so one block of 0.4 seconds exists even for the shortest
  // sound, which is then averaged with silence.
  std::vector<double> tenths(std::max<size_t>(4, sound.left.size() / STEP));
  for (const Samples* samples : {&sound.left, &sound.right}) {
    Biquad shelf = Biquad::shelf(), highPass = Biquad::highPass();
    for (size_t i = 0; i < std::min(samples->size(), tenths.size() * STEP); i++) {
      const double weighted = highPass.next(shelf.next((*samples)[i]));
      tenths[i / STEP] += weighted * weighted / STEP;
    }
  }
  std::vector<double> blocks;
  for (size_t i = 0; i + 4 <= tenths.size(); i++) {
    blocks.push_back((tenths[i] + tenths[i + 1] + tenths[i + 2] + tenths[i + 3]) / 4);
  }
  if (!whole) return toLufs(*std::max_element(blocks.begin(), blocks.end()));

  const auto meanAbove = [&](double gate) {
    double sum = 0, count = 0;
    for (const double block : blocks) {
      if (toLufs(block) < gate) continue;
      sum += block;
      count++;
    }
    return toLufs(count > 0 ? sum / count : 0);
  };
  // The first pass leaves out blocks below -70. If the rest average -20, the second counts only
  // those from -30 up, so pauses don't make a piece seem quieter.
  return meanAbove(meanAbove(-70) - 10);
}

Stereo render(const Score& score) {
  Stereo sound = mix(score);
  if (score.loop) {
    const size_t length = encodable(static_cast<size_t>(score.length * RATE));
    closeLoop(sound.left, length);
    closeLoop(sound.right, length);
  } else {
    cutEnd(sound);
  }
  const double wanted = (score.loop ? MUSIC_LOUDNESS : EFFECT_LOUDNESS) + score.level;
  const double gain = gainTo(wanted, loudness(sound, score.loop));
  // With a gain of 2 and a peak of 0.5 the limit wins: 0.85 / 0.5 = 1.7. The sound then stays
  // below the wanted loudness, but its shape is kept.
  const auto safe = std::min(static_cast<float>(gain), HIGHEST_PEAK / std::max(peak(sound), 1e-6f));
  for (Samples* samples : {&sound.left, &sound.right}) {
    for (float& sample : *samples) sample *= safe;
  }
  return sound;
}

}  // namespace packer
