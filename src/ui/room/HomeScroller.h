#pragma once

#include "ui/kit/UIBase.h"

namespace vorel {
class PagedScrollContainer;
}

namespace yolkmote {

class BaseScene;

/// The two pages of a home, the player's or a friend's: kitchen wall at the left, room at the
/// right. The layout has "scrollGroup" with the paged "scrollContainer", which is two pages wide,
/// and "leftButton" and "rightButton", each with its "ArrowButton" and the tweens "start" and
/// "hide".
class HomeScroller : public UIBase {
 public:
  static constexpr int32_t NUM_PAGE = 2, PAGE_KITCHEN = 0, PAGE_ROOM = 1;
  static constexpr double TIME_SCROLL = 1;

  /// `throwToPage` is told the page that the view begins to move to, `scrolled` every position,
  /// from 0 (kitchen wall) to 1 (room). A friend's page is not remembered.
  HomeScroller(Ptr<quorral::Sprite> displaySprite, BaseScene& scene,
               std::function<void(int32_t)> throwToPage, std::function<void(double)> scrolled,
               bool isFriend = false);

  /// From now on the pages keep their places, whatever flies beyond their edges.
  void resetViewPort();
  void setHorizontalScrollPolicy(const std::string& policy);  ///< "on", "off" or "auto"
  int32_t horizontalPageCount() const;

  /// While it is set, no arrow is shown.
  void setTutorialFlag(bool tutorial) { tutorial_ = tutorial; }
  void setLeftButtonVisible(bool visible) { left_->setVisible(visible && !tutorial_); }
  void setRightButtonVisible(bool visible) { right_->setVisible(visible && !tutorial_); }
  /// The arrows of the page on which the player left his home.
  void setupLeftAndRightButton();
  /// The arrows of the kitchen wall.
  void setupLeft();

  /// Settles on a page.
  void throwHorizontally();
  void scrollLeft();
  void scrollRight();
  /// Touches wait until it is there. An index past the last page means the last one.
  void scrollToPageIndex(int32_t pageIndex, double time = -1, Later<void()> callback = {});

  /// Brings a point of the screen as near to the middle as the picture's edges allow.
  void zoom(double scale, double time = 1, double focusX = 0, double focusY = 0,
            Later<void()> callback = {});
  void advanceTime(double seconds);

 private:
  struct View {
    double scale = 1, x = 0, y = 0;
  };

  void pageChanged(int32_t pageIndex);
  void scrollCompleted();
  double scrollRatio() const;
  void showArrow(const Ptr<DisplayObject>& arrow);

  BaseScene& scene_;
  const bool isFriend_;
  Ptr<quorral::Sprite> group_;
  Ptr<vorel::PagedScrollContainer> container_;
  Ptr<DisplayObject> left_, right_;
  std::function<void(int32_t)> throwToPage_;
  Later<void()> arrived_;
  int32_t pageIndex_ = PAGE_KITCHEN;
  bool tutorial_ = false;

  View from_, to_;
  double zoomTime_ = 0, zoomElapsed_ = 0;
  Later<void()> zoomed_;
};

}  // namespace yolkmote
