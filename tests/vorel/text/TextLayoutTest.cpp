/*
 * Calls PartialBitmapFont::layoutText directly and checks where each glyph lands and which colour,
 * scale, speed and wait it carries. The fixture holds the format and the modes that a test sets
 * before it calls layOut(), which builds a font from the text and returns one entry per glyph.
 * Most expected numbers follow from the size of 20, which is the advance of a wide character and
 * the height of a line. The format is also a result: shrinking a text writes the smaller size back
 * into it.
 */
#include <gtest/gtest.h>

#include "platform/runtime/Text.h"
#include "support/FakeEngine.h"
#include "support/SystemFaces.h"
#include "vorel/text/PartialBitmapFont.h"
#include "vorel/text/TextWalk.h"

namespace vorel {
namespace {

constexpr double SIZE = 20;

struct TextLayoutTest : testing::Test {
  TextLayoutTest() { useSystemFaces(); }
  ~TextLayoutTest() override { PartialBitmapFont::checkCombine = false; }

  // Keeps the font in a member, so that it is still there while the test reads the glyphs the
  // entries point to. The 4 at the end is the base typing speed, which glyphs outside a "SPD" code
  // carry.
  std::vector<CharLocationInfo> layOut(const std::string& text, double width = 1000,
                                       double height = 1000) {
    font = PartialBitmapFont::createFont("capie", SIZE, {.charSet = text + " abc"});
    font->setOnelineMode(oneline);
    font->setIgnoreHeadLinefeed(ignoreHeadLinefeed);
    return font->layoutText(width, height, text, format, {.autoScale = autoScale}, 4);
  }

  static std::string word(const CharLocationInfo& info) { return characterText(info.glyph->key); }
  // Takes the glyph's own offset out of y, so that a low comma and a tall letter on one line give
  // the same value.
  static double lineTop(const CharLocationInfo& info) {
    return info.y - info.glyph->top * info.scale;
  }

  /// The text as it stands, its lines parted by "/".
  static std::string lines(const std::vector<CharLocationInfo>& glyphs) {
    std::string all;
    for (size_t i = 0; i < glyphs.size(); ++i) {
      if (i > 0 && lineTop(glyphs[i]) != lineTop(glyphs[i - 1])) all += "/";
      all += word(glyphs[i]);
    }
    return all;
  }

  FakeEngine engine;
  quorral::TextFormat format{"", SIZE, 0x112233};
  Ptr<PartialBitmapFont> font;
  bool oneline = false, ignoreHeadLinefeed = false, autoScale = false;
};

TEST_F(TextLayoutTest, CodesColourTheGlyphsThatFollow) {
  constexpr uint32_t BASE = 0x112233;
  // Colours do not nest: the first "@[]" returns to the base colour, even from blue inside red. A
  // code of six characters, such as "yellow", is taken as a colour and ends up black, while "Red"
  // and "x" leave the colour alone. The mask below drops the alpha of "80FF0001".
  const struct {
    const char* text;
    std::vector<uint32_t> colors;
  } cases[] = {
      {"@[RED]ab@[]c", {0xD90000, 0xD90000, BASE}},
      {"@[RED]a@[BLUE]b@[]c@[]d", {0xD90000, 0x006DD9, BASE, BASE}},
      {"@[255,0,9]a", {0xFF0009}},
      {"@[1,2,3,4]a", {0x010203}},
      {"@[FF0000]a@[80FF0001]b", {0xFF0000, 0xFF0001}},
      {"@[yellow]a", {0}},
      {"@[プレイヤーだ]a", {0}},
      {"@[Red]a@[]b", {BASE, BASE}},  // no code of ours, but "@[]" closes it
      {"@[RED]a@[x]b@[]c@[]d", {0xD90000, 0xD90000, BASE, BASE}},
      {"@[", {BASE, BASE}},
      {"a@[]", {BASE}},
  };
  for (const auto& [text, colors] : cases) {
    std::vector<uint32_t> found;
    for (const auto& info : layOut(text)) found.push_back(info.color & 0xFFFFFF);
    EXPECT_EQ(found, colors) << text;
  }
}

TEST_F(TextLayoutTest, CodesPaceTheTyping) {
  const auto glyphs = layOut("@[SPD10.5]a@[WAIT30]b@[]c@[]d@[WAIT5]e@[WAIT]f@[WAIT-4]g");
  // Unlike colours, these codes nest: the first "@[]" closes the wait and the second the speed.
  // The wait is a running sum, 30 and then 35; a wait without a number or with a negative one adds
  // nothing.
  const std::pair<double, int32_t> expected[] = {{10.5, 0}, {10.5, 30}, {10.5, 30}, {4, 30},
                                                 {4, 35},   {4, 35},    {4, 35}};
  ASSERT_EQ(glyphs.size(), std::size(expected));
  for (size_t i = 0; i < glyphs.size(); ++i)
    EXPECT_EQ(std::pair(glyphs[i].typingSpeed, glyphs[i].waitCount), expected[i]) << i;
  // Counted in the text with its codes: ten characters of "SPD" code, the a, and nine of "WAIT"
  // code stand before b.
  EXPECT_EQ(glyphs[1].idx, 20);
}

TEST_F(TextLayoutTest, BreaksLines) {
  // In Japanese one full stop may hang over the edge, but not a second mark after it; an opening
  // bracket moves down with what it opens, and a number is not split. A word longer than the line
  // is cut where the line is full.
  const struct {
    const char* locale;
    double widths;  ///< of wide characters
    const char *text, *lines;
  } cases[] = {
      {"en", 5, "hello world", "hello/world"},
      {"en", 5, "a b c d e f g h i", "a b c d e f/g h i"},
      {"en", 3, "incomprehensible", "incom/prehe/nsible"},
      {"en", 3, "ああああ ああ", "あああ/あ/ああ"},
      {"ja", 3, "ああああ", "あああ/あ"},
      {"ja", 3, "ああ「ああ」", "ああ/「ああ」"},
      {"ja", 3, "あああ。あ", "あああ。/あ"},
      {"ja", 4, "あいう1000個", "あいう/1000個"},
      {"ja", 4, "あ いlevel", "あ い/level"},
      {"ja", 3, "あああ。」あ", "あああ。/」あ"},
      {"ja", 3, "あ\nい\n\nう", "あ/い/う"},
      {"ja", 3, "あ\r\nい", "あ/い"},
      {"th", 3, "กากากาเกมมา", "กากากา/เกมมา"},  // no blank, but the next syllable begins
      {"ja", 2, "((((((((ああ", "((((/(/(/((あ/あ"},
  };
  for (const auto& [locale, widths, text, expected] : cases) {
    engine.locale = locale;
    // Half a size is kept free.
    EXPECT_EQ(lines(layOut(text, (widths + 0.5) * SIZE)), expected) << locale << " " << text;
  }
}

TEST_F(TextLayoutTest, ASingleLineFeedAfterAnAutomaticBreakCanBeIgnored) {
  const std::string text = "あああ\nあ\n\n\nい";
  ignoreHeadLinefeed = true;
  // Two glyphs fit on a line.
  EXPECT_EQ(lines(layOut(text, 2.5 * SIZE)), "ああ/あ/あ/い");
  EXPECT_EQ(lines(layOut("ああ\nい", 2.5 * SIZE)), "ああ/い");
}

TEST_F(TextLayoutTest, StandsWhereTheFormatSays) {
  // Two glyphs are 40 wide, and two lines with a leading of 10 are 50 high. In 120 by 120 that
  // leaves 80 and 70, or half of each when centred.
  const struct {
    const char *horizontal, *vertical;
    double x, y;
  } cases[] = {{"left", "top", 0, 0}, {"center", "center", 40, 35}, {"right", "bottom", 80, 70}};
  for (const auto& [horizontal, vertical, x, y] : cases) {
    format.setHorizontalAlign(horizontal);
    format.setVerticalAlign(vertical);
    format.setLeading(10);
    const auto glyphs = layOut("ああ\nい", 120, 120);
    EXPECT_EQ(glyphs[0].x, x);
    EXPECT_EQ(lineTop(glyphs[0]), y);
    EXPECT_EQ(lineTop(glyphs[2]), y + SIZE + 10);
  }
}

TEST_F(TextLayoutTest, LargerGlyphsStandOnTheSameGround) {
  format.setVerticalAlign("bottom");
  const auto glyphs = layOut("@[SCALE200]あ@[]い\nう", 1000, 100);
  EXPECT_EQ(glyphs[0].scale, 2);
  EXPECT_EQ(glyphs[1].x - glyphs[0].x, 2 * SIZE);
  // The last line takes 80 to 100 and the doubled glyph makes the first one 40 high, from 40 to
  // 80. The small glyph shares its bottom and so starts at 60.
  EXPECT_EQ(lineTop(glyphs[0]), 40);
  EXPECT_EQ(lineTop(glyphs[1]), 60);
  EXPECT_EQ(lineTop(glyphs[2]), 80);
}

TEST_F(TextLayoutTest, ShrinksUntilItFits) {
  autoScale = oneline = true;
  const auto glyphs = layOut("@[SCALE300]ああああああああああ", 100, 40);
  ASSERT_EQ(glyphs.size(), 10u);
  // Ten glyphs in 100 leave 10 for each. The scale is 10 / 20, so "SCALE300" has no effect once
  // the text is shrunk.
  EXPECT_EQ(format.size(), 10);
  EXPECT_EQ(glyphs[9].x, 90);
  EXPECT_EQ(glyphs[9].scale, 0.5);
  EXPECT_TRUE(layOut(std::string(200, 'W'), 100, 40).empty());
  // Even at size 3 the letters do not fit, and then nothing is laid out rather than a part of it.
  EXPECT_EQ(format.size(), 3);
}

TEST_F(TextLayoutTest, ALongWordLeavesTheOthersTheirSize) {
  autoScale = true;
  // The long word is broken instead of shrinking the whole text, since the height has room for it.
  EXPECT_EQ(lines(layOut("see incomprehensible", 3.5 * SIZE)), "see/incom/prehe/nsible");
  EXPECT_EQ(format.size(), SIZE);
}

TEST_F(TextLayoutTest, LeavesOutWhatHasNoRoom) {
  EXPECT_EQ(lines(layOut("ああああああ", 2.5 * SIZE, 2.5 * SIZE)), "ああ/ああ");
  // A line needs its full 20 in height, and in width a glyph needs 30 because of the half size
  // kept free. With oneline that half is not kept, so two glyphs fill 40 exactly.
  EXPECT_TRUE(layOut("あ", 100, SIZE - 1).empty());
  EXPECT_TRUE(layOut("あ", SIZE, 100).empty());
  oneline = true;
  EXPECT_EQ(lines(layOut("あああ", 2 * SIZE)), "ああ");
}

TEST_F(TextLayoutTest, JoinsThaiMarksToTheirLetter) {
  PartialBitmapFont::checkCombine = true;
  // The sums of the code units of both syllables are the same.
  const auto glyphs = layOut("กีขิ ที่");
  ASSERT_EQ(glyphs.size(), 4u);
  EXPECT_EQ(lines(glyphs), "กีขิ ที่");
  EXPECT_NE(glyphs[0].glyph, glyphs[1].glyph);
  // Two characters for each of the first syllables and one blank come before it.
  EXPECT_EQ(glyphs[3].idx, 5);
}

TEST_F(TextLayoutTest, NoTextBreaksTheLayout) {
  const char* texts[] = {"@[a]@[]@[]@[]",
                         "@[@[@[@[[[]]",
                         "[]]]@@[[",
                         "@[SCALE0]ああああああ",
                         "@[SCALE-100]ああ@[SCALE1e999]ああ",
                         "@[SPDx]@[WAIT99999999999]a@[WAIT99999999999]b",
                         "@[,]@[,,,,,,]a",
                         "\xED\xA0\x80\xED\xB0\x80 \xED\xB0\x80",
                         "\xFF\xFE\x80",
                         "((((((((",
                         "。。。。。。",
                         "\n\n\r\r\n",
                         " \t ",
                         "👩‍👩‍👧",
                         "ก็็็็็็็"};
  for (const char* text : texts) {
    for (const double width : {0.0, 12.0, 45.0, 500.0}) {
      // The three bits stand for autoScale, oneline and checkCombine, so every combination is
      // tried.
      for (const int32_t modes : {0, 1, 2, 3, 4, 5, 6, 7}) {
        autoScale = modes & 1;
        oneline = modes & 2;
        PartialBitmapFont::checkCombine = modes & 4;
        // Has to be set again each time, as autoScale may have lowered it. The leading of -20
        // cancels the height of a line, so lines lie on top of each other.
        format.setSize(SIZE);
        format.setLeading(-SIZE);
        for (const auto& info : layOut(text, width, 100))
          EXPECT_TRUE(std::isfinite(info.x)) << text;
      }
    }
  }
}

}  // namespace
}  // namespace vorel
