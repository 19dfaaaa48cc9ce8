#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "ui/kit/PageManager.h"
#include "ui/kit/SpriteExtractor.h"

using namespace yolkmote;

namespace {

using PageBar = Journey;

TEST_F(PageBar, AWindowOfPagesFollowsThePresentOneBetweenTwoJumps) {
  startAtTitle();
  Ptr<PageManager> bar;
  Engine::setupLayout("_PageButton", always([&](const Engine::BuildResult& built) {
                        bar = std::make_shared<PageManager>(
                            640, SpriteExtractor::forGross(built.sprite(), built), 4, 10);
                      }));
  until("the bar", [&] { return bar != nullptr; });
  Engine::getTopScene()->addChild(bar)->setY(500);
  std::vector<int32_t> told;
  bar->setListener(always([&](int32_t page) { told.push_back(page); }));
  const auto numbers = [&] {
    std::map<double, std::string> byPlace;
    for (const auto& button : bar->children()) {
      if (button->visible()) byPlace[button->x()] = textOf(see(button, "text"));
    }
    std::string line;
    for (const auto& [x, number] : byPlace) line += number + " ";
    return line;
  };

  const struct {
    int32_t pages, current;
    const char* numbers;
  } cases[] = {{30, 0, "1 2 3 4 11 "},
               {30, 29, "20 27 28 29 30 "},
               {3, 1, "1 2 3 "},
               {0, 0, ""},
               {30, 12, "3 12 13 14 15 23 "}};
  for (const auto& each : cases) {
    bar->updatePageInfo(each.pages, each.current);
    EXPECT_EQ(numbers(), each.numbers);
  }
  for (const char* number : {"13", "23", "30"}) tap(read(number));
  EXPECT_EQ(told, (std::vector{0, 29, 1, 0, 12, 22, 29}));
  bar = nullptr;
}

}  // namespace
