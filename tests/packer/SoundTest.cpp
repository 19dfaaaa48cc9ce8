/*
 * Renders short scores to samples and measures them: loudness against a sine of known level, then
 * the level and peak of several instruments, the seam of a loop, and the length of a loop after it
 * went through mp3. Exact lengths matter because a loop that gains or loses samples in the file
 * would be heard as a gap or a jump.
 */
#include "packer/Sound.h"

#include <gmock/gmock.h>
#include <mpg123.h>

#include <cmath>

#include "packer/Noise.h"
#include "platform/runtime/Json.h"

using namespace testing;
using packer::RATE;
using packer::Samples;
using packer::Stereo;

namespace {

Stereo play(const std::string& json) {
  return packer::render(packer::readScore(runtime::parseJson(json)));
}

TEST(SoundTest, measuresLoudnessAsTheStandardDoes) {
  // A sine of 997 Hz at full level on one side is -3.01 LUFS by definition.
  Stereo sine{Samples(RATE * 2), Samples(RATE * 2)};
  for (size_t i = 0; i < sine.left.size(); i++) {
    sine.left[i] = static_cast<float>(std::sin(2 * M_PI * 997 * static_cast<double>(i) / RATE));
  }
  // The sine is steady, so both ways of measuring have to agree on it.
  EXPECT_NEAR(packer::loudness(sine, true), -3.01, 0.05);
  EXPECT_NEAR(packer::loudness(sine, false), -3.01, 0.05);
}

TEST(SoundTest, bringsAllSoundsToOneLoudnessWithoutClipping) {
  const std::string voices[] = {
      R"("instrument": "flute", "notes": "c5 e g")",
      R"("instrument": "bass", "octave": 2, "notes": "c g")",
      R"("instrument": "creature", "notes": "c5>g5 e5", "sing": "pyo kan")",
      R"("instrument": "brush", "notes": "x:1/4 x x x")",
  };
  for (const std::string& voice : voices) {
    const Stereo sound = play(R"({"voices": [{)" + voice + "}]}");
    EXPECT_NEAR(packer::loudness(sound, false), -17, 1) << voice;
    EXPECT_LT(packer::peak(sound), 0.9) << voice;
  }
}

TEST(SoundTest, aLoopGoesOnWhereItEnds) {
  const Stereo loop = play(R"({"tempo": 120, "loop": true, "chords": "C G",
      "voices": [{"instrument": "harp", "notes": "1 5 8 5"}]})");
  // Two chords of 4 beats at tempo 120 last 4 seconds, and what still sounds after that must not
  // make the loop longer.
  ASSERT_EQ(loop.left.size(), static_cast<size_t>(RATE * 4));
  // Finds the largest step between neighbouring samples. The index wraps around, so asking for the
  // one at the end compares the first sample with the last; from must be at least 1.
  const auto steepest = [](const Samples& samples, size_t from, size_t to) {
    float steepest = 0;
    for (size_t i = from; i < to; i++) {
      steepest = std::max(steepest, std::abs(samples[i % samples.size()] - samples[i - 1]));
    }
    return steepest;
  };
  const size_t end = loop.left.size();
  EXPECT_LE(steepest(loop.left, end, end + 1), steepest(loop.left, 1, end));
  // A silent end would pass the check above without proving anything, so there has to be sound at
  // the seam.
  EXPECT_GT(std::abs(loop.left[end - 1]) + std::abs(loop.left[end - 50]), 0.001);
}

// Counts the samples of each side that a player would get. Four bytes make one frame, two for each
// side, and a new format is only news and no reason to stop.
size_t decodedLength(const runtime::Bytes& mp3) {
  mpg123_handle* decoder = mpg123_new(nullptr, nullptr);
  mpg123_param(decoder, MPG123_ADD_FLAGS, MPG123_QUIET, 0);
  mpg123_open_feed(decoder);
  mpg123_feed(decoder, mp3.data(), mp3.size());
  size_t frames = 0, got = 0;
  std::vector<int16_t> buffer(1 << 16);
  for (int result = MPG123_NEW_FORMAT; result == MPG123_OK || result == MPG123_NEW_FORMAT;) {
    result = mpg123_read(decoder, buffer.data(), buffer.size() * 2, &got);
    frames += got / 4;
  }
  mpg123_delete(decoder);
  return frames;
}

TEST(SoundTest, anMp3KeepsTheLengthOfItsLoop) {
  // Loops whose last mp3 frame would hold 0, 20, 60 and 1151 samples.
  for (const int32_t rest : {0, 20, 60, 1151}) {
    // The tempo is chosen so that one beat, and with it the loop, lasts 30 full mp3 frames of 1152
    // samples and the rest.
    const std::string tempo = std::to_string(60.0 * RATE / (1152 * 30 + rest + 0.5));
    const Stereo loop = play(R"({"loop": true, "voices": [{"instrument": "tone", "notes": "c"}],
        "tempo": )" + tempo + "}");
    EXPECT_NEAR(loop.left.size(), 1152 * 30 + rest, 47);
    EXPECT_EQ(decodedLength(packer::toMp3(loop)), loop.left.size()) << rest;
  }
}

}  // namespace
