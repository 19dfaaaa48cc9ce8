#pragma once

#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

/// A message above everything else, with buttons. The one that is tapped closes it: Event::CLOSE
/// carries its record.
class Alert : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// `buttons` are texts or records with a "label".
  static Ptr<Alert> show(const std::string& message, const std::string& title, Value::List buttons);
};

}  // namespace tolvane
