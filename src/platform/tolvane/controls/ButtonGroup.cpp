/*
 * Keeps a column of buttons in step with a collection. A new collection or a CHANGE from it only
 * marks the group as stale; the next refresh() throws all buttons away and makes new ones before
 * the layout runs.
 */
#include "platform/tolvane/controls/ButtonGroup.h"

#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/TextItemRenderer.h"
#include "platform/tolvane/layout/VerticalLayout.h"

namespace tolvane {

const runtime::ClassInfo& ButtonGroup::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ButtonGroup>("tolvane.controls.ButtonGroup", LayoutGroup::classInfo())
          .property("dataProvider", &ButtonGroup::dataProvider, &ButtonGroup::setDataProvider);
  return info;
}

ButtonGroup::ButtonGroup() {
  const auto column = std::make_shared<VerticalLayout>();
  column->setHorizontalAlign("justify");
  column->setGap(10);
  setLayout(column);
}

void ButtonGroup::setDataProvider(Ptr<ListCollection> collection) {
  // The old collection may live on, and must not go on marking this group as stale.
  if (dataProvider_) dataProvider_->removeEventListener(Event::CHANGE, listener_);
  dataProvider_ = std::move(collection);
  const auto onChange = [this] {
    isStale_ = true;
    invalidate();
  };
  onChange();
  if (!dataProvider_) return;
  listener_ = dataProvider_->addEventListener(Event::CHANGE, runtime::guard(this, onChange));
}

Ptr<Button> ButtonGroup::makeButton() {
  auto button = std::make_shared<Button>();
  button->setDefaultSkin(std::make_shared<quorral::Quad>(120, 40, 0xDDDDDD));
  return button;
}

void ButtonGroup::rebuild() {
  removeChildren(0, -1, true);
  if (!dataProvider_) return;
  for (const Value& record : dataProvider_->data()) {
    const auto button = makeButton();
    button->setLabel(labelOf(record));
    button->addEventListener(Event::TRIGGERED, [this, record](Event& event) {
      // The button's own event carries no record, so it ends here and the group sends one that
      // does.
      event.stopPropagation();
      dispatchEventWith(Event::TRIGGERED, true, record);
    });
    addChild(button);
  }
}

void ButtonGroup::refresh() {
  // The flag is cleared first, so a change that arrives during the rebuild marks the group again.
  if (std::exchange(isStale_, false)) rebuild();
  LayoutGroup::refresh();
}

}  // namespace tolvane
