#pragma once

#include "platform/tolvane/controls/TextInput.h"

namespace tolvane {

/// A field for several lines.
class TextArea : public TextInput {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  TextArea();

 protected:
  const runtime::ClassInfo* styleKind() const override { return &TextArea::classInfo(); }
};

}  // namespace tolvane
