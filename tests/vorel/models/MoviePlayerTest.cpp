/*
 * Plays short generated films and checks the callbacks, the picture, the sound and the choice of
 * file. A test writes a film into the fixture's package or cache folder, calls setup(), lets time
 * pass with watch() until the film is ready, and then calls play(). The folders and the sound
 * mixer are reached globally, so the constructor redirects them and the destructor resets them.
 */
#include "vorel/display/MoviePlayer.h"

#include <fstream>
#include <iterator>

#include "ModelsTest.h"
#include "platform/runtime/SoundMixer.h"
#include "support/Media.h"
#include "support/TestFolder.h"

using namespace vorel;

namespace {

constexpr uint32_t RED = 0xFFFF0000, BLUE = 0xFF0000FF;

/// The left half red, the right half blue, for a second and with a tone.
runtime::Bytes film(const std::string& size) {
  // The size is that of one half: "142x160" gives a film of 284 x 160. It is part of the name so
  // that films of two sizes do not share a file.
  const std::string path = testsupport::makeMedia(
      "halves-" + size + ".mp4",
      "-f lavfi -i 'color=red:s=" + size + ":r=25:d=1[r];color=blue:s=" + size +
          ":r=25:d=1[b];[r][b]hstack' -f lavfi -i 'sine=f=441:r=48000:d=1,volume=4' "
          "-c:v libx264 -pix_fmt yuv420p -c:a aac");
  std::ifstream file(path, std::ios::binary);
  return runtime::Bytes(std::istreambuf_iterator<char>(file), {});
}

class MoviePlayerTest : public ModelsTest {
 protected:
  MoviePlayerTest() : ModelsTest(640, 1136) {
    runtime::folders().package = runtime::Folder(package_.place());
    runtime::folders().cache = runtime::Folder(cache_.place());
    player->setReadyCallback([this] { calls.push_back("ready"); });
    player->setFinishedCallback([this] { calls.push_back("finished"); });
    stage().addChild(player);
    // The listener holds this, so the destructor has to take it off again.
    runtime::soundMixer().listen([this](const std::vector<float>& samples) {
      for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    });
  }
  ~MoviePlayerTest() override {
    runtime::soundMixer().stopAll();
    runtime::soundMixer().listen(nullptr);
    runtime::folders() = {};
  }

  void watch(double seconds) {
    // Starts anew with each call, so that an earlier tone can't pass for sound in a later stretch.
    loudest = 0;
    // A step is one film frame at 25 a second. The last step may go beyond the mark: 0.5 seconds
    // take 13 steps, which are 0.52.
    for (double passed = 0; passed < seconds; passed += 0.04) {
      frame(0.04);
      runtime::soundMixer().advance();
    }
  }
  /// Films are never quite the colour that they were made of.
  static bool looksLike(uint32_t color, uint32_t wanted) {
    // Alpha, at shift 24, is left out. Against a red of 255, 235 still passes and 234 does not.
    for (const int shift : {0, 8, 16}) {
      if (std::abs(int(color >> shift & 255) - int(wanted >> shift & 255)) > 20) return false;
    }
    return true;
  }

  TestFolder package_, cache_;
  Ptr<MoviePlayer> player = std::make_shared<MoviePlayer>();
  std::vector<std::string> calls;
  float loudest = 0;
};

TEST_F(MoviePlayerTest, LiesOnItsSideAndPlaysWithSound) {
  runtime::folders().package.write("rsrc/movie/movie-a.mp4", film("142x160"));
  // The result tells whether the small variant was chosen, not whether a film was found: a missing
  // one gives false too.
  EXPECT_FALSE(player->setup("movie-a"));
  watch(0.5);
  EXPECT_EQ(calls, std::vector<std::string>{"ready"});
  EXPECT_EQ(loudest, 0);
  EXPECT_FALSE(player->visible());
  EXPECT_NEAR(player->getPlayTime(), 1, 0.1);
  EXPECT_EQ(player->getTime(), 0);

  player->play();
  watch(0.5);
  EXPECT_TRUE(player->isPlaying());
  EXPECT_GT(loudest, 0.1);
  EXPECT_NEAR(player->getTime(), 0.5, 0.05);
  const auto picture = this->picture("movie");
  // The film is turned by a quarter, its left half to the top. Four times 284 x 160 is 1136 x 640,
  // which fills the upright stage.
  EXPECT_TRUE(looksLike(picture->pixel(320, 20), RED));
  EXPECT_TRUE(looksLike(picture->pixel(320, 1116), BLUE));
  EXPECT_EQ(player->bounds().height, 1136);
  EXPECT_NEAR(player->bounds().x + player->bounds().width / 2, 320, 0.01);

  // Together with the steps before, this is more than the film's one second.
  watch(0.7);
  EXPECT_EQ(calls, (std::vector<std::string>{"ready", "finished"}));
  EXPECT_TRUE(player->visible()) << "the last frame stays";
  // Stopping after the end hides the picture but must not call "finished" again.
  player->forceStop();
  EXPECT_FALSE(player->visible());
  EXPECT_EQ(calls.size(), 2u);
}

TEST_F(MoviePlayerTest, TheSmallVariantGoesFirst) {
  runtime::folders().package.write("rsrc/movie/movie-a.mp4", film("142x160"));
  runtime::folders().cache.write("rsrc/movie/movie-a_s.mp4", film("60x80"));
  EXPECT_TRUE(player->setup("movie-a"));
  EXPECT_FALSE(MoviePlayer::isSmallMovie("movie-a")) << "the cache does not count here";
  watch(0.1);
  // Two halves of 60 x 80 make 120 x 80, so it is the small film from the cache that was taken,
  // not the larger one from the package.
  EXPECT_EQ(player->bounds(), (quorral::Rectangle{-30, 200, 120, 80}));
  player->play();
  watch(0.1);
  // Disposed while it plays: the time that follows would outlast the film, yet "finished" must not
  // come.
  player->dispose();
  watch(1.5);
  EXPECT_EQ(calls, std::vector<std::string>{"ready"});
}

TEST_F(MoviePlayerTest, EndsWhenThereIsNothingToSee) {
  EXPECT_FALSE(player->setup("movie-a"));
  EXPECT_EQ(reports.errors,
            std::vector<std::string>{"not found resource video file : movie-a !!!"});
  EXPECT_FALSE(player->setup("../-secret"));
  watch(20);
  EXPECT_TRUE(calls.empty());

  // Three bytes are no film, so "ready" never comes. The player gives up by itself, later than 10
  // seconds but within about 17, and calls "finished" so that whoever waits can go on.
  runtime::folders().package.write("rsrc/movie/movie-a.mp4", {1, 2, 3});
  player->setup("movie-a");
  watch(10);
  EXPECT_TRUE(calls.empty());
  watch(7);
  EXPECT_EQ(calls, std::vector<std::string>{"finished"});
}

TEST_F(MoviePlayerTest, TellsOfAFileThatBreaksInTheMiddleAndGoesOn) {
  runtime::Bytes bytes = film("142x160");
  // Of 900 bytes this would overwrite 300 to 449. The start and the end stay whole, so the film
  // still becomes ready and breaks only while it plays.
  std::fill(bytes.begin() + bytes.size() / 3, bytes.begin() + bytes.size() / 2, uint8_t{0xFF});
  runtime::folders().package.write("rsrc/movie/movie-a.mp4", bytes);
  player->setup("movie-a");
  watch(0.1);
  player->play();
  watch(1.2);
  EXPECT_THAT(reports.warnings,
              testing::ElementsAre(testing::StartsWith("!!! asyncErrorHandler !!! -")));
  EXPECT_EQ(calls, (std::vector<std::string>{"ready", "finished"}));
}

TEST_F(MoviePlayerTest, CanLeaveAPartOut) {
  runtime::folders().package.write("rsrc/movie/movie-a.mp4", film("142x160"));
  player->setup("movie-a");
  watch(0.1);
  // Leaves out 0.2 to 0.8. The 8 steps of watch(0.3) make 0.32 seconds: 0.2 before the gap and
  // 0.12 after it, so about 0.92, where a film without the gap would stand at 0.32.
  player->play(MoviePlayer::Trim{0.2, 0.8});
  watch(0.3);
  EXPECT_GT(player->getTime(), 0.8);
}

}  // namespace
