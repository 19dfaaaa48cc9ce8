#include "platform/tolvane/controls/ScrollBar.h"

#include "platform/quorral/display/Quad.h"

namespace tolvane {

namespace {
constexpr double BREADTH = 6, SHORTEST_THUMB = 24;
}

const runtime::ClassInfo& ScrollBar::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ScrollBar>("tolvane.controls.ScrollBar", TrackControl::classInfo())
          .property("page", &ScrollBar::page, &ScrollBar::setPage);
  return info;
}

void ScrollBar::replace(Ptr<Button>& part, const PartFactory& factory) {
  const int32_t index = getChildIndex(part.get());
  part->removeFromParent(true);
  part = factory();
  addChildAt(part, index);
  invalidate();
}

void ScrollBar::setThumbFactory(const PartFactory& factory) {
  replace(thumb_, factory);
}

void ScrollBar::setMinimumTrackFactory(const PartFactory& factory) {
  replace(minimumTrack_, factory);
}

void ScrollBar::initialize() {
  TrackControl::initialize();
  thumb_->setDefaultSkin(std::make_shared<quorral::Quad>(BREADTH, BREADTH, 0x666666));
  minimumTrack_->setDefaultSkin(std::make_shared<quorral::Quad>(BREADTH, BREADTH, 0xDDDDDD));
}

std::pair<double, double> ScrollBar::trackEnds() const {
  return {paddingTop_, length() - paddingBottom_};
}

double ScrollBar::thumbLength() const {
  const auto [from, to] = trackEnds();
  const double room = std::max(to - from, 0.0), content = maximum() - minimum() + page_;
  const double share = content > 0 ? page_ / content : 1;
  return std::min(std::max(room * share, SHORTEST_THUMB), room);
}

}  // namespace tolvane
