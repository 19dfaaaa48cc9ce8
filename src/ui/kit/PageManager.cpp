#include "ui/kit/PageManager.h"

#include "ui/kit/SpriteExtractor.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {
constexpr int32_t GAP = 20;
}

PageManager::PageManager(int32_t width, Ptr<SpriteExtractor> button, int32_t btnMax, int32_t jump)
    : width_(width), btnMax_(btnMax), jump_(jump), template_(std::move(button)) {
  if (jump <= 0) return;
  back_ = makeButton();
  next_ = makeButton();
}

std::unique_ptr<Row> PageManager::makeButton() {
  auto button = std::make_unique<Row>(template_->duplicateAll());
  const auto face = button->part<vorel::ContainerButton>("btn");
  face->setAlphaWhenDisabled(1);
  face->setHitMargin(GAP / 2, GAP / 2);
  button->onTap("btn", [this, tapped = button.get()] {
    if (tapped->index != current_) showPage(tapped->index);
  });
  addChild(button->part(""));
  return button;
}

void PageManager::updatePageInfo(int32_t pageCount, int32_t current) {
  pageCount_ = pageCount;
  while (std::ssize(buttons_) < std::min(btnMax_, pageCount)) buttons_.push_back(makeButton());
  if (!buttons_.empty()) placeButtons();
  showPage(current);
}

void PageManager::placeButtons() {
  const int32_t count = std::min(btnMax_, pageCount_);
  const int32_t each = runtime::toInt(buttons_.back()->part("btn")->width());
  const int32_t first = (width_ - count * each - std::max(count - 1, 0) * GAP) / 2;
  for (int32_t i = 0; i < count; ++i) buttons_[i]->part("")->setX(first + i * (each + GAP));
  if (next_) next_->part("")->setX(width_ - each);
}

void PageManager::showPage(int32_t page) {
  current_ = page;
  const int32_t count = std::min(btnMax_, pageCount_);
  const int32_t first = std::clamp(page - (count - 1) / 2, 0, pageCount_ - count);
  for (int32_t i = 0; i < std::ssize(buttons_); ++i) label(*buttons_[i], first + i, i < count);
  if (jump_ > 0) {
    label(*back_, std::max(0, page - jump_), first > 0);
    label(*next_, std::min(pageCount_ - 1, page + jump_), first + count < pageCount_);
  }
  changePage_(page);
}

void PageManager::label(Row& button, int32_t page, bool shown) {
  button.index = page;
  button.setShown("", shown);
  button.setText("text", std::to_string(page + 1));
  const auto face = button.part<vorel::ContainerButton>("btn");
  face->setEnabled(page != current_);
  face->setColor(page == current_ ? 0x808080 : 0xFFFFFF);
}

}  // namespace yolkmote
