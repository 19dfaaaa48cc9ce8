#pragma once

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/Touch.h"
#include "platform/tolvane/controls/LayoutGroup.h"
#include "platform/tolvane/controls/ScrollAxis.h"
#include "platform/tolvane/controls/ScrollBar.h"

namespace tolvane {

/// Shows a part of its content and moves it under the finger: it runs on when it is thrown, gives
/// way at its edges and springs back, and may settle on pages.
class Scroller : public Control {
 public:
  static constexpr const char* SCROLL_START = "scrollStart";
  static constexpr const char* SCROLL = Event::SCROLL;  ///< at every change of a position
  /// At rest after a movement or a request; a request for the present place completes too, but
  /// never inside the call that made it.
  static constexpr const char* SCROLL_COMPLETE = "scrollComplete";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Scroller() : Scroller(std::make_shared<LayoutGroup>()) {}
  bool scrolls() const override { return true; }

  /// The moving content. A width or height that is set here counts as the content's.
  const Ptr<LayoutGroup>& viewPort() const { return viewPort_; }

  /// "on", "off", or "auto": when there is more content than can be seen. Switching it off ends a
  /// drag.
  const std::string& horizontalScrollPolicy() const { return horizontal_.policy; }
  void setHorizontalScrollPolicy(const std::string& policy) { setPolicy(horizontal_, policy); }
  const std::string& verticalScrollPolicy() const { return vertical_.policy; }
  void setVerticalScrollPolicy(const std::string& policy) { setPolicy(vertical_, policy); }
  /// "touch", "touchAndScrollBars", or "mouse": by the wheel and the bars only.
  const std::string& interactionMode() const { return interactionMode_; }
  void setInteractionMode(const std::string& mode) { change(interactionMode_, mode); }
  bool hasElasticEdges() const { return hasElasticEdges_; }
  void setHasElasticEdges(bool elastic) { hasElasticEdges_ = elastic; }
  bool clipContent() const { return clipContent_; }
  void setClipContent(bool clip) { change(clipContent_, clip); }
  /// How far a finger moves before it scrolls, in inches of the screen.
  double minimumDragDistance() const { return minimumDragDistance_; }
  void setMinimumDragDistance(double inches) { minimumDragDistance_ = inches; }
  /// Whether a touch on the moving content only stops it.
  void setAvailableTouchBlocker(bool available) { touchBlocker_ = available; }
  bool availableTouchBlocker() const { return touchBlocker_; }

  using BarFactory = std::function<Ptr<ScrollBar>()>;
  /// Without a factory there is no bar.
  void setVerticalScrollBarFactory(BarFactory factory) { setFactory(bars_[1], factory); }
  /// "fixed" takes room beside the content; "float" lies over it while it moves, "fixedFloat"
  /// always; "none".
  const std::string& scrollBarDisplayMode() const { return scrollBarDisplayMode_; }
  void setScrollBarDisplayMode(const std::string& mode) { change(scrollBarDisplayMode_, mode); }

  double paddingTop() const { return paddingTop_; }
  void setPaddingTop(double padding) { change(paddingTop_, padding); }
  double paddingRight() const { return paddingRight_; }
  void setPaddingRight(double padding) { change(paddingRight_, padding); }
  double paddingBottom() const { return paddingBottom_; }
  void setPaddingBottom(double padding) { change(paddingBottom_, padding); }
  double paddingLeft() const { return paddingLeft_; }
  void setPaddingLeft(double padding) { change(paddingLeft_, padding); }

  double horizontalScrollPosition() const { return horizontal_.position; }
  void setHorizontalScrollPosition(double position) { scrollToPosition(position, {}); }
  double minHorizontalScrollPosition() const { return horizontal_.minimum; }
  double maxHorizontalScrollPosition() const { return horizontal_.maximum; }
  double verticalScrollPosition() const { return vertical_.position; }
  void setVerticalScrollPosition(double position) { scrollToPosition({}, position); }
  double maxVerticalScrollPosition() const { return vertical_.maximum; }

  /// A missing coordinate keeps its place. Places beyond the content lead to its end.
  void scrollToPosition(std::optional<double> horizontal, std::optional<double> vertical,
                        double seconds = 0);
  /// Leaves the content where it is, also under a finger.
  void stopScrolling();
  virtual bool isScrolling() const;

  bool snapToPages() const { return snapToPages_; }
  void setSnapToPages(bool snap) { snapToPages_ = snap; }
  /// 0 takes what can be seen at once.
  double pageWidth() const { return horizontal_.page(); }
  void setPageWidth(double width) { change(horizontal_.pageSize, width); }
  double pageHeight() const { return vertical_.page(); }
  void setPageHeight(double height) { change(vertical_.pageSize, height); }
  double pageThrowDuration() const { return pageThrowDuration_; }
  void setPageThrowDuration(double seconds) { pageThrowDuration_ = seconds; }
  int32_t horizontalPageIndex() const { return horizontal_.pageIndex; }
  int32_t verticalPageIndex() const { return vertical_.pageIndex; }
  int32_t horizontalPageCount() { return pageCount(horizontal_); }
  /// An index past the last page means the last one.
  void scrollToPageIndex(int32_t horizontal, int32_t vertical, double seconds);

  /// A horizontal drag that is longer leads to the next page in its direction; 0 leaves that to the
  /// speed.
  double pageMoveHorizonValue() const { return pageMoveHorizonValue_; }
  void setPageMoveHorizonValue(double distance) { pageMoveHorizonValue_ = distance; }
  /// While the finger drags towards such a page, the page index stays.
  bool isPageMoveByDragDir() const { return pageMoveHorizonValue_ > 0 && horizontal_.isHeld(); }

  Ptr<DisplayObject> hitTest(const Point& local) override;

 protected:
  explicit Scroller(Ptr<LayoutGroup> viewPort);

  void refresh() override;
  void childResized() override { invalidate(); }
  /// Arranges the content for a window of that size and answers how far it reaches.
  virtual Rectangle arrangeContent(const Layout::Box& room);
  /// The window shows this part now. True when the content has to be arranged anew.
  virtual bool showPart(const Rectangle&) { return false; }

  /// The one road to a page, after a drag as well as on request.
  virtual void throwToPage(int32_t horizontal, int32_t vertical, double seconds);
  /// The page that the present position belongs to.
  virtual int32_t pageAt(const ScrollAxis& axis) const { return axis.nearestPage(); }
  /// Lets go of the content at a speed: it runs on, or settles on a page.
  void throwHorizontally(double pointsPerSecond);
  /// Whether the finger that scrolls lies on the object.
  bool isHeld(const DisplayObject& object) const;

  ScrollAxis horizontal_, vertical_;

 private:
  void refreshPageIndices();
  void setPolicy(ScrollAxis& axis, const std::string& policy);
  int32_t pageCount(ScrollAxis& axis);

  void onTouch(quorral::TouchEvent& event);
  void beginTouch(const quorral::Touch& touch);
  void followTouch(const quorral::Touch& touch);
  void forgetTouch();
  void endTouch();
  void settle();
  void onWheel(const Event& event);
  void advance(double seconds);
  void place();
  struct Bar {
    BarFactory factory;
    Ptr<ScrollBar> bar;
  };
  void setFactory(Bar& bar, BarFactory factory);
  void refreshBar(Bar& bar, const ScrollAxis& axis);
  double barRoom(const Bar& bar) const;
  void fadeBars(double seconds);
  void setReach(ScrollAxis& axis, double from, double size, double room);
  void reportMove();

  Ptr<quorral::Sprite> window_;
  Ptr<LayoutGroup> viewPort_;
  std::string interactionMode_ = "touch", scrollBarDisplayMode_ = "float";
  Bar bars_[2];  ///< horizontal, vertical
  double barAlpha_ = 0;
  bool hasElasticEdges_ = true, clipContent_ = true, touchBlocker_ = true, snapToPages_ = false;
  double minimumDragDistance_ = 0.04, pageThrowDuration_ = 0.5, pageMoveHorizonValue_ = 0;
  double paddingTop_ = 0, paddingRight_ = 0, paddingBottom_ = 0, paddingLeft_ = 0;

  int32_t touchId_ = -1;
  Point touchStart_;
  runtime::Weak<DisplayObject> touched_;
  Point shown_;  ///< the positions that were last reported
  bool completes_ = false;
};

}  // namespace tolvane
