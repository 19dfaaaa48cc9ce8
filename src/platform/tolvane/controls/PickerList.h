#pragma once

#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/data/ListCollection.h"

namespace tolvane {

/// A button with the chosen record of a collection; a tap opens all of them. Sends Event::CHANGE.
class PickerList : public Button {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  PickerList();

  const Ptr<ListCollection>& dataProvider() const { return dataProvider_; }
  void setDataProvider(Ptr<ListCollection> collection);
  int32_t selectedIndex() const { return selectedIndex_; }
  void setSelectedIndex(int32_t index);
  Value selectedItem() const;

 protected:
  void trigger() override;

 private:
  Ptr<ListCollection> dataProvider_;
  int32_t selectedIndex_ = -1;
};

}  // namespace tolvane
