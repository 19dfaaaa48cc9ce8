/*
 * Checks where the system's text entry is placed over an editor, and how a touch opens that entry
 * and disposal closes it. The first test compares rectangles in window pixels; the second sends a
 * tap and typed text through the window.
 */
#include "vorel/text/DisplayTextInput.h"

#include "platform/runtime/Bitmap.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/text/CustomTextEditor.h"

namespace vorel {
namespace {

// Makes entryArea public for the test.
struct Editor : CustomTextEditor {
  using CustomTextEditor::entryArea;
};

struct DisplayTextInputTest : DisplayTest {
  FakeEngine engine;
};

TEST_F(DisplayTextInputTest, TheSystemsEntryFollowsTheScaleOfTheStage) {
  display->setViewPort({0, 0, 960, 1704});
  stage().setStageSize(640, 1136);
  const auto holder = stage().addChild(std::make_shared<quorral::Sprite>());
  const auto editor = holder->addChild(std::make_shared<Editor>());
  editor->setHeight(50);
  // The stage is shown at 1.5 times its size, so x 10 and width 180 become 15 and 270. At half
  // scale 7.5 and 37.5 round up to 8 and 38. The area is kept between -8192 and 8191: 8000 moves
  // back to 7891, leaving room for its 300. A width of 0 becomes 1.
  const struct {
    double x, width, scale;
    quorral::Rectangle area;
  } cases[] = {{10, 180, 1, {15, 0, 270, 75}},
               {10, 180, 0.5, {8, 0, 135, 38}},
               {8000 / 1.5, 200, 1, {7891, 0, 300, 75}},
               {-6000, 200, 1, {-8192, 0, 300, 75}},
               {0, 0, 1, {0, 0, 1, 75}}};
  for (const auto& c : cases) {
    holder->setScaleX(c.scale);
    holder->setScaleY(c.scale);
    editor->setX(c.x);
    editor->setWidth(c.width);
    EXPECT_EQ(editor->entryArea(), c.area) << c.x;
  }
}

TEST_F(DisplayTextInputTest, ATouchOpensTheEntryAndDisposalTakesItDown) {
  const auto bitmap = std::make_shared<runtime::Bitmap>(20, 20);
  bitmap->fill(0xFFE0C080);
  const auto field =
      stage().addChild(std::make_shared<DisplayTextInput>(quorral::Texture::fromBitmap(bitmap)));
  field->setY(100);
  field->setImageWidth(200);
  field->setText("shown");
  // Far to the right of the 20 pixel picture, but within the 200 set as the image's width.
  tap(50, 110);
  EXPECT_TRUE(field->input()->hasFocus());
  runtime::InputEvent typed{.type = runtime::InputEvent::TEXT};
  typed.text = "typed";
  window->push(typed);
  frame();
  // What is typed stands in the entry, while the field keeps its own text.
  EXPECT_EQ(field->input()->text(), "typed");
  EXPECT_EQ(field->text(), "shown");
  field->dispose();
  EXPECT_EQ(stage().numChildren(), 0);
  EXPECT_EQ(tolvane::TextEditor::focused(), nullptr);
}

}  // namespace
}  // namespace vorel
