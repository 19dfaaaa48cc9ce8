/*
 * Describes the paddings and alignments to the runtime and holds what the layouts share: setting
 * all paddings at once and turning an alignment into a fraction.
 */
#include "platform/tolvane/layout/Layout.h"

namespace tolvane {

const runtime::ClassInfo& Layout::classInfo() {
  using L = Layout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.Layout", runtime::Object().classOf())
          .property("padding", &L::padding, &L::setPadding)
          .property("paddingTop", &L::paddingTop, &L::setPaddingTop)
          .property("paddingRight", &L::paddingRight, &L::setPaddingRight)
          .property("paddingBottom", &L::paddingBottom, &L::setPaddingBottom)
          .property("paddingLeft", &L::paddingLeft, &L::setPaddingLeft)
          .property("horizontalAlign", &L::horizontalAlign, &L::setHorizontalAlign)
          .property("verticalAlign", &L::verticalAlign, &L::setVerticalAlign);
  return info;
}

// Sends one CHANGE for all four sides, even if none differs.
void Layout::setPadding(double padding) {
  paddingTop_ = paddingRight_ = paddingBottom_ = paddingLeft_ = padding;
  dispatchEventWith(Event::CHANGE);
}

// With 30 to spare, "middle" puts 15 before the item and "bottom" 30. Other words, "justify" among
// them, give 0, so such items start at the near edge.
double Layout::share(const std::string& align) {
  if (align == "center" || align == "middle") return 0.5;
  return align == "right" || align == "bottom" ? 1 : 0;
}

}  // namespace tolvane
