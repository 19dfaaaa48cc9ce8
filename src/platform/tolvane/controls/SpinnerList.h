#pragma once

#include "platform/tolvane/controls/List.h"

namespace tolvane {

/// A wheel of records: the one that comes to rest in the middle is selected.
class SpinnerList : public List {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  SpinnerList();

 protected:
  void refresh() override;
};

}  // namespace tolvane
