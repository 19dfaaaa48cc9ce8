#pragma once

#include "ui/kit/Lists.h"

namespace yolkmote {

class SpriteExtractor;

/// A bar of numbered buttons under a paged list: a window of pages around the present one and, with
/// a jump distance, a button at each end that leaps that many pages. Pages count from 0.
class PageManager : public quorral::Sprite {
 public:
  /// `button` is the template "_PageButton".
  PageManager(int32_t width, Ptr<SpriteExtractor> button, int32_t btnMax, int32_t jump = 0);

  /// Hears of every change of page, and of every updatePageInfo().
  void setListener(Later<void(int32_t)> changePage) { changePage_ = std::move(changePage); }
  void updatePageInfo(int32_t pageCount, int32_t current);

 private:
  std::unique_ptr<Row> makeButton();
  void placeButtons();
  void showPage(int32_t page);
  void label(Row& button, int32_t page, bool shown);

  const int32_t width_, btnMax_, jump_;
  const Ptr<SpriteExtractor> template_;
  Later<void(int32_t)> changePage_;
  int32_t pageCount_ = 0, current_ = -1;
  std::vector<std::unique_ptr<Row>> buttons_;
  std::unique_ptr<Row> back_, next_;
};

}  // namespace yolkmote
