#pragma once

#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/data/ListCollection.h"

namespace tolvane {

/// A button for each record of a collection. Sends Event::TRIGGERED with the record of the button
/// that was tapped.
class ButtonGroup : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ButtonGroup();

  const Ptr<ListCollection>& dataProvider() const { return dataProvider_; }
  void setDataProvider(Ptr<ListCollection> collection);

 protected:
  void refresh() override;
  virtual Ptr<Button> makeButton();

 private:
  void rebuild();

  Ptr<ListCollection> dataProvider_;
  quorral::Listener listener_;
  bool isStale_ = false;
};

}  // namespace tolvane
