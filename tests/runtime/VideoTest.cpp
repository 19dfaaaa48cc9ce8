#include "platform/runtime/Video.h"

#include <gmock/gmock.h>

#include <fstream>
#include <iterator>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/SoundMixer.h"
#include "platform/runtime/VideoWriter.h"
#include "support/Media.h"
#include "support/TestFolder.h"

namespace runtime {
namespace {

/// Two seconds: red with silence, then blue with a tone.
std::string redThenBlue() {
  return testsupport::makeMedia(
      "red-then-blue.mp4",
      "-f lavfi -i 'color=red:s=50x30:r=25:d=1[r];color=blue:s=50x30:r=25:d=1[b];[r][b]concat' "
      "-f lavfi -i "
      "'aevalsrc=0.5*sin(2*PI*441*t)*gte(t\\,1)|0.5*sin(2*PI*441*t)*gte(t\\,1):s=48000:d=2' "
      "-c:v libx264 -pix_fmt yuv420p -g 10 -sc_threshold 0 -c:a aac -movflags faststart");
}

class VideoTest : public testing::Test {
 protected:
  VideoTest() {
    installClock(&clock_);
    soundMixer().advance();
    soundMixer().listen([this](const std::vector<float>& samples) {
      for (float sample : samples) loudest_ = std::max(loudest_, std::abs(sample));
    });
  }
  ~VideoTest() override {
    soundMixer().stopAll();
    soundMixer().listen(nullptr);
    installClock(nullptr);
  }

  /// Plays on and gives the number of new pictures; the loudest sample is kept.
  int32_t play(Video& video, int32_t millis) {
    loudest_ = 0;
    int32_t pictures = 0;
    for (int32_t passed = 0; passed < millis; passed += 20) {
      clock_.advance(20);
      soundMixer().advance();
      pictures += video.advance(0.02);
    }
    return pictures;
  }

  /// "red", "blue" or the colour's number; the same in all corners.
  static std::string shown(const Video& video) {
    const Bitmap& picture = *video.picture();
    const int32_t right = picture.width() - 1, bottom = picture.height() - 1;
    std::string name;
    for (auto [x, y] : {std::pair{0, 0}, {right, 0}, {0, bottom}, {right, bottom}}) {
      const uint32_t color = picture.pixel(x, y);
      const uint32_t red = color >> 16 & 255, green = color >> 8 & 255, blue = color & 255;
      std::string here = std::to_string(color);
      if (color >> 24 == 255 && green < 20 && red > 235 && blue < 20) here = "red";
      if (color >> 24 == 255 && green < 20 && red < 20 && blue > 235) here = "blue";
      if (name.empty()) name = here;
      if (name != here) return "mixed " + name + " " + here;
    }
    return name;
  }

  ManualClock clock_;
  float loudest_ = 0;
};

TEST_F(VideoTest, playsWhatTheWriterWrote) {
  std::vector<float> tone(2 * 44100);
  for (size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(i * 0.06f);
  const TestFolder folder;
  for (const auto sound : {std::span<const float>(), std::span<const float>(tone)}) {
    VideoWriter writer({51, 31, 15, sound, sound});
    for (int32_t i = 0; i < 15; ++i) writer.addPicture(Bitmap(51, 31, false, 0xFFFF0000));
    for (int32_t i = 0; i < 15; ++i) writer.addPicture(Bitmap(200, 90, false, 0xFF0000FF));
    folder.write("written.mp4", writer.finish());

    const auto video = Video::open(folder.resolve("written.mp4"));
    EXPECT_EQ(video->picture()->bounds(), (PixelRect{0, 0, 50, 30}));
    EXPECT_NEAR(video->duration(), 2, 0.05);
    EXPECT_EQ(shown(*video), "red");
    video->resume();
    play(*video, 1200);
    EXPECT_EQ(shown(*video), "blue");
    EXPECT_EQ(loudest_ > 0.2f, !sound.empty());
  }
}

TEST_F(VideoTest, waitsOnItsFirstFrameThenPlaysPicturesAndSoundToTheEnd) {
  auto video = Video::open(redThenBlue());
  EXPECT_EQ(video->picture()->width(), 50);
  EXPECT_EQ(video->picture()->height(), 30);
  EXPECT_NEAR(video->duration(), 2, 0.05);
  EXPECT_EQ(shown(*video), "red");
  EXPECT_EQ(play(*video, 500), 1) << "the first frame";
  EXPECT_EQ(video->time(), 0);

  video->resume();
  EXPECT_NEAR(play(*video, 900), 22, 1);
  EXPECT_EQ(shown(*video), "red");
  EXPECT_LT(loudest_, 0.05);
  play(*video, 200);
  EXPECT_EQ(shown(*video), "blue");
  EXPECT_NEAR(video->time(), 1.1, 0.001);
  EXPECT_NEAR(loudest_, 0.5, 0.1);

  video->pause();
  play(*video, 20);
  EXPECT_EQ(play(*video, 500), 0);
  EXPECT_EQ(loudest_, 0);
  video->setVolume(0.2);
  video->resume();
  play(*video, 500);
  EXPECT_NEAR(loudest_, 0.1, 0.02);
  EXPECT_FALSE(video->ended());
  play(*video, 600);
  EXPECT_TRUE(video->ended());
  EXPECT_NEAR(video->time(), 2, 0.05);
  play(*video, 100);
  EXPECT_EQ(loudest_, 0);
}

TEST_F(VideoTest, seeksToTheFrameOfAnyTime) {
  auto video = Video::open(redThenBlue());
  video->seek(1.06);
  EXPECT_TRUE(video->advance(0.02)) << "a seek changes the picture of a paused film too";
  EXPECT_EQ(shown(*video), "blue");
  EXPECT_DOUBLE_EQ(video->time(), 1.06);
  video->seek(0.94);
  EXPECT_EQ(shown(*video), "red");

  video->resume();
  play(*video, 40);
  EXPECT_LT(loudest_, 0.05);
  video->seek(1.5);
  play(*video, 100);
  EXPECT_NEAR(loudest_, 0.5, 0.1) << "the sound follows";
  play(*video, 1000);
  EXPECT_TRUE(video->ended());
  video->seek(-5);
  EXPECT_FALSE(video->ended());
  EXPECT_EQ(shown(*video), "red");
  EXPECT_NEAR(play(*video, 500), 13, 1);
  video->seek(1e9);
  EXPECT_EQ(shown(*video), "blue");
}

TEST_F(VideoTest, aLongFrameDoesNotPartSoundAndPicture) {
  auto video = Video::open(redThenBlue());
  video->resume();
  play(*video, 100);
  clock_.advance(850);  // more than what is kept ready
  soundMixer().advance();
  video->advance(0.85);
  play(*video, 20);
  EXPECT_LT(loudest_, 0.05);
  play(*video, 100);
  EXPECT_NEAR(loudest_, 0.5, 0.1);
}

TEST_F(VideoTest, aPictureThatLiesHoursAwayIsLeftOut) {
  const auto video = Video::open(testsupport::makeMedia(
      "far-end.mp4",
      "-f lavfi -i color=red:s=50x30:r=25:d=1 -vf \"setpts='if(eq(N,24),PTS+18000/TB,PTS)'\" "
      "-fps_mode passthrough -c:v libx264 -pix_fmt yuv420p"));
  video->resume();
  EXPECT_EQ(play(*video, 1200), 24);
  EXPECT_TRUE(video->ended());
}

TEST_F(VideoTest, soundGoesOnWithOtherChannels) {
  std::string parts = "concat:";
  for (const std::string channels : {"1", "2"}) {
    parts += testsupport::makeMedia("channels-" + channels + ".aac",
                                    "-f lavfi -i sine=d=1 -c:a aac -ac " + channels) +
             "|";
  }
  parts.pop_back();
  const auto video = Video::open(
      testsupport::makeMedia("joined.mp4", "-f lavfi -i color=red:s=50x30:r=25:d=2 -i '" + parts +
                                               "' -c:v libx264 -pix_fmt yuv420p -c:a copy"));
  video->resume();
  for (int32_t part = 0; part < 2; ++part) {
    play(*video, 900);
    EXPECT_GT(loudest_, 0.05) << part;
  }
  play(*video, 400);
  EXPECT_TRUE(video->ended());
}

TEST_F(VideoTest, refusesWhatIsNoFilmAndSurvivesDamagedOnes) {
  EXPECT_THROW(Video::open("no/such.mp4"), DataError);
  EXPECT_THROW(Video::open("CMakeLists.txt"), DataError);
  EXPECT_THROW(
      Video::open(testsupport::makeMedia("only-sound.mp4", "-f lavfi -i sine=d=0.2 -c:a aac")),
      DataError);

  std::ifstream file(redThenBlue(), std::ios::binary);
  const Bytes whole(std::istreambuf_iterator<char>(file), {});
  const std::string path = "build/media/damaged-" + std::to_string(getTimer()) + ".mp4";
  for (uint32_t seed = 1; seed <= 60; ++seed) {
    seedRandom(seed);
    Bytes damaged = whole;
    if (seed % 4 == 0) damaged.resize(static_cast<size_t>(random() * double(whole.size())));
    for (size_t i = 0; i < damaged.size() / 300; ++i) {
      damaged[static_cast<size_t>(random() * double(damaged.size()))] =
          static_cast<uint8_t>(random() * 256);
    }
    std::ofstream(path, std::ios::binary)
        .write(reinterpret_cast<const char*>(damaged.data()),
               static_cast<std::streamsize>(damaged.size()));
    try {
      auto video = Video::open(path);
      video->resume();
      play(*video, 400);
      video->seek(1);
      play(*video, 400);
    } catch (const DataError&) {
    }
  }
  std::remove(path.c_str());
}

}  // namespace
}  // namespace runtime
