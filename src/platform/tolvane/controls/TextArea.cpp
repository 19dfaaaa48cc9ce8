#include "platform/tolvane/controls/TextArea.h"

namespace tolvane {

const runtime::ClassInfo& TextArea::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<TextArea>("tolvane.controls.TextArea", TextInput::classInfo());
  return info;
}

TextArea::TextArea() {
  editor()->setIsMultiline(true);
  editor()->format()->setHorizontalAlign("left");
  editor()->format()->setVerticalAlign("top");
}

}  // namespace tolvane
