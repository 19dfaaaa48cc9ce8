/*
 * Follows pixels from bitmaps and files through textures to the screen. A small page with one
 * region stored upright and once more turned serves the atlas tests and, written out as PNG, the
 * asset test. Atlas regions are looked up by name and drawn at their frame's offset, changed
 * bitmaps reach the screen through refresh(), and the asset manager loads a folder that mixes good
 * files with broken ones. Damaged atlases throw when built directly, whereas the asset manager
 * carries on past them.
 */
#include "platform/quorral/display/Image.h"
#include "platform/quorral/textures/AssetManager.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Files.h"
#include "support/DisplayTest.h"
#include "support/TestFolder.h"

namespace quorral {
namespace {

using runtime::Bitmap;

runtime::Bytes bytes(std::string_view text) {
  return {text.begin(), text.end()};
}

class TexturesTest : public DisplayTest {
 protected:
  /// A region of 4 x 2 pixels, red and green above blue and white, at (10, 20); beside it the same,
  /// turned clockwise, at (20, 20).
  static Ptr<Bitmap> page() {
    auto bitmap = std::make_shared<Bitmap>(32, 32);
    const uint32_t colors[] = {0xFFFF0000, 0xFF00FF00, 0xFF0000FF, 0xFFFFFFFF};
    for (int32_t i = 0; i < 4; ++i) {
      // The low bit of i picks the column and the next one the row: 0 is red, 1 green, 2 blue and
      // 3 white.
      const int32_t right = i & 1, lower = i >> 1;
      bitmap->fill({10 + right * 2, 20 + lower, 2, 1}, colors[i]);
      // Turning clockwise moves the upper row to the right column. Green, upright at (12, 20),
      // therefore stands at (21, 22).
      bitmap->fill({21 - lower, 20 + right * 2, 1, 2}, colors[i]);
    }
    return bitmap;
  }
};

// Negative frame offsets move the picture inwards: with -3 and -5 it starts at (3, 5) inside an
// empty frame of 10 x 8. A turned region gives its size as it lies on the page, 2 x 4, and is
// drawn as 4 x 2.
constexpr const char* ATLAS = R"(<TextureAtlas imagePath="page.png">
  <SubTexture name="home1@plain" x="10" y="20" width="4" height="2"/>
  <SubTexture name="home1@trimmed" x="10" y="20" width="4" height="2"
              frameX="-3" frameY="-5" frameWidth="10" frameHeight="8"/>
  <SubTexture name="home1@turned" x="20" y="20" width="2" height="4" rotated="true"/>
</TextureAtlas>)";

TEST_F(TexturesTest, AtlasRegionsAreDrawnWithTheirFrames) {
  const TextureAtlas atlas(Texture::fromBitmap(page()), bytes(ATLAS));
  EXPECT_EQ(atlas.getNames("home1@t"), (std::vector<std::string>{"home1@trimmed", "home1@turned"}));
  // Names are matched in full here, while getNames() takes the beginning of a name.
  EXPECT_FALSE(atlas.getTexture("home1"));
  const struct {
    const char* name;
    double width, height, left, top;
  } expected[] = {
      {"home1@plain", 4, 2, 0, 0}, {"home1@trimmed", 10, 8, 3, 5}, {"home1@turned", 4, 2, 0, 0}};
  double x = 0;
  for (const auto& one : expected) {
    const auto image = stage().addChild(std::make_shared<Image>(atlas.getTexture(one.name)));
    image->setX(x);
    EXPECT_EQ(image->width(), one.width) << one.name;
    EXPECT_EQ(image->height(), one.height) << one.name;
    x += 20;
  }
  frame();
  const auto shown = picture("atlas");
  x = 0;
  for (const auto& one : expected) {
    // The trimmed image stands at x = 20, so its red corner is expected at (23, 5).
    const auto left = static_cast<int32_t>(x + one.left), top = static_cast<int32_t>(one.top);
    EXPECT_EQ(shown->pixel(left, top), 0xFFFF0000) << one.name;
    EXPECT_EQ(shown->pixel(left + 3, top), 0xFF00FF00) << one.name;
    EXPECT_EQ(shown->pixel(left, top + 1), 0xFF0000FF) << one.name;
    EXPECT_EQ(shown->pixel(left + 3, top + 1), 0xFFFFFFFF) << one.name;
    // The first column past the region must stay black, or pixels beside it on the page would
    // show.
    EXPECT_EQ(shown->pixel(left + 4, top + 1), 0xFF000000) << one.name;
    x += 20;
  }
  // All three images share the page's texture, so they fit into one draw call.
  EXPECT_EQ(display->painter().drawCount(), 1);
}

TEST_F(TexturesTest, BrokenAtlasesAreRefused) {
  for (const char* document :
       {"", "<TextureAtlas", "<other/>",
        R"(<TextureAtlas><SubTexture name="a" x="30" y="0" width="4" height="2"/></TextureAtlas>)",
        R"(<TextureAtlas><SubTexture name="a" x="-1" y="0" width="4" height="2"/></TextureAtlas>)",
        R"(<TextureAtlas><SubTexture name="a" x="0" y="0" width="nan" height="2"/></TextureAtlas>)",
        R"(<TextureAtlas><SubTexture name="a" x="0" y="0"/></TextureAtlas>)"}) {
    // Among the refused ones are a region ending at 30 + 4 = 34 on a page 32 wide, a negative
    // position, a width that is no number and a region without a size.
    EXPECT_THROW(TextureAtlas(Texture::fromBitmap(page()), bytes(document)), runtime::DataError)
        << document;
  }
}

TEST_F(TexturesTest, ChangedPixelsReachTheScreen) {
  const auto bitmap = std::make_shared<Bitmap>(20, 20, true, 0xFFFF0000);
  const auto texture = Texture::fromBitmap(bitmap);
  stage().addChild(std::make_shared<Image>(texture));
  // With unchanged frames skipped, refresh() itself has to mark the stage as changed, or the
  // second frame would not be drawn.
  display->setSkipUnchangedFrames(true);
  frame();
  // Fills the whole bitmap, but only the refreshed parts may change on the screen. Column 4 and
  // row 10 border on the first part and stay red.
  bitmap->fill(0xFF00FF00);
  texture->refresh({5, 5, 5, 5});
  // Reaches far beyond the width of 20 and has to be cut off there, so column 19 is still updated.
  texture->refresh({12, 8, 100, 2});
  frame();
  const auto shown = display->screenshot();
  EXPECT_EQ(shown->pixel(4, 5), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(5, 5), 0xFF00FF00);
  EXPECT_EQ(shown->pixel(19, 9), 0xFF00FF00);
  EXPECT_EQ(shown->pixel(5, 10), 0xFFFF0000);
}

TEST_F(TexturesTest, ATextureThatTheGpuRefusesStaysInvisible) {
  std::string told;
  // The callback is static and holds a reference to a local string, so it is taken away again
  // before the test ends.
  Texture::onError = [&](const std::string& error) { told = error; };
  const auto texture = Texture::target(1 << 20, 1);
  stage().addChild(std::make_shared<Image>(texture));
  frame();
  Texture::onError = nullptr;
  EXPECT_NE(told.find("1048576 x 1"), std::string::npos) << told;
  EXPECT_EQ(display->screenshot()->pixel(0, 0), 0xFF000000);
  // Drawing into the refused texture is an error, unlike showing it, which merely leaves the stage
  // black.
  EXPECT_THROW(display->painter().beginTarget(*texture, {0, 0, 1, 1}), std::runtime_error);
}

TEST_F(TexturesTest, AssetsAreLoadedByNameWhateverIsBroken) {
  const TestFolder package;
  package.write("assets/deep/page.png", page()->encodePng());
  package.write("assets/atlas.xml", bytes(ATLAS));
  package.write("assets/alone.png", page()->encodePng());
  package.write("assets/settings.json", bytes(R"({"a": 1})"));
  package.write("assets/particle.xml", bytes("<particle/>"));
  package.write("assets/sound.mp3", bytes("abc"));
  package.write("assets/broken.json", bytes("{"));
  package.write("assets/broken.png", bytes("{"));
  package.write("assets/orphan.xml", bytes(R"(<TextureAtlas imagePath="nowhere.png"/>)"));
  // The package folder is global, so the old one is kept and put back as soon as loading is over.
  const runtime::Folder before = std::exchange(runtime::folders().package, package);

  AssetManager assets;
  std::vector<double> progress;
  assets.enqueue("assets");
  assets.loadQueue(runtime::always([&](double done) { progress.push_back(done); }));
  // Queueing loads nothing yet. The work and its report wait for the next frame.
  EXPECT_TRUE(progress.empty());
  frame();
  EXPECT_EQ(progress, std::vector<double>{1});
  runtime::folders().package = before;

  // Neither the folder nor the extension belongs to a name. The page is not listed itself, since
  // the atlas has taken it up, and the broken picture is left out.
  EXPECT_EQ(assets.getTextureNames(),
            (std::vector<std::string>{"alone", "home1@plain", "home1@trimmed", "home1@turned"}));
  EXPECT_EQ(assets.getTextures("home1@").size(), 3u);
  EXPECT_EQ(assets.getTexture("alone")->width(), 32);
  EXPECT_TRUE(assets.getTextureAtlas("atlas"));
  EXPECT_EQ(assets.getObject("settings")["a"], Value(1));
  // XML that is no atlas is kept as text.
  EXPECT_EQ(assets.getXml("particle"), "<particle/>");
  EXPECT_EQ(assets.getByteArray("sound")->size(), 3u);
  EXPECT_TRUE(assets.getObject("broken").isNull());
}

}  // namespace
}  // namespace quorral
