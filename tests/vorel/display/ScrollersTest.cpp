/*
 * Runs the scrolling containers through pages, pans, pinches and endless tiles, with touches and
 * time supplied by the display fixture. Input is pushed or dragged, frames advance the throws and
 * tweens, and then scroll positions, bounds, pixels and event counts are compared. Several
 * expectations hold just after a frame or after a throw has run out, so the calls to frame and run
 * belong to what is checked.
 */
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Window.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/MultidirectionalTileScroller.h"
#include "vorel/display/PagedScrollContainer.h"
#include "vorel/display/ScalableScrollContainer.h"

namespace vorel {
namespace {

using quorral::Event;
using quorral::Quad;
using quorral::TouchPhase;
using runtime::InputEvent;

struct ScrollersTest : DisplayTest {
  FakeEngine engine;
};

/// Two rooms side by side, as the home screen has them: the container is as wide as both.
struct RoomsTest : ScrollersTest {
  // The padding lets the second page scroll fully to the left: content of 640 and padding of 320,
  // less the width of 640, give a largest position of 320, which is exactly one page.
  RoomsTest() {
    rooms->setWidth(640);
    rooms->setHeight(240);
    rooms->setHasElasticEdges(false);
    rooms->setClipContent(false);
    rooms->setPaddingRight(320);
    rooms->setPageWidth(320);
    rooms->setPageThrowDuration(1);
    rooms->setAvailableTouchBlocker(false);
    rooms->setVerticalScrollPolicy("off");
    // A slow drag must cover more than a sixth of a page, about 53, to turn it.
    rooms->setPageMoveHorizonValue(320 / 6.0);
    rooms->addChild(std::make_shared<Quad>(320, 240, 0x805030));
    rooms->addChild(std::make_shared<Quad>(320, 240, 0x307050))->setX(320);
    rooms->setHorizontalThrowToPageCallback([this](int32_t page) { pages.push_back(page); });
    rooms->addEventListener(PagedScrollContainer::SCROLL_COMPLETE, [this] { ++completed; });
    stage().addChild(rooms);
  }

  Ptr<PagedScrollContainer> rooms = std::make_shared<PagedScrollContainer>();
  std::vector<int32_t> pages;
  int32_t completed = 0;
};

TEST_F(RoomsTest, ARequestForAPageAlwaysCompletesButNotAtOnce) {
  EXPECT_EQ(rooms->numChildren(), 2);
  EXPECT_EQ(rooms->horizontalPageCount(), 2);
  // Page 2 does not exist, so the request is brought down to 1. The page callback comes at once,
  // but completion waits for the next frame, which lets a caller add its listener after asking.
  rooms->scrollToPageIndex(2, 0, 0);
  EXPECT_EQ(pages, std::vector<int32_t>{1});
  EXPECT_EQ(completed, 0);
  frame();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(rooms->horizontalScrollPosition(), 320);
  // The container is already on this page. It still reports completion, but the page callback is
  // not called again, as the list at the end shows.
  rooms->scrollToPageIndex(1, 0, 1);
  frame();
  EXPECT_EQ(completed, 2);
  // The right room ends a little earlier.
  rooms->viewPort()->setWidth(610);
  // The largest position is now 610 + 320 - 640 = 290. The container moves back to it and still
  // counts as being on page 1.
  frame();
  EXPECT_EQ(rooms->horizontalScrollPosition(), 290);
  EXPECT_EQ(rooms->horizontalPageIndex(), 1);
  rooms->scrollToPageIndex(0, 0, 1);
  run(0.5);
  picture("rooms-half-way");
  EXPECT_EQ(completed, 2);
  run(0.6);
  EXPECT_EQ(completed, 3);
  EXPECT_EQ(pages, (std::vector<int32_t>{1, 0}));
}

TEST_F(RoomsTest, ADragLeadsToTheNextPageWhenItIsLongEnough) {
  frame();
  const auto dragSlowly = [&](double from, double to) {
    press(from, 100);
    for (int32_t i = 1; i <= 10; ++i) move(from + (to - from) * i / 10, 100);
    run(0.2);  // At rest, so that the speed doesn't count.
    release(to, 100);
    run(1.1);
    return rooms->horizontalScrollPosition();
  };
  // A drag of 40 falls back to where it began and one of 70 turns the page. Falling back adds no
  // entry to the list of pages.
  EXPECT_EQ(dragSlowly(200, 160), 0);
  EXPECT_EQ(dragSlowly(200, 130), 320);
  EXPECT_EQ(dragSlowly(100, 180), 0);
  EXPECT_EQ(pages, (std::vector<int32_t>{1, 0}));

  // Whoever switches the scrolling off while the finger moves gets a whole page back.
  press(200, 100);
  move(150, 100);
  EXPECT_GT(rooms->horizontalScrollPosition(), 0);
  // The finger is still down and goes on moving, yet from here on it no longer scrolls, and the
  // container settles on page 0.
  rooms->setHorizontalScrollPolicy("off");
  move(50, 100);
  run(1.1);
  EXPECT_EQ(rooms->horizontalScrollPosition(), 0);
  release(50, 100);
  EXPECT_EQ(pages.size(), 2);
}

// Makes inherited members public so that the paging rule can be checked without touches or a
// stage.
struct PageRule : PagedScrollContainer {
  using PagedScrollContainer::horizontal_;
  using PagedScrollContainer::pageAt;
  using PagedScrollContainer::vertical_;
};

TEST(PageRuleTest, SidewaysTheNearestPageCountsAndDownwardsTheLastWhole) {
  PageRule rule;
  for (auto* axis : {&rule.horizontal_, &rule.vertical_}) {
    axis->pageSize = 100;
    axis->maximum = 450;
    axis->refreshPageCount();
  }
  // With pages of 100 and a maximum of 450, 249 and 250 fall on either side of the middle between
  // two pages sideways, while downwards both are page 2. Downwards 299.5 already counts as 3, so a
  // position a little short of a page is not held back. The short last page, 5, is reached at the
  // maximum itself and not yet at 440.
  const struct {
    double position;
    int32_t horizontal, vertical;
  } cases[] = {{0, 0, 0}, {249, 2, 2}, {250, 3, 2}, {299.5, 3, 3}, {440, 4, 4}, {450, 5, 5}};
  for (const auto& c : cases) {
    rule.horizontal_.position = rule.vertical_.position = c.position;
    EXPECT_EQ(rule.pageAt(rule.horizontal_), c.horizontal) << c.position;
    EXPECT_EQ(rule.pageAt(rule.vertical_), c.vertical) << c.position;
  }
  // Four earlier speeds of 1 give about 0.72 and not 1, so the mean is weighted and not taken over
  // these four alone. Taking it also empties the list.
  rule.horizontal_.earlierVelocities = {1, 1, 1, 1};
  EXPECT_NEAR(rule.horizontal_.takeMeanVelocity(), 5.99 / 8.32, 1e-9);
  EXPECT_TRUE(rule.horizontal_.earlierVelocities.empty());
}

TEST_F(ScrollersTest, APictureIsPannedAndScaledInsideItsFrame) {
  const auto map = stage().addChild(std::make_shared<ScalableScrollContainer>());
  map->setWidth(200);
  map->setHeight(200);
  map->setX(20);
  map->setY(20);
  const auto picture = std::make_shared<quorral::Sprite>();
  for (int32_t i = 0; i < 25; ++i) {
    const auto tile =
        picture->addChild(std::make_shared<Quad>(80, 80, i % 2 ? 0x4080C0 : 0xC0A040));
    tile->setX(i % 5 * 80);
    tile->setY(i / 5 * 80);
  }
  map->addChild(picture);
  map->setup(picture);
  frame();
  const auto left = [&] { return picture->getBounds(map.get()).x; };
  // The picture is 5 * 80 = 400 wide in a frame of 200, so setup centres it at (200 - 400) / 2 =
  // -100.
  EXPECT_EQ(left(), -100);

  int32_t taps = 0;
  map->addEventListener(Event::TRIGGERED, [&] { ++taps; });
  press(100, 100);
  move(60, 100);
  // The finger moved by 40 but the picture by 25: the first 15 are spent before panning starts.
  EXPECT_EQ(left(), -125);
  EXPECT_TRUE(map->isScrolling());
  release(60, 100);
  EXPECT_EQ(taps, 1);
  run(3);
  // The throw stops at the edge, 200 - 400 = -200, so no gap opens on the right.
  EXPECT_EQ(left(), -200);

  const auto finger = [&](int32_t id, InputEvent::Type type, double x) {
    window->push({.type = type, .pointer = id, .x = x, .y = 120});
  };
  // Two fingers lie at equal distances from x = 120, the middle of the map on the stage (20 + 200
  // / 2). Each step gets its own frame, so that down, move and up are handled one after the other.
  const auto pinch = [&](double from, double to) {
    for (const auto& [type, half] : {std::pair{InputEvent::POINTER_DOWN, from},
                                     {InputEvent::POINTER_MOVE, to},
                                     {InputEvent::POINTER_UP, to}}) {
      finger(1, type, 120 - half);
      finger(2, type, 120 + half);
      frame();
    }
  };
  pinch(80, 60);
  EXPECT_NEAR(picture->scaleX(), 0.75, 1e-9);
  // The local variable called picture hides the fixture's method, hence the qualified name.
  DisplayTest::picture("map-scaled");
  // Taken literally this would scale to 0.75 * 10 / 80, about 0.09. The picture stops at the width
  // of its frame, 200, a scale of 0.5.
  pinch(80, 10);
  EXPECT_NEAR(picture->width(), 200, 1e-9);
  pinch(10, 80);
  EXPECT_NEAR(picture->scaleX(), 0.5, 1e-9);  // Past its natural size nothing changes.
  EXPECT_EQ(taps, 1);
  map->manualScalable(1);
  EXPECT_EQ(picture->width(), 400);
  map->disable(true);
  drag(100, 100, 60, 100);
  EXPECT_EQ(taps, 1);
}

TEST_F(ScrollersTest, AButtonLetsGoWhenItsListMoves) {
  const auto list = stage().addChild(std::make_shared<tolvane::ScrollContainer>());
  list->setWidth(200);
  list->setHeight(200);
  list->addChild(std::make_shared<Quad>(200, 1000, 0x405060));
  const auto bitmap = std::make_shared<runtime::Bitmap>(100, 60);
  bitmap->fill(0xFFE0A040);
  const auto button = std::make_shared<ContainerButton>(quorral::Texture::fromBitmap(bitmap));
  button->setY(100);
  list->addChild(button);
  int32_t taps = 0;
  // Listening on the list is enough to hear the taps on the button inside it.
  list->addEventListener(Event::TRIGGERED, [&] { ++taps; });
  frame();
  tap(50, 130);
  EXPECT_EQ(taps, 1);
  drag(50, 130, 50, 122);
  EXPECT_EQ(taps, 2) << "a slip is still a tap";
  run(2);
  // Brings the button back under the finger in case the slip before has moved the list.
  list->scrollToPosition(0, 0);
  frame();
  drag(50, 130, 50, 100);
  EXPECT_EQ(taps, 2);
  EXPECT_GT(list->verticalScrollPosition(), 0);
}

TEST_F(ScrollersTest, TilesSlideOnWithoutAGap) {
  const auto bitmap = std::make_shared<runtime::Bitmap>(40, 30);
  bitmap->fill(0xFF204060);
  bitmap->fill({0, 0, 20, 15}, 0xFFF0D060);
  const auto tiles = stage().addChild(
      std::make_shared<MultidirectionalTileScroller>(quorral::Texture::fromBitmap(bitmap)));
  tiles->setSize(320, 240);
  frame();
  const auto before = picture("tiles");
  EXPECT_FALSE(tiles->touchable());
  // Speeds above 30 are cut down to 30.
  tiles->setSpeed(500);
  EXPECT_EQ(tiles->speed(), 30);
  tiles->play(3, 90);
  for (int32_t i = 0; i < 100; ++i) {
    frame();
    const auto now = DisplayTest::picture("tiles-moved");
    // Down by 3 a frame; the pattern repeats after 30.
    const int32_t moved = 3 * (i + 1) % 30;
    for (const auto& [x, y] : {std::pair{1, 1}, {315, 1}, {1, 235}, {315, 235}, {150, 120}})
      ASSERT_EQ(now->pixel(x, y), before->pixel(x, (y + 60 - moved) % 30 + 30)) << i;
  }
  // Changing the texture's scale stops the movement.
  tiles->setTextureScaleX(2);
  EXPECT_FALSE(tiles->isAnimating());
}

}  // namespace
}  // namespace vorel
