/*
 * Moves a home between its two pages and zooms the picture that holds them. However a scroll
 * begins, the container reports the new page to pageChanged(), which swaps the arrows and tells
 * the screen, and its end to scrollCompleted(), which frees the touches and runs the waiting
 * callback. Zooming is apart from this: zoom() only notes a goal, and advanceTime() has to be
 * called each frame to reach it.
 */
#include "ui/room/HomeScroller.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/motion/JugglerEx.h"
#include "vorel/display/PagedScrollContainer.h"

namespace yolkmote {

using vorel::PagedScrollContainer;

namespace {

constexpr double ARROW_DELAY = 0.7;
constexpr double VIEW_PORT_INSET = 30;
constexpr double PHONE_DRAG_INCHES = 0.1;

void configure(PagedScrollContainer& container) {
  // The container's width spans both pages, so 1280 gives pages of 640.
  const double page = container.width() / HomeScroller::NUM_PAGE;
  container.setHasElasticEdges(false);
  container.setClipContent(false);
  container.setPaddingRight(page);
  container.setPageWidth(page);
  container.setPageThrowDuration(HomeScroller::TIME_SCROLL);
  container.setAvailableTouchBlocker(false);
  container.setVerticalScrollPolicy("off");
  container.setPageMoveHorizonValue(page / 6);
  if (Engine::isMobilePlatform()) container.setMinimumDragDistance(PHONE_DRAG_INCHES);
}

}  // namespace

HomeScroller::HomeScroller(Ptr<quorral::Sprite> displaySprite, BaseScene& scene,
                           std::function<void(int32_t)> throwToPage,
                           std::function<void(double)> scrolled, bool isFriend)
    : UIBase(std::move(displaySprite)),
      scene_(scene),
      isFriend_(isFriend),
      group_(child<quorral::Sprite>("scrollGroup")),
      container_(group_->child<PagedScrollContainer>("scrollContainer")),
      throwToPage_(std::move(throwToPage)) {
  configure(*container_);
  const Later<void(int32_t)> changed = guard(this, [this](int32_t page) { pageChanged(page); });
  container_->setHorizontalThrowToPageCallback(changed);
  container_->addEventListener(PagedScrollContainer::SCROLL_COMPLETE,
                               guard(this, [this] { scrollCompleted(); }));
  if (scrolled) {
    container_->addEventListener(PagedScrollContainer::SCROLL,
                                 guard(this, [this, scrolled] { scrolled(scrollRatio()); }));
  }
  // Both arrows start hidden; one appears through the setup methods, the visibility setters or the
  // first page change.
  const auto arrow = [this](const char* name, int32_t page) {
    const auto button = child<quorral::Sprite>(name)->child<DisplayObject>("ArrowButton");
    button->setVisible(false);
    button->addEventListener(Event::TRIGGERED,
                             guard(this, [this, page] { scrollToPageIndex(page); }));
    return button;
  };
  left_ = arrow("leftButton", PAGE_KITCHEN);
  right_ = arrow("rightButton", PAGE_ROOM);
}

void HomeScroller::resetViewPort() {
  container_->viewPort()->setWidth(container_->width() - VIEW_PORT_INSET);
  container_->viewPort()->setHeight(container_->height());
}

void HomeScroller::setHorizontalScrollPolicy(const std::string& policy) {
  container_->setHorizontalScrollPolicy(policy);
}

int32_t HomeScroller::horizontalPageCount() const {
  return container_->horizontalPageCount();
}

// Arrows

void HomeScroller::setupLeftAndRightButton() {
  const bool inRoom = player().lastHomeScrollPositionIsRight();
  setLeftButtonVisible(inRoom);
  setRightButtonVisible(!inRoom);
}

// The arrow goes at once here, while pageChanged() lets the "hide" tween end first.
void HomeScroller::setupLeft() {
  TweenAnimator::startItself(left_, "hide");
  left_->setVisible(false);
  showArrow(right_);
}

// The tween runs in the tutorial too; only the visibility is held back.
void HomeScroller::showArrow(const Ptr<DisplayObject>& arrow) {
  TweenAnimator::startItself(arrow, "start");
  arrow->setVisible(!tutorial_);
}

// Pages

void HomeScroller::throwHorizontally() {
  // A scroll that is under way knows its page already.
  if (!container_->isScrolling()) container_->throwHorizontally();
}

void HomeScroller::scrollLeft() {
  container_->scrollToPageIndex(PAGE_KITCHEN, container_->verticalPageIndex(), TIME_SCROLL);
}

void HomeScroller::scrollRight() {
  // NUM_PAGE is 2, one past PAGE_ROOM, so this means the last page. pageChanged() takes any index
  // but 0 for the room.
  container_->scrollToPageIndex(NUM_PAGE, container_->verticalPageIndex(), TIME_SCROLL);
}

void HomeScroller::scrollToPageIndex(int32_t pageIndex, double time, Later<void()> callback) {
  // The lock is released in scrollCompleted(), under the same key. A callback still waiting from
  // an earlier scroll is replaced, and any negative time stands for TIME_SCROLL, while 0 is passed
  // on.
  Engine::lockTouchInput(classKey<HomeScroller>());
  arrived_ = std::move(callback);
  container_->scrollToPageIndex(pageIndex, container_->verticalPageIndex(),
                                time < 0 ? TIME_SCROLL : time);
}

// The arrow that points to the new page leaves, and the opposite one follows after ARROW_DELAY.
void HomeScroller::pageChanged(int32_t pageIndex) {
  pageIndex_ = pageIndex;
  const bool kitchen = pageIndex == PAGE_KITCHEN;
  const auto leaving = kitchen ? left_ : right_;
  TweenAnimator::startItself(leaving, "hide", false,
                             guard(this, [arrow = leaving.get()] { arrow->setVisible(false); }));
  scene_.getSceneJuggler().delayCall(guard(this,
                                           [this, pageIndex, kitchen] {
                                             // The view may have turned round during the delay. If
                                             // the room is reported at 0 s and the kitchen at 0.3
                                             // s, the first call, at 0.7 s, finds another page and
                                             // does nothing; the second, at 1.0 s, shows the right
                                             // arrow.
                                             if (pageIndex_ == pageIndex)
                                               showArrow(kitchen ? right_ : left_);
                                           }),
                                     ARROW_DELAY);
  if (!isFriend_) {
    player().setHomeScrollPosition(kitchen ? UserDataWrapper::HOME_LEFT
                                           : UserDataWrapper::HOME_RIGHT);
  }
  if (throwToPage_) throwToPage_(pageIndex);
}

// Scrolls by finger end here too, with no callback waiting, so an empty one must be callable. The
// member is emptied before the call, which lets the callback start another scroll with a callback
// of its own.
void HomeScroller::scrollCompleted() {
  Engine::unlockTouchInput(classKey<HomeScroller>());
  std::exchange(arrived_, {})();
}

double HomeScroller::scrollRatio() const {
  const double minimum = container_->minHorizontalScrollPosition();
  const double range = container_->maxHorizontalScrollPosition() - minimum;
  // A container that can't scroll has no range and counts as the kitchen wall, which also avoids
  // dividing by zero. From 0 to 640, position 160 gives 0.25.
  return range > 0 ? (container_->horizontalScrollPosition() - minimum) / range : 0;
}

// Zoom

void HomeScroller::zoom(double scale, double time, double focusX, double focusY,
                        Later<void()> callback) {
  // The goal puts the focus in the middle of the scene: at width 640, scale 2 and focusX 400, x is
  // 320 - 800 = -480, and the focus lands at 800 - 480 = 320. Edges are not respected yet;
  // advanceTime() sees to that. An unchanged scale gets no time at all, so only the callback
  // follows.
  from_ = std::exchange(to_, {scale, Engine::sceneWidth() / 2.0 - focusX * scale,
                              Engine::sceneHeight() / 2.0 - focusY * scale});
  // Even a zoom without time takes the one step that moves the picture.
  zoomTime_ = from_.scale == scale ? 0 : std::max(time, 0.001);
  zoomElapsed_ = 0;
  zoomed_ = std::move(callback);
}

void HomeScroller::advanceTime(double seconds) {
  // This test comes before the step, so the callback runs one frame after the last movement. It
  // also keeps the division below from a zoomTime_ of 0.
  if (zoomElapsed_ >= zoomTime_) return std::exchange(zoomed_, {})();
  zoomElapsed_ = std::min(zoomElapsed_ + seconds, zoomTime_);
  const double rate = zoomElapsed_ / zoomTime_;
  const double scale = std::lerp(from_.scale, to_.scale, rate);
  // Keeps the picture over the whole scene: its left or top edge may not pass 0, nor its far edge
  // come inside. At size 640 and scale 2 the position stays between -640 and 0, so a wanted -880
  // becomes -640.
  const auto covering = [&](double from, double to, double size) {
    return std::min(std::max(std::lerp(from, to, rate), size * (1 - scale)), 0.0);
  };
  group_->setScaleX(scale);
  group_->setScaleY(scale);
  group_->setX(covering(from_.x, to_.x, Engine::sceneWidth()));
  group_->setY(covering(from_.y, to_.y, Engine::sceneHeight()));
}

}  // namespace yolkmote
