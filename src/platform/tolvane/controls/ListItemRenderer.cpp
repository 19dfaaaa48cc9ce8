#include "platform/tolvane/controls/ListItemRenderer.h"

namespace tolvane {

const runtime::ClassInfo& ListItemRenderer::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<ListItemRenderer>(
      "tolvane.controls.ListItemRenderer", LayoutGroup::classInfo());
  return info;
}

void ListItemRenderer::refresh() {
  if (std::exchange(changed_, false)) commitData();
  LayoutGroup::refresh();
}

void ListItemRenderer::markChanged() {
  changed_ = true;
  invalidate();
}

void ListItemRenderer::show(const Value& data, int32_t index, bool isSelected) {
  if (index_ == index && isSelected_ == isSelected && data_ == data) return;
  data_ = data;
  index_ = index;
  isSelected_ = isSelected;
  markChanged();
}

}  // namespace tolvane
