#pragma once

#include "platform/tolvane/controls/TrackControl.h"

namespace tolvane {

/// Shows which part of a scroller's content is in sight, and moves it. Its maximum is the furthest
/// scroll position; the thumb is as long as its share of the content.
class ScrollBar : public TrackControl {
 public:
  using PartFactory = std::function<Ptr<Button>()>;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  double page() const { return page_; }  ///< how much is in sight
  void setPage(double page) { change(page_, page); }
  /// Takes the thumb or the track from now on from elsewhere.
  void setThumbFactory(const PartFactory& factory);
  void setMinimumTrackFactory(const PartFactory& factory);
  /// Between the ends of the bar and the thumb.
  void setPaddingTop(double padding) { change(paddingTop_, padding); }
  void setPaddingBottom(double padding) { change(paddingBottom_, padding); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &ScrollBar::classInfo(); }
  void initialize() override;
  std::pair<double, double> trackEnds() const override;
  double thumbLength() const override;

 private:
  void replace(Ptr<Button>& part, const PartFactory& factory);

  double page_ = 0, paddingTop_ = 0, paddingBottom_ = 0;
};

}  // namespace tolvane
