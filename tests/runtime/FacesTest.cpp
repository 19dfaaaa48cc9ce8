/*
 * Checks measuring and drawing of text with the registered faces: scripts, missing characters,
 * bold, metrics and fonts loaded from bytes. Faces are kept by name behind free functions, so what
 * the suite registers at its start serves the tests that follow. Most checks compare the measured
 * room with the pixels that were really drawn.
 */
#include "platform/runtime/Faces.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/runtime/ByteStream.h"
#include "support/SystemFaces.h"

namespace runtime {
namespace {

class Faces : public testing::Test {
 protected:
  // This runs once before the first test of the suite, not before each test.
  static void SetUpTestSuite() { useSystemFaces(); }
};

// A file that can't be opened gives empty bytes, which faces::add then refuses with a DataError.
Bytes readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return Bytes(std::istreambuf_iterator<char>(file), {});
}

// The folder is relative to the working directory, and an existing picture of that name is
// replaced.
void savePicture(const Bitmap& bitmap, const std::string& name) {
  const std::string folder = "build/pictures";
  std::filesystem::create_directories(folder);
  const Bytes png = bitmap.encodePng();
  std::ofstream(folder + "/" + name, std::ios::binary)
      .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
}

TEST_F(Faces, DrawsEveryScriptOfTheGame) {
  // Each face takes 50 and 32 pixels of height for its two sizes, so from y 10 there is room for
  // nine faces.
  Bitmap sheet(900, 760, true, 0xFFFFF6E3);
  double y = 10;
  for (const PackageFace& face : faces::packageFaces()) {
    for (const double size : {38, 20}) {
      const TextStyle style{.face = face.name,
                            .size = size,
                            .color = 0xFF4A3328,
                            .antiAlias = AntiAlias::Advanced,
                            .fallback = true};
      const std::string text = "たまご焼き Eggs 48,200 ไข่เจียว ที่นี่ ♪★";
      const TextSize room = faces::measure(text, style);
      // The line gets a bitmap of its own, because on the shared sheet the ink box would take in
      // the background and the other lines.
      Bitmap line(900, 80);
      faces::draw(line, 10, 10, text, style);
      const PixelRect ink = line.inkBox();
      EXPECT_NEAR(ink.x + ink.width, 10 + room.width, 4) << face.name;
      // Text is placed at y 10; one pixel of tolerance is left for soft edges above and below.
      EXPECT_GE(ink.y, 9) << face.name;
      EXPECT_LE(ink.y + ink.height, 10 + std::ceil(room.height) + 1) << face.name;
      sheet.blend(line, line.bounds(), 0, static_cast<int32_t>(y));
      y += size + 12;
    }
  }
  savePicture(sheet, "faces.png");
}

TEST_F(Faces, MissingCharactersTakeNoRoomUnlessAnotherFaceHasThem) {
  TextStyle style{.face = "capie", .size = 20};
  EXPECT_GT(faces::measure("卵", style).width, 0);
  // A character that the face lacks has neither width nor height, and it adds nothing to the text
  // around it, as if it weren't there.
  EXPECT_EQ(faces::measure("♪", style).width, 0);
  EXPECT_EQ(faces::measure("♪", style).height, 0);
  EXPECT_EQ(faces::measure("卵♪", style).width, faces::measure("卵", style).width);
  EXPECT_EQ(faces::measure("a", {.face = "nobody"}).width, 0);
  style.fallback = true;
  EXPECT_GT(faces::measure("♪", style).width, 0);
  // These bytes are U+FFFF, which Unicode reserves as no character, so even the fallback finds
  // nothing to draw.
  EXPECT_EQ(faces::measure("\xEF\xBF\xBF", style).width, 0);
}

// Sums up the alpha bytes, the fourth of each pixel, as a measure of how much is covered. At size
// 40 the character fits into the 60 by 60 bitmap.
int64_t inkOf(const TextStyle& style) {
  Bitmap bitmap(60, 60);
  faces::draw(bitmap, 5, 5, "卵", style);
  int64_t sum = 0;
  for (size_t i = 3; i < bitmap.size(); i += 4) sum += bitmap.data()[i];
  return sum;
}

TEST_F(Faces, BoldTakesTheBoldCutOrGrowsTheStrokes) {
  const TextStyle plain{.face = "capie", .size = 40};
  TextStyle bold = plain;
  bold.bold = true;
  TextStyle cut = plain;
  cut.face = "capie_bold";
  // For capie, bold must give the same ink as naming the bold cut directly. For yuru it is enough
  // that the strokes cover more than before.
  EXPECT_EQ(inkOf(bold), inkOf(cut));
  EXPECT_GT(inkOf(cut), inkOf(plain));
  EXPECT_GT(inkOf({.face = "yuru", .size = 40, .bold = true}), inkOf({.face = "yuru", .size = 40}));
}

TEST_F(Faces, MetricsAreInPixelsFromTheBaseline) {
  const FaceMetrics metrics = faces::metrics("capie", 50);
  // Values above the baseline are negative. At size 50 the em box goes from -44 to 6.
  EXPECT_DOUBLE_EQ(metrics.emTop, -44);
  EXPECT_DOUBLE_EQ(metrics.emHeight, 50);
  EXPECT_NEAR(metrics.strikethrough, -13, 1);
  EXPECT_EQ(faces::metrics("nobody", 50).emHeight, 0);
}

TEST_F(Faces, RegistersFontsFromBytesAndRefusesBrokenOnes) {
  const Bytes font = readFile(faces::packageFaces()[0].source);
  faces::add("extra", std::make_shared<const Bytes>(font));
  // Adding a face under a name that is taken is allowed.
  faces::add("extra", std::make_shared<const Bytes>(font));
  // No size is given, so the default applies, and this character is as wide as the size, 12.
  EXPECT_EQ(faces::measure("卵", {.face = "extra"}).width, 12);

  EXPECT_THROW(faces::add("none", std::make_shared<const Bytes>()), DataError);
  EXPECT_THROW(faces::add("text", std::make_shared<const Bytes>(500, 'x')), DataError);
  EXPECT_THROW(faces::addFile("lost", "/no/such/font.ttf"), DataError);
  // A face that failed to load leaves no entry behind.
  EXPECT_FALSE(faces::has("lost"));

  // Damage that is found only when a glyph is drawn must be harmless, too.
  for (size_t at = 1000; at < font.size(); at += font.size() / 40) {
    Bytes damaged = font;
    // About forty places are tried in turn, each overwritten with up to 5000 bytes, fewer near the
    // end of the font.
    std::fill_n(damaged.begin() + at, std::min<size_t>(5000, font.size() - at), 0xA5);
    try {
      faces::add("damaged", std::make_shared<const Bytes>(std::move(damaged)));
    } catch (const DataError&) {
      // Being refused at once is a fine outcome; a font that is accepted goes on to the drawing
      // below.
      continue;
    }
    Bitmap bitmap(100, 40);
    // The picture isn't compared with anything. What counts is that drawing comes back, in bold
    // too.
    faces::draw(bitmap, 0, 0, "卵とEgg", {.face = "damaged", .size = 20, .bold = true});
  }
}

}  // namespace
}  // namespace runtime
