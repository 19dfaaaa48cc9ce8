/*
 * Packs pictures into one texture and checks its size, the regions and what happens to pictures
 * that find no place. Pictures are added directly or loaded by name, and nothing is packed until
 * recreateAtlas() or createTextureAtlas() is called; the second works through a task queue, which
 * must complete even if a picture is damaged or the atlas is disposed.
 */
#include "engine/resources/DynamicTextureAtlas.h"

#include "engine/resources/RsrcTest.h"

namespace yolkmote {
namespace {

class DynamicTextureAtlasTest : public RsrcTest {
 protected:
  static Ptr<runtime::Bitmap> picture(int32_t width, int32_t height, uint32_t color = 0xff3366cc) {
    return std::make_shared<runtime::Bitmap>(width, height, true, color);
  }
  void expectSize(int32_t width, int32_t height) const {
    EXPECT_EQ(atlas.atlasTexture()->width(), width);
    EXPECT_EQ(atlas.atlasTexture()->height(), height);
  }

  DynamicTextureAtlas atlas;
};

TEST_F(DynamicTextureAtlasTest, growsUntilAllPicturesHaveAPlace) {
  // Four squares of 128 fill 256 by 256 exactly, so any lost space would show as a larger texture.
  for (const char* name : {"a", "b", "c", "d"}) atlas.addSubTexBitmapData(name, picture(128, 128));
  EXPECT_EQ(atlas.recreateAtlas(), nullptr);
  expectSize(256, 256);

  atlas.reset();
  atlas.addSubTexBitmapData("a", picture(300, 100));
  atlas.recreateAtlas();
  expectSize(512, 256);
  // Makes the finished atlas outdated until it is packed again. Side by side the two need a width
  // of 800, one above the other a height of 300, so 512 by 256 has to grow to 512 by 512.
  atlas.addSubTexBitmapData("b", picture(500, 200));
  EXPECT_FALSE(atlas.isCreatedAtlas());
  atlas.recreateAtlas();
  expectSize(512, 512);
}

TEST_F(DynamicTextureAtlasTest, everyPictureLiesWholeInItsRegion) {
  std::map<std::string, uint32_t> colors;
  runtime::seedRandom(5);
  for (uint32_t i = 0; i < 60; ++i) {
    const std::string name = "p" + std::to_string(i);
    // A different colour for each picture: with i up to 59 the three bytes reach at most 236, 177
    // and 60, so none carries into the next.
    colors[name] = 0xff000000 | (i * 0x040301 + 1);
    atlas.addSubTexBitmapData(
        name, picture(1 + static_cast<int32_t>(runtime::random() * 150),
                      1 + static_cast<int32_t>(runtime::random() * 150), colors[name]));
  }
  // A name that is already taken keeps its first picture; were it replaced, no pixel of p1's
  // colour would be left to count.
  atlas.addSubTexBitmapData("p1", picture(9, 9));
  atlas.recreateAtlas();
  std::map<uint32_t, int64_t> pixels;
  const runtime::Bitmap& packed = *atlas.atlasTexture()->bitmap();
  for (int32_t y = 0; y < packed.height(); ++y) {
    for (int32_t x = 0; x < packed.width(); ++x) ++pixels[packed.pixel(x, y)];
  }
  for (const auto& [name, color] : colors) {
    const auto texture = atlas.getTexture(name);
    // If two regions overlapped or one were cut off, fewer pixels of a colour would be left than
    // its region has.
    EXPECT_EQ(pixels[color], std::llround(texture->width() * texture->height())) << name;
  }
}

TEST_F(DynamicTextureAtlasTest, whatFitsNowhereIsHandedOn) {
  // One pixel wider than the 2048 at which the atlas stops growing, so no atlas can take it.
  atlas.addSubTexBitmapData("wide", picture(2049, 10));
  atlas.addSubTexBitmapData("large", picture(2000, 2000));
  atlas.addSubTexBitmapData("larger", picture(2040, 2000));
  auto rest = atlas.recreateAtlas();
  ASSERT_TRUE(rest);
  expectSize(2048, 2048);
  EXPECT_TRUE(atlas.hasTexture("larger"));
  EXPECT_EQ(atlas.getTexture("large"), nullptr);
  EXPECT_EQ(atlas.recreateAtlas(), nullptr);
  expectSize(2048, 2048);

  DynamicTextureAtlas second;
  // The second atlas takes the leftovers as its input. It has room for "large", so the one region
  // it hands on is the picture that is too wide.
  second.setData(std::move(*rest));
  rest = second.recreateAtlas();
  ASSERT_TRUE(rest);
  EXPECT_EQ(rest->regions.size(), 1u);
  EXPECT_EQ(second.getTexture("large")->width(), 2000);
}

TEST_F(DynamicTextureAtlasTest, aBatchLoadsAndCompletesTheCallersQueue) {
  runtime::folders().cache.write("rsrc/bnr/bnr-a.png", picture(30, 20)->encodePng());
  const Bytes damaged = {137, 80, 78, 71, 13, 10, 26, 10, 0, 0, 0, 0};
  // Both addresses get the damaged data, so asking the other one does not help.
  for (const char* server : {FILES, GAME})
    http.files[std::string(server) + "rsrc/bnr/bnr-bad.png"] = damaged;
  int32_t builds = 0;
  atlas.setCompleteCallback(runtime::always([&builds] { ++builds; }));
  // A batch with a damaged picture and a repeated name, one with a known picture and an empty one.
  // All three must complete the queue and count as a build, and the picture from the first must
  // still be there after the last.
  for (const std::vector<std::string>& batch :
       {std::vector<std::string>{"bnr-a", "bnr-bad", "bnr-a"}, {"bnr-a"}, {}}) {
    atlas.recreateLoadTask();
    for (const std::string& name : batch) atlas.loadSubTexBitmapData(name);
    const auto queue = std::make_shared<vorel::TaskQueue>();
    double completed = 0;
    atlas.createTextureAtlas(queue);
    queue->registerOnProgress(runtime::always([&](double progress) { completed = progress; }));
    run(0.5);
    EXPECT_GE(completed, 1);
    EXPECT_EQ(atlas.getTexture("bnr-a")->height(), 20);
    EXPECT_FALSE(atlas.hasTexture("bnr-bad"));
  }
  EXPECT_EQ(builds, 3);
}

TEST_F(DynamicTextureAtlasTest, oneThatGoesMeanwhileHoldsNobodyUp) {
  runtime::folders().cache.write("rsrc/bnr/bnr-a.png", picture(30, 20)->encodePng());
  const auto queue = std::make_shared<vorel::TaskQueue>();
  double completed = 0;
  atlas.loadSubTexBitmapData("bnr-a");
  atlas.createTextureAtlas(queue);
  queue->registerOnProgress(runtime::always([&](double progress) { completed = progress; }));
  // Disposed before any frame has run; the queue belongs to the caller, who would wait forever if
  // the atlas took its unfinished task along.
  atlas.dispose();
  run(0.5);
  EXPECT_GE(completed, 1);
}

}  // namespace
}  // namespace yolkmote
