/*
 * Checks how text fields place, size and recompose their text. The fixture's place() builds
 * bordered fields in one common format, which a test then changes through format() or the field's
 * setters. Layout is judged by the bounds the fields report, and composing by a compositor that
 * counts its calls.
 */
#include "platform/quorral/text/TextField.h"

#include "platform/quorral/display/Quad.h"
#include "support/DisplayTest.h"
#include "support/SystemFaces.h"

namespace quorral {
namespace {

class TextFieldTest : public DisplayTest {
 protected:
  static void SetUpTestSuite() { useSystemFaces(); }

  // Hides the fixture's general place(), which it calls in the end to put the finished field on
  // the stage.
  Ptr<TextField> place(double x, double y, double width, double height, const std::string& text,
                       double size = 16) {
    auto field = std::make_shared<TextField>(width, height, text,
                                             std::make_shared<TextFormat>("round", size, 0x4A3328));
    field->setBorder(true);
    return DisplayTest::place(field, x, y);
  }
};

TEST_F(TextFieldTest, TextsAreWrappedAlignedAndFitted) {
  stage().setColor(0xFFF6E3);
  const std::string japanese = "料理をつくって、みんなで食べよう。Let's cook together!";
  place(5, 5, 150, 100, japanese);
  const auto right = place(165, 5, 150, 100, "one\ntwo three\nfour");
  right->format()->setHorizontalAlign("right");
  right->format()->setVerticalAlign("bottom");
  right->format()->setUnderline(true);
  right->format()->setLetterSpacing(2);
  const auto fitted = place(5, 115, 100, 40, japanese, 40);
  // Size 40 is far too large for a field of 100 x 40, so the text only fits if it is scaled down.
  fitted->setAutoScale(true);
  const auto grown = place(5, 165, 1, 1, "grows with its text");
  // Starting from 1 x 1, any larger size must come from the text itself.
  grown->setAutoSize("bothDirections");
  grown->format()->setItalic(true);
  const auto high = place(165, 115, 120, 1, japanese);
  high->setAutoSize("vertical");
  frame();
  picture("text-fields");
  const auto inside = [](const Rectangle& inner, const Rectangle& outer) {
    return inner.left() >= outer.left() && inner.right() <= outer.right() + 0.01 &&
           inner.top() >= outer.top() && inner.bottom() <= outer.bottom() + 0.01;
  };
  EXPECT_TRUE(inside(fitted->textBounds(), fitted->bounds()));
  // The field ends at 165 + 150 = 315 and 5 + 100 = 105. Letter spacing must not push the last
  // letter away from that edge.
  EXPECT_NEAR(right->textBounds().right(), 315, 0.01);
  EXPECT_NEAR(right->textBounds().bottom(), 105, 0.01);
  EXPECT_GT(grown->width(), 80);
  EXPECT_GT(high->height(), 60);
  // Growing vertically leaves the given width alone, since it decides where the lines break.
  EXPECT_EQ(high->width(), 120);
  const double before = grown->width();
  grown->setText("more");
  EXPECT_LT(grown->width(), before);
}

TEST_F(TextFieldTest, ACompositorServesItsFontAndComposesOnlyAfterAChange) {
  struct Counting : TextCompositor {
    int32_t calls = 0;
    // Reports the bounds of a quad of fixed size, so a text width of 7 proves that this compositor
    // was used.
    Rectangle fillMeshes(DisplayObjectContainer& meshes, double, double, const std::string&,
                         const TextFormat&, const TextOptions&) override {
      ++calls;
      return meshes.addChild(std::make_shared<Quad>(7, 5))->bounds();
    }
  };
  const auto compositor = std::make_shared<Counting>();
  TextField::registerCompositor(compositor, "special");
  const auto field = place(0, 0, 50, 50, "a");
  field->format()->setFont("special");
  field->setText("b");
  frame();
  frame();
  EXPECT_EQ(field->textBounds().width, 7);
  // Font and text changed before the first frame, and the second frame found nothing new: one call
  // in all.
  EXPECT_EQ(compositor->calls, 1);
  field->format()->setSize(3);
  field->setWidth(80);
  EXPECT_EQ(field->width(), 80);
  // Without another frame, the changes of size and width together have cost a single call once the
  // width was read.
  EXPECT_EQ(compositor->calls, 2);
  // The registration is static and would outlast the test, so the name is given null in place of
  // the counter.
  TextField::registerCompositor(nullptr, "special");
}

}  // namespace
}  // namespace quorral
