/*
 * Plays generated tones through the shared mixer and measures loudness, length and pitch of what
 * comes out. The fixture installs a clock that the test moves by hand; after each step the mixer
 * passes its samples to a listener, which sorts them into left and right. The tests near the end
 * open an SDL device and check who sets the pace: the device, or the clock once the device sleeps.
 * The mixer outlives each test, so the fixture must detach all that it attached.
 */
#include "platform/runtime/Sound.h"

#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <fstream>
#include <iterator>
#include <thread>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/SoundMixer.h"
#include "support/Media.h"
#include "support/TestFolder.h"

namespace runtime {
namespace {

using testsupport::makeMedia;

// A file that can't be opened gives empty bytes and no error.
Bytes readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return Bytes(std::istreambuf_iterator<char>(file), {});
}

/// What was heard while the clock moved on.
struct Heard {
  std::vector<float> left, right;

  static float peak(const std::vector<float>& side) {
    float peak = 0;
    for (float sample : side) peak = std::max(peak, std::abs(sample));
    return peak;
  }
  float leftPeak() const { return peak(left); }
  float rightPeak() const { return peak(right); }
  /// Milliseconds from the first to the last sample that isn't silent.
  double soundingMillis() const {
    auto loud = [](float sample) { return std::abs(sample) > 0.02f; };
    auto first = std::ranges::find_if(left, loud);
    // base() of the reverse iterator points one behind the last loud sample, so the difference
    // counts that sample too. If all is silent, first is the end and last the beginning, and the
    // result is 0.
    auto last = std::find_if(left.rbegin(), left.rend(), loud).base();
    return first < last ? static_cast<double>(last - first) * 1000 / SoundMixer::RATE : 0;
  }
  // Counts steps from below zero to zero or above. A tone of 441 Hz makes 441 of them a second, so
  // the count shows a wrong pitch as well as a gap; silence adds none.
  int32_t risingCrossings() const {
    int32_t count = 0;
    for (size_t i = 1; i < left.size(); ++i) count += left[i - 1] < 0 && left[i] >= 0;
    return count;
  }
};

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    setenv("SDL_AUDIODRIVER", "dummy", 1);  // a device on any machine, which nobody hears
    installClock(&clock_);
    // Brings the mixer to the new clock before the listener is set, so nothing from this step is
    // counted as heard.
    soundMixer().advance();
    soundMixer().listen([this](const std::vector<float>& samples) {
      // Samples come in pairs, left before right.
      for (size_t i = 0; i < samples.size(); i += 2) {
        heard_.left.push_back(samples[i]);
        heard_.right.push_back(samples[i + 1]);
      }
    });
  }
  ~SoundTest() override {
    soundMixer().closeDevice();
    soundMixer().stopAll();
    // The listener holds this and the clock is a member, so both must be out of use before the
    // fixture is gone.
    soundMixer().listen(nullptr);
    installClock(nullptr);
  }

  // Moves the clock in steps of 10 ms, rounding up, and returns only what was heard during this
  // call.
  Heard hear(int32_t millis) {
    heard_ = {};
    for (int32_t passed = 0; passed < millis; passed += 10) {
      clock_.advance(10);
      soundMixer().advance();
    }
    return heard_;
  }

  /// A tone of half the full amplitude.
  static std::string tone(const std::string& seconds, const std::string& options = "") {
    // The name contains the length and the options, so different tones get different files. Other
    // characters become underscores: "-ar 22050" gives tone0.5_ar_22050.mp3.
    std::string name = "tone" + seconds + options + ".mp3";
    std::ranges::replace_if(
        name, [](char c) { return !std::isalnum(c) && c != '.'; }, '_');
    return makeMedia(name, "-f lavfi -i 'aevalsrc=0.5*sin(2*PI*441*t):s=44100:d=" + seconds +
                               "' -b:a 128k " + options);
  }

  ManualClock clock_;
  Heard heard_;
};

TEST_F(SoundTest, streamedAndDecodedSoundsPlayWholeWhateverTheirFormat) {
  for (const char* options : {"", "-ar 22050", "-ar 48000 -af 'pan=stereo|c0=c0|c1=c0'"}) {
    SCOPED_TRACE(options);
    auto path = tone("0.5", options);
    for (const auto& sound : {Sound::stream(path), Sound::decode(readFile(path))}) {
      int32_t ends = 0;
      auto channel = sound->play();
      ASSERT_TRUE(channel);
      channel->onEnd(always([&ends, expected = channel.get()](const Ptr<SoundChannel>& ended) {
        EXPECT_EQ(ended.get(), expected);
        ++ends;
      }));
      auto heard = hear(400);
      EXPECT_NEAR(channel->position(), 400, 1);
      EXPECT_NEAR(heard.leftPeak(), 0.5, 0.05);
      EXPECT_NEAR(heard.rightPeak(), 0.5, 0.05);
      // 441 * 0.4 is about 176 waves, whatever sample rate the file has.
      EXPECT_NEAR(heard.risingCrossings(), 441 * 0.4, 2);
      EXPECT_EQ(ends, 0);
      // 400 of the 500 ms have been played, so 100 are left, and the end event falls into this
      // stretch.
      EXPECT_NEAR(hear(400).soundingMillis(), 100, 3);
      EXPECT_EQ(ends, 1);
    }
  }
}

TEST_F(SoundTest, aRepeatStartsAtTheBeginningWithoutAGap) {
  auto path = tone("0.5");
  for (const auto& sound : {Sound::stream(path), Sound::decode(readFile(path))}) {
    // Starts at 300 ms and repeats twice: 200 ms to the end and then two full runs, 1,200 ms in
    // all.
    auto channel = sound->play(300, 2);
    EXPECT_DOUBLE_EQ(channel->position(), 300);
    auto heard = hear(250);
    // After 250 ms the first 200 have reached the end and 50 belong to the repeat.
    EXPECT_NEAR(channel->position(), 50, 2);
    auto rest = hear(1500);
    heard.left.insert(heard.left.end(), rest.left.begin(), rest.left.end());
    EXPECT_NEAR(heard.soundingMillis(), 200 + 2 * 500, 3);
    EXPECT_NEAR(heard.risingCrossings(), 441 * 1.2, 3);

    EXPECT_NEAR(sound->play(99'999, 1)->position(), 99'999, 1);
    EXPECT_NEAR(hear(1000).soundingMillis(), 500, 3) << "a start behind the end leaves the repeat";
  }
}

TEST_F(SoundTest, aRateMakesASoundShorterAndHigher) {
  // The arguments are start, repeats, volume, pan and rate. At rate 2 a run lasts 250 ms, and 882
  // waves a second over both runs make 441.
  Sound::decode(readFile(tone("0.5")))->play(0, 1, 1, 0, 2);
  const Heard heard = hear(1000);
  EXPECT_NEAR(heard.soundingMillis(), 2 * 250, 3);
  EXPECT_NEAR(heard.risingCrossings(), 441, 3);
}

TEST_F(SoundTest, volumeAndPanApplyAtOnceAndChannelsAddUp) {
  auto sound = Sound::decode(readFile(tone("0.5")));
  // The tone's 0.5 times the volume 0.4 gives 0.2, and a pan of -1 puts all of it on the left.
  auto quiet = sound->play(0, 9, 0.4, -1);
  auto heard = hear(50);
  EXPECT_NEAR(heard.leftPeak(), 0.2, 0.02);
  EXPECT_EQ(heard.rightPeak(), 0);
  EXPECT_NEAR(quiet->leftPeak(), 0.2, 0.02);
  EXPECT_EQ(quiet->rightPeak(), 0);

  quiet->setPan(0.5);
  // Heard but not measured, as the change may still be under way in these 10 ms.
  hear(10);
  heard = hear(50);
  // A pan of 0.5 leaves the right side at 0.2 and halves the left one.
  EXPECT_NEAR(heard.leftPeak(), 0.1, 0.01);
  EXPECT_NEAR(heard.rightPeak(), 0.2, 0.02);

  quiet->setVolume(0);
  hear(10);
  EXPECT_EQ(hear(50).rightPeak(), 0);
}

TEST_F(SoundTest, manyPlayingsOfASoundShareItsLoudness) {
  const auto sound = Sound::decode(readFile(tone("0.5")));
  sound->play(0, 9, 0.2);
  for (int32_t i = 0; i < 3; ++i) sound->play(0, 0, 0.2);
  hear(50);
  // Each playing reaches 0.5 * 0.2 = 0.1. Four of them add up to 0.4, which is divided by the root
  // of 4 and gives 0.2.
  EXPECT_NEAR(hear(50).leftPeak(), 4 * 0.1 / std::sqrt(4), 0.01);
  hear(500);
  EXPECT_NEAR(hear(50).leftPeak(), 0.1, 0.01) << "those that have ended count no longer";
}

TEST_F(SoundTest, tooLoudASumIsTurnedDownAndNeverCut) {
  const auto bytes = readFile(tone("0.5"));
  const auto quiet = Sound::decode(bytes)->play(0, 9, 0.4);
  // Decoded anew each time, so these count as different sounds and don't share their loudness as
  // in the test above. Unlimited, the sum would reach 4 * 0.5 + 0.2 = 2.2.
  for (int32_t i = 0; i < 4; ++i) Sound::decode(bytes)->play();
  hear(20);
  const Heard loud = hear(400);
  EXPECT_LT(loud.leftPeak(), 0.9);
  EXPECT_GT(loud.leftPeak(), 0.7);
  const auto isAtTop = [&](float sample) { return sample > 0.99f * loud.leftPeak(); };
  // A sine is above 99 percent of its peak for less than 5 percent of the time. A wave cut off at
  // the top would stay there much longer.
  EXPECT_LT(std::ranges::count_if(loud.left, isAtTop), 0.1 * double(loud.left.size()));
  hear(500);
  // Once the loud ones have ended, the quiet one must be back at 0.5 * 0.4.
  EXPECT_NEAR(hear(50).leftPeak(), 0.2, 0.02);
}

TEST_F(SoundTest, aStartInTheMiddleIsNoTick) {
  // 441 * 0.3005 is about 132.52 waves, so the tone isn't at zero there; the mixer must ease it in
  // and still reach full loudness within 20 ms.
  Sound::decode(readFile(tone("0.5")))->play(300.5);
  const Heard heard = hear(20);
  EXPECT_LT(std::abs(heard.left.front()), 0.02);
  EXPECT_NEAR(heard.leftPeak(), 0.5, 0.05);
}

TEST_F(SoundTest, aStoppedSoundFallsSilentWithoutAnEndEvent) {
  auto sound = Sound::decode(readFile(tone("0.5")));
  auto first = sound->play();
  auto second = sound->play();
  int32_t ends = 0;
  auto stopOther = [&ends](Ptr<SoundChannel> other) {
    return always([&ends, other] {
      ++ends;
      other->stop();
    });
  };
  // Both sounds started together and end together, and whichever end is told first stops the
  // other, whose own event must then stay away.
  first->onEnd(stopOther(second));
  second->onEnd(stopOther(first));
  hear(1000);
  EXPECT_EQ(ends, 1) << "the first end stopped the other, which had ended in the same frame";

  auto stopped = sound->play();
  stopped->onEnd(always([&ends] { ++ends; }));
  hear(100);
  stopped->stop();
  hear(10);
  EXPECT_EQ(hear(1000).leftPeak(), 0);
  // Still the 1 from above: stop() sends no end event.
  EXPECT_EQ(ends, 1);
}

TEST_F(SoundTest, noChannelIsGivenWhenAllAreTaken) {
  auto sound = Sound::decode(readFile(tone("0.5")));
  std::vector<Ptr<SoundChannel>> channels;
  while (auto channel = sound->play()) channels.push_back(channel);
  EXPECT_EQ(channels.size(), SoundMixer::MOST_CHANNELS);
  // One stopped channel makes room for exactly one new sound.
  channels[3]->stop();
  EXPECT_TRUE(sound->play());
  EXPECT_FALSE(sound->play());
  hear(600);
  EXPECT_TRUE(sound->play());
}

TEST_F(SoundTest, whatIsNoMp3IsRefusedAndWhatIsDamagedPlaysAsFarAsItCan) {
  EXPECT_THROW(Sound::stream("no/such.mp3"), DataError);
  // A folder and a file that is no MP3. From another working directory these paths would only
  // repeat the case of a missing file.
  EXPECT_THROW(Sound::stream("tests"), DataError);
  EXPECT_THROW(Sound::stream("CMakeLists.txt"), DataError);
  EXPECT_THROW(Sound::decode({}), DataError);
  EXPECT_THROW(Sound::decode(Bytes(5000, 0)), DataError);

  Bytes whole = readFile(tone("0.5"));
  Bytes cut(whole.begin(), whole.begin() + static_cast<ptrdiff_t>(whole.size() / 2));
  EXPECT_TRUE(Sound::decode(cut)->play());
  // Half the bytes hold about half of the 500 ms; the wide tolerance allows for frames lost at the
  // cut.
  EXPECT_NEAR(hear(1000).soundingMillis(), 250, 60);

  for (uint32_t seed = 1; seed <= 60; ++seed) {
    // A fixed seed for each round makes a failure repeatable.
    seedRandom(seed);
    Bytes damaged = whole;
    for (int32_t i = 0; i < 40; ++i) {
      damaged[static_cast<size_t>(random() * static_cast<double>(whole.size()))] =
          static_cast<uint8_t>(random() * 256);
    }
    // Damage may be refused with a DataError or be played; any other exception or a crash fails
    // the test.
    try {
      Sound::decode(damaged)->play();
    } catch (const DataError&) {
    }
  }
  hear(200);
}

TEST_F(SoundTest, theDeviceTakesOverFromTheClock) {
  // Without the manual clock, time is real and the sound runs at the pace of the device.
  installClock(nullptr);
  ASSERT_TRUE(soundMixer().openDevice());
  const auto sound = Sound::decode(readFile(tone("0.5")));
  const uint32_t start = getTimer();
  const auto channel = sound->play();
  bool ended = false;
  channel->onEnd(always([&ended] { ended = true; }));
  while (!ended && getTimer() - start < 60'000) {
    soundMixer().advance();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(ended);
  // The tone lasts 500 ms; the loose limit only rules out that it was rushed through.
  EXPECT_GE(getTimer() - start, 300u);
}

TEST_F(SoundTest, theClockTakesOverFromADeviceThatSleeps) {
  ASSERT_TRUE(soundMixer().openDevice());
  constexpr SDL_AudioDeviceID FIRST_DEVICE = 2;
  SDL_PauseAudioDevice(FIRST_DEVICE, 1);
  // Makes sure that the number above really names the mixer's device, or the pause would have no
  // effect.
  ASSERT_EQ(SDL_GetAudioDeviceStatus(FIRST_DEVICE), SDL_AUDIO_PAUSED);
  auto channel = Sound::decode(readFile(tone("0.5")))->play();
  bool ended = false;
  channel->onEnd(always([&ended] { ended = true; }));
  // By the clock the 500 ms are long over, but the mixer still waits for the device. During the
  // next second it must give up and follow the clock.
  hear(900);
  EXPECT_FALSE(ended) << "it may only be late";
  hear(1000);
  EXPECT_TRUE(ended);
}

TEST_F(SoundTest, aDeviceThatTakesNoMoreSoundIsLeftBehind) {
  const TestFolder folder;
  const std::string pipe = folder.place() + "/device";
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  // Opened for both directions, so that on Linux neither this call nor SDL's own opening waits for
  // another end. Not blocking matters for the reads at the end of the test.
  const int end = open(pipe.c_str(), O_RDWR | O_NONBLOCK);
  setenv("SDL_AUDIODRIVER", "disk", 1);
  // SDL's disk driver writes its sound to this path, here a pipe that nobody empties.
  setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
  ASSERT_TRUE(soundMixer().openDevice());
  int filled = -1, before = -2;
  // Goes on until two looks, 100 ms apart, find the same number of bytes and it isn't 0: the pipe
  // is full and the device's thread is stuck in its write. The different start values let the loop
  // begin.
  while (std::exchange(before, filled) != filled || filled == 0) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    ioctl(end, FIONREAD, &filled);
  }
  const auto began = std::chrono::steady_clock::now();
  // Must return although that write doesn't.
  soundMixer().closeDevice();
  EXPECT_LT(std::chrono::steady_clock::now() - began, std::chrono::seconds(10));

  // The other tests need a device that is gone.
  char sound[4096];
  // Emptying the pipe lets the stuck write finish, after which SDL's audio can shut down.
  while (SDL_WasInit(SDL_INIT_AUDIO)) {
    if (read(end, sound, sizeof sound) < 0) std::this_thread::yield();
  }
  close(end);
}

}  // namespace
}  // namespace runtime
