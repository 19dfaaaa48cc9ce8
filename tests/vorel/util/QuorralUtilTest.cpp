/*
 * Checks tree search, version comparison, placement on the stage, easing curves and a colour
 * filter, mostly by running tables of inputs and expected results through one loop. The tests that
 * need a stage share a fixture with a fake engine; the others build their few objects themselves.
 * The tables hold the edge cases, so a change in rounding, padding or search order shows up as a
 * failing row.
 */
#include "vorel/util/QuorralUtil.h"

#include "platform/quorral/animation/Transitions.h"
#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "quorralbuilder/engine/util/StageUtil.h"
#include "quorralbuilder/extensions/filters/ColorFilter.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"

namespace vorel {
namespace {

using quorral::Quad;
using quorral::Sprite;

Ptr<Sprite> named(const Ptr<Sprite>& parent, const std::string& name) {
  const auto sprite = parent->addChild(std::make_shared<Sprite>());
  sprite->setName(name);
  return sprite;
}

TEST(QuorralUtil, FindsDepthFirst) {
  const auto root = std::make_shared<Sprite>();
  root->setName("root");
  // This "b" lies one level deeper than the one added next, but in an earlier branch. A search
  // level by level would find the other one first.
  const auto inner = named(named(root, "a"), "b");
  named(root, "b");
  EXPECT_EQ(QuorralUtil::find(*root, "b"), inner);
  // The search leaves out the object it starts from, while the count below includes it: root, "a"
  // and two times "b" make 4.
  EXPECT_EQ(QuorralUtil::find(*root, "root"), nullptr);
  EXPECT_EQ(QuorralUtil::countChildren(*root), 4);
}

TEST(QuorralUtil, ComparesTheLastFourPartsOfVersions) {
  using Parts = std::vector<int32_t>;
  // Short versions are filled with zeros on the left, so {2, 0} equals {0, 0, 2, 0} and {1, 0, 0}
  // is less than {1, 0, 0, 0}. Of five parts the first is ignored. -1 and 65535 are equal as they
  // share their low 16 bits, and an empty version comes before even {0}.
  const std::tuple<Parts, Parts, int32_t> cases[] = {{{1, 2, 3, 4}, {1, 2, 3, 5}, -1},
                                                     {{2, 0}, {0, 0, 2, 0}, 0},
                                                     {{1, 0, 0}, {1, 0, 0, 0}, -1},
                                                     {{9, 1, 2, 3, 4}, {1, 2, 3, 4}, 0},
                                                     {{-1}, {65535}, 0},
                                                     {{0}, {}, 1},
                                                     {{}, {}, 0}};
  for (const auto& [a, b, order] : cases) {
    EXPECT_EQ(QuorralUtil::compareSeq(a, b), order);
    EXPECT_EQ(QuorralUtil::compareSeq(b, a), -order);
  }
}

// As a member, the engine lives through the whole test body and goes before the DisplayTest base
// does.
struct QuorralUtilOnStage : DisplayTest {
  FakeEngine engine;
};

TEST_F(QuorralUtilOnStage, MovesIntoTheSceneByWholePoints) {
  // The fraction of a position survives, since the way back is cut to whole points: -10.6 moves by
  // 10 to -0.6, and 620.5 + 50 passes the right edge at 640 by 30.5 but moves by 30. A box larger
  // than the scene ends at its left upper corner.
  const std::pair<quorral::Rectangle, Point> cases[] = {{{-10.6, 5, 50, 50}, {-0.6, 5}},
                                                        {{620.5, 1100, 50, 50}, {590.5, 1086}},
                                                        {{-5, -5, 900, 1200}, {0, 0}}};
  for (const auto& [box, place] : cases) {
    const auto quad = stage().addChild(std::make_shared<Quad>(box.width, box.height));
    quad->setX(box.x);
    quad->setY(box.y);
    QuorralUtil::reviseInBounds(*quad);
    EXPECT_NEAR(quad->x(), place.x, 1e-9);
    EXPECT_NEAR(quad->y(), place.y, 1e-9);
  }
}

TEST_F(QuorralUtilOnStage, TheScrollerAroundAnObject) {
  const auto scroller = stage().addChild(std::make_shared<tolvane::ScrollContainer>());
  const auto inside =
      scroller->addChild(std::make_shared<Sprite>())->addChild(std::make_shared<Quad>(1, 1));
  EXPECT_EQ(QuorralUtil::findParentScroller(inside.get()), scroller);
  // A scroller counts as its own, so the search begins at the object itself and not at its parent.
  EXPECT_EQ(QuorralUtil::findParentScroller(scroller.get()), scroller);
  EXPECT_EQ(QuorralUtil::findParentScroller(stage().addChild(std::make_shared<Quad>(1, 1)).get()),
            nullptr);
}

TEST_F(QuorralUtilOnStage, TheStageHoldsTheDesignOnEveryScreen) {
  using quorralbuilder::StageUtil;
  // The smaller of the two scales counts, so the design fits whole and the other side grows: 768 x
  // 1024 is scaled by 1024 / 1136, which makes the stage 768 * 1136 / 1024 = 852 wide. 1920 /
  // 1.6875 = 1137.8 becomes 1138.
  const std::pair<Point, Point> cases[] = {
      {{1080, 1920}, {640, 1138}}, {{768, 1024}, {852, 1136}}, {{1280, 2272}, {640, 1136}}};
  for (const auto& [device, size] : cases) {
    const Point stageSize = StageUtil::getScaledStageSize(device.x, device.y, 640, 1136);
    EXPECT_EQ(stageSize.x, size.x);
    EXPECT_EQ(stageSize.y, size.y);
  }

  Quad picture(100, 50);
  StageUtil::fitBackground(picture);
  // Both sides grow by 4.8, so the picture keeps its shape, and what is too wide hangs over
  // equally: from -80 to 400 around the middle at 160.
  EXPECT_EQ(picture.bounds(), (quorral::Rectangle{-80, 0, 480, 240}));
}

TEST(EaseTransitions, Curves) {
  VorelGlobal::isBuilderMode();
  // The combined curves run two halves at half height: easeInOutExpo at 0.25 is half of easeInExpo
  // at 0.5, 0.03125 / 2 = 0.015625, and easeOutInExpo at 0.75 is 0.5 more than that.
  const std::tuple<const char*, double, double> cases[] = {
      {"easeInExpo", 0.5, 0.03125},       {"easeOutExpo", 0.5, 0.96875},
      {"easeInOutSine", 0.25, 0.1464466}, {"easeInOutSine", 0.75, 0.8535534},
      {"easeInOutExpo", 0.25, 0.015625},  {"easeOutInExpo", 0.75, 0.515625},
      {"easeOutInQuad", 0.25, 0.375},     {"easeInQuart", 0.5, 0.0625},
      {"easeOutQuint", 0.5, 0.96875},     {"easeOutCirc", 0.5, 0.8660254},
      {"easeInOutCubic", 0.25, 0.0625}};
  for (const auto& [name, ratio, eased] : cases)
    EXPECT_NEAR(quorral::transitions::get(name)(ratio), eased, 1e-7) << name;
  for (const char* family : {"Quad", "Cubic", "Quart", "Quint", "Sine", "Expo", "Circ"}) {
    for (const char* kind : {"easeIn", "easeOut", "easeInOut", "easeOutIn"}) {
      const auto& curve = quorral::transitions::get(std::string(kind) + family);
      // The bare exponential 2^(10 * (t - 1)) gives about 0.001 at 0, far beyond this tolerance,
      // so the Expo curves must meet their ends exactly.
      EXPECT_NEAR(curve(0), 0, 1e-12) << kind << family;
      EXPECT_NEAR(curve(1), 1, 1e-12) << kind << family;
    }
  }
}

TEST(ColorFilter, FollowsItsFourNumbersAlone) {
  quorralbuilder::ColorFilter one, other, fresh;
  one.setSaturation(0.5);
  one.setHue(0.3);
  other.setHue(0.3);
  other.setSaturation(0.5);
  // Compared exactly: neither the order of the calls nor a value set earlier may leave a trace,
  // not even by rounding.
  EXPECT_EQ(one.matrix(), other.matrix());
  EXPECT_NE(one.matrix(), fresh.matrix());
  one.setHue(0);
  one.setSaturation(0);
  EXPECT_EQ(one.matrix(), fresh.matrix());
}

}  // namespace
}  // namespace vorel
