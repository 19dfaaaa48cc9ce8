/*
 * Lays out, draws and types texts with inline codes such as "@[RED]", and checks the fonts, glyph
 * counts and pixels that result. A field builds its font and mesh in validate() or in the next
 * frame, so the tests call one of these before they look. Typing fields move on with the engine's
 * clock, and masked fields choose which glyphs are in the mesh. Fonts, interface texts and the
 * text control are shared by all fields, so the fixture and the tests put back what they set.
 */
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "support/SystemFaces.h"
#include "vorel/text/ApplicationContext.h"
#include "vorel/text/MaskedTextField.h"
#include "vorel/text/TypingTextField.h"

namespace vorel {
namespace {

using runtime::always;

/// Hides what stands between "@[HIDE]" and "@[]", and knows the player's name.
struct FakeTextControl : ApplicationTextControl {
  // Registers itself for as long as it lives, so a field made in a test finds it and nothing
  // points to it afterwards.
  FakeTextControl() { ApplicationContext::setApplicationTextControl(this); }
  ~FakeTextControl() override { ApplicationContext::setApplicationTextControl(nullptr); }

  std::string replaceText(const std::string& text) override {
    // The replacement carries codes of its own, which shows that codes are read after the
    // replacing.
    return text == "<PLAYER>" ? "@[RED]たま@[]" : text;
  }
  void initCode() override { hides = false; }
  // The answer false leaves a code to the field, which then reads it as a colour, wait or other
  // code of its own. Here "HIDE" is the one code taken.
  bool setCode(const std::string& code) override {
    if (code != "HIDE") return false;
    hides = true;
    return true;
  }
  bool unsetCode(const std::string& code) override {
    if (code != "HIDE") return false;
    hides = false;
    return true;
  }
  bool skipCharacter() override { return hides; }
  void playSound(const std::string& name) override { sounds.push_back(name); }
  std::string getDefaultFontName() override { return "round"; }
  std::string convertFontName(const std::string& name) override {
    return name == "waku" ? "yuru" : name;
  }

  bool hides = false;
  std::vector<std::string> sounds;
};

struct TextFieldTest : DisplayTest {
  TextFieldTest() : DisplayTest(640, 640) {
    useSystemFaces();
    stage().setColor(0xFFF6E5);
  }
  // The flag is static and would change how later tests lay out their texts. Resetting it here
  // also covers a test that stops halfway.
  ~TextFieldTest() override { PartialBitmapFont::checkCombine = false; }

  // The defaults are a box of 300 by 60 and size 26, on which the widths and font names expected
  // below depend.
  template <class Field = ColorTextField>
  Ptr<Field> add(const std::string& text, double x = 0, double y = 0, double width = 300,
                 double height = 60) {
    return place(std::make_shared<Field>(width, height, text, "Verdana", 26, 0x4A3328), x, y);
  }

  /// A frame of the game in which its clock moves too.
  void tick(uint32_t millis) {
    // The clock goes first, so that the frame already sees the new time.
    engine.time += millis;
    frame();
  }

  // Each glyph is a quad of four vertices in the field's mesh. A field without a mesh counts as
  // showing none.
  static size_t numGlyphs(const ColorTextField& field) {
    size_t vertices = 0;
    const auto meshes = findInDepth<quorral::Mesh>(field);
    if (meshes) vertices = meshes->data().vertices.size();
    return vertices / 4;
  }

  FakeEngine engine;
  FakeTextControl control;
};

// The running number at the end of a font's name: "capie_p26_7" gives 7.
int32_t numberOf(const std::string& fontName) {
  return runtime::toInt(std::string_view(fontName).substr(fontName.rfind('_') + 1));
}

TEST_F(TextFieldTest, TextsOfOneLookShareAFontWhenTheyArePlainAscii) {
  const auto field = add("Lv. 12 | @[RED]go\n@[]on");
  field->validate();
  EXPECT_EQ(field->fontName(), "capie_ascii_p26");
  const auto font = PartialBitmapFont::find("capie_ascii_p26");
  // The second field has to find the font by its name, not make another one in its place.
  add("another")->validate();
  EXPECT_EQ(PartialBitmapFont::find("capie_ascii_p26"), font);

  field->setBasefont("waku");
  field->setBold(true);
  field->setOutline(true);
  field->setOutlineColor(7567744);
  field->setOutlineStrength(20);
  field->setOutlineBlur(4);
  field->validate();
  // The name holds everything that alters the glyphs' pictures. The last number is 7567744 + 20 *
  // 255 + 4, from the colour, strength and blur set above.
  EXPECT_EQ(field->fontName(), "yuru_ascii_p26_b_o7572848");
  field->setFontSize(30);
  // Though 20 was set, the getter answers 5.4, which is 0.18 of the font size 30.
  EXPECT_DOUBLE_EQ(field->outlineStrength(), 5.4);
}

TEST_F(TextFieldTest, AnyOtherTextHasAFontOfItsOwn) {
  const auto field = add("たまご");
  field->validate();
  const std::string first = field->fontName();
  EXPECT_TRUE(first.starts_with("capie_p26_")) << first;
  // The colour is no part of the font, so changing it keeps the font, while a new text needs other
  // glyphs and gets the next number.
  field->setColor(0xFF0000);
  field->validate();
  EXPECT_EQ(field->fontName(), first);

  field->setText("たま");
  field->validate();
  EXPECT_EQ(numberOf(field->fontName()), numberOf(first) + 1);
  EXPECT_EQ(PartialBitmapFont::find(first), nullptr);

  // A copy of the field uses its font, until that is gone.
  const auto copy = add("");
  copy->updateValuesFrom(*field);
  copy->validate();
  EXPECT_EQ(copy->fontName(), field->fontName());
  field->dispose();
  // Makes the copy look for its font again. As that went with the field, it builds one of its own
  // from the text it took over.
  copy->setRequiresRecomposition();
  copy->validate();
  EXPECT_NE(copy->fontName(), field->fontName());
  EXPECT_EQ(numGlyphs(*copy), 2u);

  // flush() drops the font at once, and the next frame makes one again, as the copy is still on
  // the stage.
  copy->flush();
  EXPECT_EQ(PartialBitmapFont::find(copy->fontName()), nullptr);
  frame();
  EXPECT_NE(PartialBitmapFont::find(copy->fontName()), nullptr);
}

TEST_F(TextFieldTest, ShowsTheTextsOfTheInterface) {
  VorelGlobal::setUIText({{"%common.ok", "はい"}});
  const std::pair<const char*, const char*> cases[] = {
      {"%common.ok", "はい"}, {"%common.no", "%common.no"}, {"%", "%"}};
  for (const auto& [text, shown] : cases) EXPECT_EQ(add(text)->text(), shown);
  // The texts are global and would otherwise reach the tests that follow.
  VorelGlobal::setUIText({});
}

TEST_F(TextFieldTest, TheTextControlReplacesAndHides) {
  EXPECT_EQ(ColorTextField::getPlainText("<PLAYER>"), "たま");
  // "HIDE" takes out "bc", the unknown "@[x]" vanishes together with its closing code, and the
  // "@[" that is never closed stays as text.
  EXPECT_EQ(ColorTextField::getPlainText("a@[HIDE]bc@[]d@[x]e@[]@["), "ade@[");
  const auto field = add("a@[HIDE]bc@[]d");
  field->validate();
  EXPECT_EQ(numGlyphs(*field), 2u);
}

TEST_F(TextFieldTest, GrowsWithItsText) {
  // Three glyphs of 26 fit into 100, so the first line breaks in two and the text takes four
  // lines. The height of 10 it starts with gives way, the width does not.
  const auto field = add("あああああ\nああ\nああ", 0, 0, 100, 10);
  field->setAutoSize("vertical");
  EXPECT_NEAR(field->height(), 4 * 26, 4);
  EXPECT_EQ(field->width(), 100);
}

TEST_F(TextFieldTest, AutoScaleKeepsTheLoweredSize) {
  const auto field = add("ああああああああああ", 0, 0, 130, 30);
  field->setAutoScale(true);
  field->setOnelineMode(true);
  field->validate();
  // Ten glyphs have to fit into 130, which leaves 13 for each. The shorter text keeps that size
  // until restoreFontSize().
  EXPECT_EQ(field->fontSize(), 13);
  field->setText("あ");
  field->validate();
  EXPECT_EQ(field->fontSize(), 13);
  field->restoreFontSize();
  EXPECT_EQ(field->fontSize(), 26);
}

TEST_F(TextFieldTest, ALongTextIsOneDrawCall) {
  std::string text;
  // Sixteen glyphs a round make 800, but the box holds about 24 lines of 24, hence the bound of
  // 500 below. The colour is stored with the vertices, so changing it needs no draw call of its
  // own.
  for (int i = 0; i < 50; ++i) text += "@[RED]たまご@[]を焼く音がする、いい匂い。";
  const auto field = add(text, 0, 0, 640, 640);
  frame();
  EXPECT_GT(numGlyphs(*field), 500u);
  EXPECT_EQ(display->painter().drawCount(), 1);
}

TEST_F(TextFieldTest, ClearingTheCacheLeavesWhatIsOnScreen) {
  const auto field = add("のこる");
  frame();
  // The font is in use by the field on the stage, so its texture has to survive this. After the
  // field is disposed of and the kept objects are released, the same call brings the count to 0.
  PartialBitmapFont::disposeKeepBitmapData();
  EXPECT_EQ(quorral::Texture::liveCount(), 1);
  field->dispose();
  runtime::releaseKept();
  PartialBitmapFont::disposeKeepBitmapData();
  EXPECT_EQ(quorral::Texture::liveCount(), 0);
}

TEST_F(TextFieldTest, TypesWithWaits) {
  const auto field = add<TypingTextField>("AB@[WAIT3]CD");
  field->setTypingSpeed(20);
  field->setSoundEffectName("tick");
  frame();
  EXPECT_EQ(numGlyphs(*field), 0u);

  int ended = 0;
  // A speed of 0 leaves the one set above: 20 glyphs a second, one for each tick of 50. "WAIT3"
  // then holds C back for three more ticks, which gives the four 2s in the list below.
  field->startText(0, always([&] { ++ended; }));
  std::vector<size_t> shown;
  for (int i = 0; i < 7; ++i) {
    EXPECT_EQ(ended, 0);
    EXPECT_TRUE(field->getTyping());
    tick(50);
    shown.push_back(numGlyphs(*field));
    if (i == 1) {
      EXPECT_EQ(field->getTypingWord(), "B");
      EXPECT_EQ(field->getTypingWaitCount(), 3);
    }
  }
  EXPECT_EQ(shown, std::vector<size_t>({1, 2, 2, 2, 2, 3, 4}));
  EXPECT_EQ(control.sounds.size(), 5u);
  EXPECT_FALSE(field->getTyping());
  // The end is told in a frame after the last glyph, not within the loop above.
  tick(50);
  tick(50);
  EXPECT_EQ(ended, 1);
}

TEST_F(TextFieldTest, TypesOnAfterAnAppendedText) {
  const auto field = add<TypingTextField>("AB@[SPD10]C@[]D");
  frame();
  field->startText(20);
  // At 20 a second A and B take a tick each, and "SPD10" makes C take two.
  for (const size_t shown : {1, 2, 2, 3, 3}) {
    tick(50);
    EXPECT_EQ(numGlyphs(*field), shown);
  }
  EXPECT_EQ(field->typingSpeed(), 4) << "closing the code brings the base speed back";

  // Appending stops the typing but keeps the three glyphs shown. restartText() goes on from there:
  // nothing new after 10 milliseconds, the fourth glyph after 50.
  field->addText("EF");
  EXPECT_FALSE(field->getTyping());
  field->restartText(20);
  tick(10);
  EXPECT_EQ(numGlyphs(*field), 3u);
  tick(40);
  EXPECT_EQ(numGlyphs(*field), 4u);
}

TEST_F(TextFieldTest, ShowsEverythingAtOnce) {
  for (const char* text : {"ABCD@[WAIT50]E", ""}) {
    const auto field = add<TypingTextField>(text);
    frame();
    // The second round starts with everything shown already, and its callback must come all the
    // same.
    for (int i = 0; i < 2; ++i) {
      int ended = 0;
      // A speed of -1 shows the whole text and skips its waits: three ticks of a millisecond are
      // enough despite "WAIT50".
      field->restartText(-1, always([&] { ++ended; }));
      for (int j = 0; j < 3; ++j) tick(1);
      EXPECT_FALSE(field->getTyping());
      EXPECT_EQ(ended, 1) << "also when all was shown before";
      EXPECT_EQ(numGlyphs(*field), *text ? 5u : 0u);
    }
  }
}

TEST_F(TextFieldTest, AColourChangeWhileTypingIsSeen) {
  const auto field = add<TypingTextField>("ABCD");
  frame();
  field->startText(20);
  tick(50);
  field->setColor(0xFF0000);
  tick(50);
  // Red and opaque. This is not the ARGB of pixel(), where the same number would be blue.
  EXPECT_EQ(findInDepth<quorral::Mesh>(*field)->data().vertices[0].color, 0xFF0000FFu);
}

TEST_F(TextFieldTest, MasksSingleGlyphs) {
  const auto field = add<MaskedTextField>("a@[RED]bc@[]d");
  field->hideCharAt(0);
  // Positions count the characters of the text with its codes. "@[RED]" takes 1 to 6, so b is at
  // 7, c at 8 and d at 12.
  field->showCharAt(7);
  frame();
  EXPECT_EQ(numGlyphs(*field), 1u);
  EXPECT_EQ(field->showPos(), -1);
  // At 0.9 and at 3 the a joins the b shown before, since 3 lies inside the code; at 8 the c
  // follows. Going back to -1 hides them all, b included.
  for (const auto& [position, shown] : {std::pair(0.9, 2u), {3, 2u}, {8, 3u}, {-1, 0u}}) {
    field->setShowPos(position);
    frame();
    EXPECT_EQ(numGlyphs(*field), shown) << position;
  }
  // A position inside a code answers with the glyph that follows it. The text has 13 characters,
  // so 13 is past its end.
  EXPECT_EQ(field->getCharPoint(1)->x, field->getCharPoint(7)->x);
  EXPECT_FALSE(field->getCharPoint(13));

  field->setText("new");
  field->showCharAll();
  frame();
  EXPECT_EQ(numGlyphs(*field), 3u);
  EXPECT_EQ(field->showPos(), 3);
}

TEST_F(TextFieldTest, TheBoundsOfATextAreThoseOfItsLines) {
  const auto field = add("ace ace");
  const quorral::Rectangle bounds = field->textBounds();
  // The height follows the line and not the ink: an accent or a bar makes no difference.
  EXPECT_EQ(add("Ág|")->textBounds().height, bounds.height);
  field->setWidth(bounds.width);
  EXPECT_EQ(field->textBounds().height, bounds.height) << "narrowed to its text, it doesn't wrap";
}

TEST_F(TextFieldTest, PictureOfAPage) {
  // Draws the box around a field, so the picture shows how the text lies in it, and hands the
  // field back.
  const auto bordered = [&]<class Field>(const Ptr<Field>& field) {
    field->setBorder(true);
    return field;
  };
  bordered(
      add("@[RED]赤@[]と@[BLUE]青@[]と@[0,160,0]緑@[]と@[E57200]橙@[]、@[SCALE150]大きい@[SCALE70]"
          "小さい@[]@[]文字。",
          10, 10, 620, 60));

  const auto left = bordered(add("左の上 Left, above", 10, 80));
  left->format()->setHorizontalAlign("left");
  left->format()->setVerticalAlign("top");
  const auto right = bordered(add("右の下 Right, below", 330, 80));
  right->format()->setHorizontalAlign("right");
  right->format()->setVerticalAlign("bottom");

  const auto scaled = bordered(
      add("This text is much too long for its box, so it shrinks until it fits.", 10, 150));
  scaled->setAutoScale(true);
  const auto wrapped =
      bordered(add("「ふわふわの卵焼き」は、Lv.12になるとつくれるよ！", 330, 150, 300, 90));
  wrapped->format()->setLeading(6);

  const auto outlined = add("縁どり Outline 123", 10, 250);
  outlined->setColor(0xFFFFFF);
  outlined->setOutline(true);
  outlined->setOutlineColor(0x4A3328);

  // Stays on for the fields that follow and for the frame that lays them out; the fixture turns it
  // off.
  PartialBitmapFont::checkCombine = true;
  const auto thai = bordered(add("กี่ ขิ้ น้ำ ที่นี่ ผู้ใหญ่ ปั้น ฟ้า", 330, 250));
  thai->setBasefont("th_capie");

  const auto typing = bordered(add<TypingTextField>("ひと文字ずつ@[RED]出てくる@[]文章", 10, 320));
  const auto masked = bordered(add<MaskedTextField>("かくれた文字", 330, 320));
  for (const int32_t index : {0, 2, 3, 5}) masked->showCharAt(index);
  // Stray brackets, half a surrogate pair, an emoji and a code without an end: the page has to
  // come out in spite of them.
  bordered(add("@[a]@[ ]] @@[[ \xED\xA0\x80 😀 @[", 10, 390));

  frame();
  typing->startText(20);
  // Nine ticks at 20 glyphs a second, so the picture catches the text half typed.
  for (int32_t i = 0; i < 9; ++i) tick(50);
  const auto page = picture("text");
  const auto count = [&](const runtime::PixelRect& area, uint32_t color) {
    int32_t found = 0;
    for (int32_t y = area.y; y < area.y + area.height; ++y) {
      for (int32_t x = area.x; x < area.x + area.width; ++x) found += page->pixel(x, y) == color;
    }
    return found;
  };
  constexpr uint32_t INK = 0xFF4A3328;
  EXPECT_GT(count({12, 12, 616, 56}, 0xFF00A000), 10) << "green";
  EXPECT_GT(count({12, 12, 616, 56}, 0xFFE57200), 10) << "orange";
  // The boxes reach from 80 to 140, and the areas keep two pixels away from the borders. Ink must
  // be in the corner the alignment names, and none in the strip on the opposite side.
  EXPECT_GT(count({12, 82, 60, 26}, INK), 10) << "left, above";
  EXPECT_EQ(count({12, 122, 296, 16}, INK), 0);
  EXPECT_GT(count({568, 112, 60, 26}, INK), 10) << "right, below";
  EXPECT_EQ(count({332, 82, 296, 16}, INK), 0);
  // The stage is 0xFFF6E5, so pure white can come from the letters alone.
  EXPECT_GT(count({10, 250, 300, 60}, 0xFFFFFFFF), 10) << "white in its outline";
}

}  // namespace
}  // namespace vorel
