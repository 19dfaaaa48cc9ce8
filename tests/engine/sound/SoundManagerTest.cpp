/*
 * Plays music, voices and effects through SoundManager and judges them by what the mixer puts out.
 * The fixture stores generated tones as mp3 files in the cache folder and records the mix while
 * run() lets time pass; level() then tells how strongly one pitch sounds in it. Since measuring
 * takes playing time itself, the order and the lengths of the steps in a test matter. The tests at
 * the end put a FakeSoundPool in the mixer's place for effects and read its log.
 */
#include "engine/sound/SoundManager.h"

#include <fstream>
#include <iterator>
#include <numbers>

#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/resources/RsrcManager.h"
#include "platform/runtime/SoundMixer.h"
#include "support/EngineTest.h"
#include "support/FakeHttp.h"
#include "support/Media.h"

namespace yolkmote {
namespace {

using runtime::Bytes;

// Every sound is a tone of half the full amplitude, so that each can be told in the mix. Those of
// the music change with its second second.
constexpr double LOW = 300, HIGH = 500, OTHER = 800, VOICE = 1300, EFFECT = 2100;

Bytes tones(double first, double firstSeconds, double second = 0, double secondSeconds = 0) {
  const auto tone = [](double pitch, double seconds) {
    return "aevalsrc=0.5*sin(2*PI*" + std::to_string(pitch) +
           "*t):s=44100:d=" + std::to_string(seconds);
  };
  // The name holds every pitch and length in tenths, so two recipes don't share a file: LOW and
  // HIGH for a second each give tones_3000_10_5000_10.mp3.
  std::string name = "tones";
  for (double part : {first, firstSeconds, second, secondSeconds})
    name += "_" + std::to_string(std::lround(part * 10));
  const std::string path = testsupport::makeMedia(
      name + ".mp3",
      "-f lavfi -i '" + tone(first, firstSeconds) +
          (secondSeconds > 0 ? "[a];" + tone(second, secondSeconds) + "[b];[a][b]concat=v=0:a=1'"
                             : "'") +
          " -b:a 128k");
  std::ifstream file(path, std::ios::binary);
  return Bytes(std::istreambuf_iterator<char>(file), {});
}

class SoundManagerTest : public EngineTest {
 protected:
  explicit SoundManagerTest(int32_t platform = 3) : EngineTest(64, 114, platform) {
    runtime::soundMixer().listen([this](const std::vector<float>& samples) {
      // The samples alternate between the two channels, and one channel is enough to measure.
      for (size_t i = 0; i < samples.size(); i += 2) heard.push_back(samples[i]);
    });
    put("music/Long", tones(LOW, 1, HIGH, 1));
    put("music/Other", tones(OTHER, 1));
    put("voice/700", tones(VOICE, 0.5));
    put("sound/beep", tones(EFFECT, 0.5));
    put("sound/jin3", tones(EFFECT, 0.5));
  }
  // The mixer is shared and the listener refers to this fixture, so it has to go before the
  // fixture does.
  ~SoundManagerTest() override { runtime::soundMixer().listen(nullptr); }

  static void put(const std::string& name, const Bytes& mp3) {
    runtime::folders().cache.write("rsrc/" + name + ".mp3", mp3);
  }

  /// How loud a tone is in the next tenth of a second, as a part of its full volume.
  double level(double pitch) {
    // Each call plays another 0.1 s, so two calls in one expression measure one tenth after the
    // other.
    heard.clear();
    run(0.1);
    double real = 0, imaginary = 0;
    // Summing against both cosine and sine makes the phase of the tone irrelevant. In 0.1 s each
    // pitch used here fits a whole number of waves, 30 for LOW and 50 for HIGH, so the other tones
    // cancel out.
    for (size_t i = 0; i < heard.size(); ++i) {
      const double angle =
          2 * std::numbers::pi * pitch * static_cast<double>(i) / runtime::SoundMixer::RATE;
      real += heard[i] * std::cos(angle);
      imaginary += heard[i] * std::sin(angle);
    }
    constexpr double ENCODED = 0.95;  // what LAME leaves of a sound's volume
    // A tone of amplitude 0.5 gives a sum of 0.25 per sample, so the factor 4 turns full volume
    // into 1.
    return std::hypot(real, imaginary) / static_cast<double>(heard.size()) * 4 / ENCODED;
  }

  std::vector<float> heard;
};

// Music at volume 1 is expected at 0.85, whereas voices and effects reach 1.
constexpr double FULL = 0.85, NEAR = 0.04;

TEST_F(SoundManagerTest, musicLoopsAndAnotherTrackTakesItsPlace) {
  // One repeat makes two passes of 2 s. The measurements fall at 0 s (LOW), 1.1 s (HIGH) and 2.2 s
  // (LOW again), and the last look at 4.3 s finds the music over.
  SoundManager::playMusic("Long", 1);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "Long");
  EXPECT_NEAR(level(LOW), FULL, NEAR);
  run(1);
  SoundManager::playMusic("Long", 1);
  EXPECT_NEAR(level(HIGH), FULL, NEAR) << "the track that plays is not begun again";
  run(1);
  EXPECT_NEAR(level(LOW), FULL, NEAR);
  run(2);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "") << "one repeat was asked for";

  SoundManager::playMusic("Long", -1);
  SoundManager::playMusic("Other", -1);
  run(3);
  EXPECT_NEAR(level(OTHER), FULL, NEAR);
  EXPECT_NEAR(level(LOW) + level(HIGH), 0, NEAR);
  SoundManager::setMusicVolume(0.5);
  run(0.02);
  EXPECT_NEAR(level(OTHER), FULL / 2, NEAR);
}

TEST_F(SoundManagerTest, musicFades) {
  SoundManager::playMusic("Other", -1);
  run(0.1);
  SoundManager::fadeOutMusic(1);
  // The tenth that is measured runs from 0.45 to 0.55 s of a fade of 1 s, so its average is half
  // the volume.
  run(0.45);
  EXPECT_NEAR(level(OTHER), FULL / 2, NEAR);
  SoundManager::playMusic("Long", -1);
  run(1);
  EXPECT_NEAR(level(HIGH), FULL, NEAR) << "the fade was that of the last track";
  SoundManager::fadeOutMusic(0.5);
  run(0.6);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "");
  EXPECT_NEAR(level(HIGH) + level(LOW), 0, NEAR);

  SoundManager::fadeInMusic("Other", 1, -1);
  run(0.45);
  EXPECT_NEAR(level(OTHER), FULL / 2, NEAR);
  run(0.6);
  EXPECT_NEAR(level(OTHER), FULL, NEAR);
}

TEST_F(SoundManagerTest, musicStepsBackWhileAVoiceSpeaks) {
  SoundManager::playMusic("Other", -1);
  for (const bool quickly : {true, false}) {
    SoundManager::Handle voice;
    // One repeat lets the voice of 0.5 s speak for a whole second, long enough for both
    // measurements below.
    EXPECT_TRUE(SoundManager::playVoice("rsrc/voice/700.mp3", quickly, 1, 0,
                                        always([&](const SoundManager::Handle& h) { voice = h; })));
    run(0.3);
    // The fade would reach silence 0.6 s into the voice, which speaks until 1 s. Music back at
    // full volume afterwards shows that the fade was dropped and not merely delayed.
    SoundManager::fadeOutMusic(0.3);
    run(0.05);
    EXPECT_NEAR(level(OTHER), FULL * 0.2, NEAR);
    EXPECT_NEAR(level(VOICE), 1, NEAR);
    EXPECT_TRUE(SoundManager::isPlayingVoice(voice));
    EXPECT_TRUE(SoundManager::isPlayingLoudVoice(voice));
    run(1);
    EXPECT_FALSE(SoundManager::isPlayingVoice(voice));
    EXPECT_NEAR(level(OTHER), FULL, NEAR) << "the voice has put an end to the fade";
  }

  // Nine repeats keep the voice speaking for about 5 s, well past the start of the new track.
  SoundManager::playVoice("rsrc/voice/700.mp3", true, 9);
  run(0.5);
  SoundManager::playMusic("Long", -1);
  run(0.3);
  EXPECT_NEAR(level(LOW), FULL * 0.2, NEAR) << "a new track steps back as well";
}

TEST_F(SoundManagerTest, musicGoesOnWhereItWasWhenBothPausesAreOver) {
  using Step = void (*)();
  const Step orders[][4] = {
      {SoundManager::pause, SoundManager::pauseInApp, SoundManager::resume,
       SoundManager::resumeInApp},
      {SoundManager::pauseInApp, SoundManager::pause, SoundManager::resume,
       SoundManager::resumeInApp},
      {SoundManager::pauseInApp, SoundManager::pause, SoundManager::resumeInApp,
       SoundManager::resume},
  };
  for (const auto& order : orders) {
    // Starting at 700 ms, the track is at 1.2 s, within HIGH, when the first pause comes. After
    // the last step it plays on to 1.3 s, is measured there, and reaches its beginning again at 2
    // s.
    SoundManager::playMusic("Long", 0, 700);
    run(0.5);
    for (const Step step : order) {
      step();
      run(0.1);
      // After the third step one of the two pauses is still in force, whichever order was taken,
      // so nothing may sound yet.
      if (step != order[3]) {
        EXPECT_NEAR(level(HIGH) + level(LOW), 0, NEAR);
      }
    }
    EXPECT_NEAR(level(HIGH), FULL, NEAR);
    run(0.6);
    EXPECT_NEAR(level(LOW), FULL, NEAR) << "the interrupted pass comes before the whole track";
    // Without this the next round would find the same track playing, and a track that plays is not
    // begun again.
    SoundManager::stopMusic();
  }
}

TEST_F(SoundManagerTest, whatIsAskedForInAPauseWaitsOrIsRefused) {
  SoundManager::playMusic("Other", -1);
  SoundManager::pauseInApp();
  // Music asked for during a pause is remembered and begins on resuming, in place of the track
  // before. The voice is refused with false and the effect is dropped, and neither calls back, so
  // answers stays 0.
  SoundManager::playMusic("Long", -1);
  int32_t answers = 0;
  const auto count = always([&answers] { ++answers; });
  EXPECT_FALSE(SoundManager::playVoice("rsrc/voice/700.mp3", true, 0, 0, count));
  SoundManager::playEffect("beep", 0, 0, count);
  run(0.2);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "");
  EXPECT_NEAR(level(EFFECT) + level(VOICE) + level(LOW), 0, NEAR);
  SoundManager::resumeInApp();
  EXPECT_NEAR(level(LOW), FULL, NEAR);
  EXPECT_EQ(answers, 0);
}

TEST_F(SoundManagerTest, aDownloadNeitherReplacesANewerTrackNorBreaksAPause) {
  FakeHttp http;
  // The fixture has not stored this track, so it has to be fetched. Its answer comes after "Other"
  // was asked for and must not take over.
  SoundManager::playMusic("Far", -1);
  SoundManager::playMusic("Other", -1);
  http.answer(tones(LOW, 1));
  run(0.1);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "Other");

  SoundManager::playMusic("Farther", -1);
  SoundManager::pause();
  // The download ends within the pause: it has to stay silent, yet be the track that resume
  // starts.
  http.answer(tones(HIGH, 1));
  run(0.2);
  EXPECT_NEAR(level(HIGH) + level(OTHER), 0, NEAR);
  SoundManager::resume();
  EXPECT_EQ(SoundManager::getplayingMusicName(), "Farther");
  EXPECT_NEAR(level(HIGH), FULL, NEAR);
}

TEST_F(SoundManagerTest, effectsOverlapEachWithItsVolume) {
  // Both files hold the same tone, so the difference comes from the name: jin3 has a volume of 0.5
  // of its own, and the rate given multiplies it to 0.5 * 0.5 = 0.25.
  const struct {
    const char* name;
    double rate, expected;
  } effects[] = {{"beep", 1, 1}, {"jin3", 1, 0.5}, {"jin3", 0.5, 0.25}};
  for (const auto& effect : effects) {
    SoundManager::playEffect(effect.name, 0, 0, {}, effect.rate);
    run(0.05);
    EXPECT_NEAR(level(EFFECT), effect.expected, NEAR) << effect.name << effect.rate;
    run(0.5);
  }

  // The effect volume touches effects alone: the voice stays at 1, and the music is lowered by the
  // voice, not by this.
  SoundManager::setEffectVolume(0.4);
  SoundManager::Handle beep;
  SoundManager::playMusic("Other", -1);
  SoundManager::playVoice("rsrc/voice/700.mp3", true, 9);
  SoundManager::playEffect("beep", 9, 0, always([&](const SoundManager::Handle& h) { beep = h; }));
  run(0.3);
  EXPECT_NEAR(level(EFFECT), 0.4, NEAR);
  EXPECT_NEAR(level(VOICE), 1, NEAR);
  EXPECT_NEAR(level(OTHER), FULL * 0.2, NEAR);
  SoundManager::stopEffect(beep);
  run(0.05);
  EXPECT_NEAR(level(EFFECT), 0, NEAR);
}

TEST_F(SoundManagerTest, thePackedSoundsAreHeard) {
  const std::function<void()> sounds[] = {
      [] { SoundManager::playMusic("Title_home", -1); },
      [] { SoundManager::playEffect("btn_ok"); },
      [] { SoundManager::playVoice("rsrc/voice/1.mp3"); },
  };
  // The fixture writes none of these three sounds. What they contain isn't known here, so the
  // loudest sample just has to exceed 0.05.
  for (const auto& start : sounds) {
    heard.clear();
    start();
    run(0.6);
    EXPECT_GT(*std::ranges::max_element(heard), 0.05);
    SoundManager::stopMusic();
    run(1.5);
  }
}

TEST_F(SoundManagerTest, whatHoldsNoSoundStaysSilentAndComesAnew) {
  const auto isKept = [](const std::string& name) {
    return runtime::folders().cache.exists("rsrc/" + name + ".mp3");
  };
  // Bytes that cannot be decoded end the music that was playing, and the stored file is deleted so
  // that it doesn't stand in the way of a good copy.
  put("music/Broken", Bytes(2000, 1));
  SoundManager::playMusic("Other", -1);
  SoundManager::playMusic("Broken", -1);
  EXPECT_EQ(SoundManager::getplayingMusicName(), "");
  EXPECT_FALSE(isKept("music/Broken"));
  int32_t answers = 0;
  for (const bool quickly : {true, false}) {
    // Stored anew for each round because the failed playing removes it. playVoice still returns
    // true, as the failure is told through the callback with an empty handle.
    put("voice/800", Bytes(2000, 1));
    EXPECT_TRUE(SoundManager::playVoice("rsrc/voice/800.mp3", quickly, 0, 0,
                                        always([&](const SoundManager::Handle& voice) {
                                          EXPECT_EQ(voice, SoundManager::Handle());
                                          ++answers;
                                        })));
    run(0.1);
    EXPECT_FALSE(isKept("voice/800"));
  }
  EXPECT_EQ(answers, 2);
}

// ---- the phone's sound pool ------------------------------------------------------------------

class FakeSoundPool : public SoundPool {
 public:
  bool isUsable() const override { return true; }
  // Keeps the completion for the test to call, so a test decides when a sound is loaded and
  // whether it failed. Ids count from 1, and a file that cannot be opened gives -1 and no
  // completion.
  int32_t load(const std::string& file, runtime::Later<void(int32_t)> completion) override {
    if (!std::ifstream(file)) return -1;
    loads.push_back(std::move(completion));
    return static_cast<int32_t>(loads.size());
  }
  void unload(int32_t soundId) override { log += "unload " + std::to_string(soundId) + ";"; }
  int32_t play(int32_t soundId, double left, double right, int32_t loops, double rate) override {
    EXPECT_EQ(left, right);
    EXPECT_EQ(rate, 1);
    log += "play " + std::to_string(soundId) + " at " + runtime::toText(left) + " x" +
           std::to_string(loops) + ";";
    // Stream ids lie 100 above sound ids, so the log shows whether the right kind of id was passed
    // to stop.
    return 100 + soundId;
  }
  void stop(int32_t streamId) override { log += "stop " + std::to_string(streamId) + ";"; }

  std::vector<runtime::Later<void(int32_t)>> loads;
  std::string log;
};

class AndroidSoundTest : public SoundManagerTest {
 protected:
  // Platform 1 is the one whose effects go to the pool; the base fixture otherwise uses 3.
  AndroidSoundTest() : SoundManagerTest(1) {
    SoundManager::offerSoundPool([this] { return pool; });
  }
  // The function offered refers to this fixture, so SoundManager must let go of it first.
  ~AndroidSoundTest() override { SoundManager::offerSoundPool(nullptr); }

  std::shared_ptr<FakeSoundPool> pool = std::make_shared<FakeSoundPool>();
};

TEST_F(AndroidSoundTest, effectsPlayThroughTheSoundPool) {
  SoundManager::Handle handle;
  const auto keep = always([&](const SoundManager::Handle& playing) { handle = playing; });
  SoundManager::playEffect("jin3", -1, 0, keep);
  EXPECT_EQ(pool->log, "") << "it isn't loaded yet";
  // Finishing the load starts the effect that was waiting and hands over its handle, stream 100 +
  // 1. The second request needs no new load and plays at once.
  pool->loads.at(0)(1);
  EXPECT_EQ(handle, SoundManager::Handle(101));
  SoundManager::playEffect("jin3", 2);
  SoundManager::stopEffect(handle);
  EXPECT_EQ(pool->log, "play 1 at 0.5 x0;play 1 at 0.5 x2;stop 101;");

  pool->log.clear();
  SoundManager::playEffect("beep");
  // A negative number reports a failed load. It is remembered, so the next request neither loads
  // nor plays, until unloadAllEffect forgets it; only sound 1, which did load, is unloaded.
  pool->loads.at(1)(-2);
  SoundManager::playEffect("beep");
  EXPECT_EQ(pool->loads.size(), 2u) << "what failed is not tried again";
  SoundManager::unloadAllEffect();
  EXPECT_EQ(pool->log, "unload 1;");
  SoundManager::playEffect("beep");
  EXPECT_EQ(pool->loads.size(), 3u);
}

TEST_F(AndroidSoundTest, theMixerPlaysWhenTheSettingsForbidThePool) {
  DataStorage::getLocalData()->setNoUseSoundPool(true);
  SoundManager::playEffect("beep");
  run(0.05);
  EXPECT_NEAR(level(EFFECT), 1, NEAR);
  EXPECT_TRUE(pool->loads.empty());
}

}  // namespace
}  // namespace yolkmote
