/*
 * Wraps a text field in a control: a new text or a changed format only invalidates, and refresh
 * later sets up the field and takes over its measured size.
 */
#include "platform/tolvane/controls/Label.h"

namespace tolvane {

const runtime::ClassInfo& Label::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Label>("tolvane.controls.Label", Control::classInfo())
          .constructor<std::string>()
          .property("text", &Label::text, &Label::setText);
  return info;
}

Label::Label(const std::string& text)
    : field_(std::make_shared<quorral::TextField>(100, 30, text,
                                                  std::make_shared<quorral::TextFormat>("", 20))) {
  field_->setTouchable(false);
  addChild(field_);
  format()->addEventListener(Event::CHANGE, runtime::guard(this, [this] { invalidate(); }));
}

void Label::setText(const std::string& text) {
  field_->setText(text);
  invalidate();
}

void Label::refresh() {
  // With an own width of 200 the field wraps there and grows downwards only; without one it grows
  // both ways. This comes before measuring, since it decides what the field's width and height
  // are.
  field_->setWordWrap(hasOwnWidth());
  field_->setAutoSize(hasOwnWidth() ? "vertical" : "bothDirections");
  if (hasOwnWidth()) field_->setWidth(size().width);
  resize({field_->width(), field_->height()});
}

}  // namespace tolvane
