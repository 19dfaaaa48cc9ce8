#pragma once

#include "platform/quorral/text/TextField.h"
#include "platform/tolvane/controls/ListItemRenderer.h"

namespace tolvane {

/// The plainest row: the record as a text, or what it has under "label".
class TextItemRenderer : public ListItemRenderer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  void initialize() override;
  void commitData() override;

 private:
  Ptr<quorral::TextField> text_;
};

/// How lists and the like show a record in words.
std::string labelOf(const Value& record);

}  // namespace tolvane
