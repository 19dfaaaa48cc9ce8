/*
 * Lets one row show many records in turn. show stores a record and marks the row; the next refresh
 * commits it once and then lays out the children as a group does.
 */
#include "platform/tolvane/controls/ListItemRenderer.h"

#include "platform/quorral/core/Display.h"

namespace tolvane {

const runtime::ClassInfo& ListItemRenderer::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<ListItemRenderer>(
      "tolvane.controls.ListItemRenderer", LayoutGroup::classInfo());
  return info;
}

void ListItemRenderer::refresh() {
  try {
    // The mark is cleared first, so a record that throws is not tried again at the next refresh,
    // and a mark set within commitData is kept.
    if (std::exchange(changed_, false)) commitData();
  } catch (const std::exception& error) {
    const auto* display = quorral::Display::ifCurrent();
    if (!display || !display->onError) throw;
    display->onError(error);
  }
  LayoutGroup::refresh();
}

void ListItemRenderer::markChanged() {
  changed_ = true;
  invalidate();
}

void ListItemRenderer::stretch(std::optional<double> width, std::optional<double> height) {
  // Own width 80, scale 0.5, imposed 300 and then 200: 80 is remembered once, the own width
  // becomes 600, then 400, and lifting it brings back 80.
  const auto side = [](std::optional<Stretched>& stretched, std::optional<double> own,
                       std::optional<double> imposed, double scale) {
    if (!imposed) return stretched ? std::exchange(stretched, std::nullopt)->ownBefore : own;
    if (!stretched) stretched = Stretched{own};
    return std::optional(scale == 0 ? *imposed : *imposed / std::abs(scale));
  };
  setOwnSize(side(stretched_[0], ownWidth(), width, scaleX()),
             side(stretched_[1], ownHeight(), height, scaleY()));
}

void ListItemRenderer::show(const Value& data, int32_t index) {
  if (index_ == index && data_ == data) return;
  data_ = data;
  index_ = index;
  markChanged();
}

}  // namespace tolvane
