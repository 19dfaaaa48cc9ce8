#pragma once

#include "platform/tolvane/controls/TextEditor.h"

namespace vorel {

/// An editor whose place follows the scale of the whole stage, also where the editor itself is
/// scaled.
class CustomTextEditor : public tolvane::TextEditor {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  quorral::Rectangle entryArea() const override;
};

}  // namespace vorel
