#include "platform/tolvane/controls/List.h"

#include "platform/tolvane/layout/FlowLayout.h"
#include "platform/tolvane/layout/HorizontalLayout.h"
#include "platform/tolvane/layout/VerticalLayout.h"
#include "support/DisplayTest.h"

namespace tolvane {
namespace {

using quorral::Quad;
using quorral::TouchEvent;
using quorral::TouchPhase;

int32_t made = 0, committed = 0;

/// A coloured bar with a mark that grows with the number.
class BarRow : public ListItemRenderer {
 public:
  explicit BarRow(double width = 300, double height = 40) : width_(width), height_(height) {}

 protected:
  void initialize() override {
    ++made;
    bar_ = addChild(std::make_shared<Quad>(width_, height_ - 2));
    addChild(std::make_shared<Quad>(width_, 2, 0x202020))->setY(height_ - 2);
    mark_ = addChild(std::make_shared<Quad>(10, height_ - 12, 0x404040));
    mark_->setX(5);
    mark_->setY(5);
  }
  void commitData() override {
    ++committed;
    const int32_t number = data()["number"].toInt();
    bar_->setColor(number % 2 ? 0xF0B040 : 0x60A0E0);
    mark_->setWidth(5 + number % 5 * 20);
  }

 private:
  double width_, height_;
  Ptr<Quad> bar_, mark_;
};

class ListTest : public DisplayTest {
 protected:
  ListTest() {
    made = committed = 0;
    list->setWidth(300);
    list->setHeight(200);
    list->setX(10);
    list->setY(20);
    list->setItemRendererFactory([] { return std::make_shared<BarRow>(); });
    list->setDataProvider(records);
    stage().addChild(list);
  }

  void fill(int32_t count) {
    Value::List numbers;
    for (int32_t i = 0; i < count; ++i) numbers.push_back(Value::Map{{"number", i}});
    records->setData(std::move(numbers));
  }
  std::vector<int32_t> shown() const {
    std::vector<int32_t> numbers;
    for (const auto& row : list->rows()) numbers.push_back(row->data()["number"].toInt());
    return numbers;
  }

  Ptr<List> list = std::make_shared<List>();
  Ptr<ListCollection> records = std::make_shared<ListCollection>();
};

TEST_F(ListTest, AThousandRowsAreThrownWithAHandfulOfRealOnes) {
  fill(1000);
  frame();
  EXPECT_EQ(shown(), (std::vector<int32_t>{0, 1, 2, 3, 4}));

  // The content follows the finger, apart from the little way that tells a drag from a tap.
  press(100, 180);
  move(100, 170);
  const double begun = list->verticalScrollPosition();
  move(100, 130);
  EXPECT_EQ(list->verticalScrollPosition(), begun + 40);
  picture("list-dragged");
  move(100, 90);
  move(100, 50);
  release(100, 50);
  const double lifted = list->verticalScrollPosition();

  int32_t completed = 0;
  list->addEventListener(List::SCROLL_COMPLETE, [&] { ++completed; });
  run(0.1);
  const double first = list->verticalScrollPosition() - lifted;
  run(0.1);
  const double second = list->verticalScrollPosition() - lifted - first;
  EXPECT_GT(first, 100);
  EXPECT_GT(first, second);
  EXPECT_GT(second, 0);
  run(5);
  EXPECT_EQ(completed, 1);
  EXPECT_GT(shown().front(), 20);
  EXPECT_LE(made, 7);
}

TEST_F(ListTest, EdgesGiveWayAndSpringBack) {
  fill(20);
  frame();
  press(100, 40);
  for (int32_t y = 50; y <= 200; y += 10) move(100, y);
  const double pulled = list->verticalScrollPosition();
  EXPECT_LT(pulled, -20);
  EXPECT_GT(pulled, -100);
  picture("list-pulled");
  release(100, 200);
  run(1);
  EXPECT_EQ(list->verticalScrollPosition(), 0);

  list->setHasElasticEdges(false);
  drag(100, 40, 100, 200);
  EXPECT_EQ(list->verticalScrollPosition(), 0);
}

TEST_F(ListTest, AThrowAgainstTheEndComesBackToIt) {
  fill(20);
  frame();
  list->scrollToPosition({}, 500);
  press(100, 200);
  for (int32_t y = 180; y >= 40; y -= 20) move(100, y);
  release(100, 40);
  double furthest = 0;
  for (int32_t i = 0; i < 120; ++i) {
    frame();
    furthest = std::max(furthest, list->verticalScrollPosition());
  }
  EXPECT_GT(furthest, 610);
  EXPECT_EQ(list->verticalScrollPosition(), 600);
}

TEST_F(ListTest, ChangesRedrawTheRowsThatTheyConcern) {
  fill(50);
  frame();
  committed = 0;
  records->data()[2] = Value::Map{{"number", 77}};
  records->updateItemAt(2);
  frame();
  EXPECT_EQ(committed, 1);
  EXPECT_EQ(shown(), (std::vector<int32_t>{0, 1, 77, 3, 4}));

  std::sort(records->data().begin(), records->data().end(), [](const Value& a, const Value& b) {
    return a["number"].toInt() > b["number"].toInt();
  });
  records->updateAll();
  frame();
  EXPECT_EQ(shown(), (std::vector<int32_t>{77, 49, 48, 47, 46}));

  list->stopScrolling();
  list->scrollToPosition(0, 0);
  fill(2);
  frame();
  EXPECT_EQ(shown(), (std::vector<int32_t>{0, 1}));
}

TEST_F(ListTest, ARowThatComesBackShowsItsRecordAnew) {
  fill(5);
  EXPECT_EQ(list->rows().size(), 5u) << "also before the first frame";
  fill(1);
  EXPECT_EQ(list->rows().size(), 1u);
  EXPECT_GE(list->allRows().size(), 5u);
  fill(5);
  committed = 0;
  frame();
  EXPECT_GE(committed, 4);
}

TEST_F(ListTest, ARowThatGrowsMovesItsNeighbour) {
  fill(3);
  frame();
  list->rows()[0]->setHeight(70);
  frame();
  frame();
  EXPECT_EQ(list->rows()[1]->y(), 70);
}

TEST_F(ListTest, ARowThatThrowsCostsOnlyItself) {
  struct Careless : BarRow {
    void commitData() override {
      if (index() == 1) throw std::runtime_error("no such record");
      BarRow::commitData();
    }
  };
  int32_t errors = 0;
  display->onError = [&](const std::exception&) { ++errors; };
  list->setItemRendererFactory([] { return std::make_shared<Careless>(); });
  fill(5);
  frame();
  EXPECT_EQ(errors, 1);
  EXPECT_GE(committed, 4);
  EXPECT_EQ(shown(), (std::vector<int32_t>{0, 1, 2, 3, 4}));
}

TEST_F(ListTest, ANegativePaddingDoesNotCutOffTheRowThatIsAskedFor) {
  const auto column = std::make_shared<VerticalLayout>();
  column->setPaddingTop(-15);
  list->setLayout(column);
  fill(50);
  list->scrollToDisplayIndex(10);
  frame();
  EXPECT_EQ(list->verticalScrollPosition(), 10 * 40 - 15);
}

TEST_F(ListTest, RowsOfSeveralKindsFlowInLines) {
  const auto flow = std::make_shared<FlowLayout>();
  flow->setGap(10);
  flow->setPaddingTop(5);
  list->setLayout(flow);
  list->setItemRendererFactoryWithID("tile", [] { return std::make_shared<BarRow>(140, 60); });
  list->setItemRendererFactoryWithID("title", [] { return std::make_shared<BarRow>(290, 30); });
  list->setFactoryIDFunction(
      [](const Value& record) { return record["number"].toInt() % 5 ? "tile" : "title"; });
  fill(100);
  frame();
  picture("list-flow");
  const struct {
    double x, y;
  } places[] = {{0, 5}, {0, 45}, {150, 45}, {0, 115}, {150, 115}, {0, 185}};
  const auto rows = list->rows();
  ASSERT_EQ(rows.size(), std::size(places));
  for (size_t i = 0; i < rows.size(); ++i) {
    EXPECT_EQ(rows[i]->x(), places[i].x) << i;
    EXPECT_EQ(rows[i]->y(), places[i].y) << i;
  }
  list->scrollToDisplayIndex(50, 0.5);
  run(0.6);
  EXPECT_EQ(shown().front(), 50);
}

TEST_F(ListTest, PagesTurnOnRequestAndByAFlick) {
  const auto pages = std::make_shared<HorizontalLayout>();
  list->setLayout(pages);
  list->setItemRendererFactory([] { return std::make_shared<BarRow>(300, 200); });
  list->setSnapToPages(true);
  fill(1000);
  list->scrollToPageIndex(700, 0, 0.3);
  run(0.4);
  EXPECT_EQ(shown(), std::vector<int32_t>{700});
  drag(250, 100, 150, 105, 4);
  run(0.6);
  EXPECT_EQ(shown(), std::vector<int32_t>{701});
  EXPECT_EQ(list->horizontalPageIndex(), 701);
}

TEST_F(ListTest, ARowMayChangeTheRecordsWhileItIsShown) {
  struct Picky : BarRow {
    void commitData() override {
      const Ptr<ListCollection> records = owner()->dataProvider();
      if (data()["number"].toInt() % 2 && std::erase(records->data(), data())) records->updateAll();
    }
  };
  list->setItemRendererFactory([] { return std::make_shared<Picky>(); });
  fill(12);
  for (int32_t i = 0; i < 10; ++i) frame();
  EXPECT_EQ(shown(), (std::vector<int32_t>{0, 2, 4, 6, 8}));
}

TEST_F(ListTest, ARowIsCancelledWhenTheListBeginsToMove) {
  fill(50);
  frame();
  std::vector<bool> cancelled;
  for (const auto& row : list->rows()) {
    row->addEventListener(TouchEvent::TOUCH, [&, on = row.get()](Event& event) {
      const auto* touch = dynamic_cast<TouchEvent&>(event).getTouch(*on, TouchPhase::ENDED);
      if (touch) cancelled.push_back(touch->isTaken());
    });
  }
  tap(100, 70);
  EXPECT_EQ(list->selectedIndex(), 1);
  drag(100, 200, 100, 60);
  EXPECT_EQ(cancelled, (std::vector<bool>{false, true}));
  EXPECT_EQ(list->selectedIndex(), 1);
  // A touch on the running list only stops it.
  const double before = list->verticalScrollPosition();
  frame();
  EXPECT_GT(list->verticalScrollPosition(), before);
  tap(100, 100);
  EXPECT_EQ(list->selectedIndex(), 1);
  EXPECT_FALSE(list->isScrolling());
}

}  // namespace
}  // namespace tolvane
