/*
 * Builds a message box from a title, a message and a group of buttons, and puts it up as a pop-up.
 * A tap travels from the button group as TRIGGERED, is turned into CLOSE on the alert, and then
 * disposes it.
 */
#include "platform/tolvane/controls/Alert.h"

#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/ButtonGroup.h"
#include "platform/tolvane/controls/Label.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "platform/tolvane/layout/VerticalLayout.h"

namespace tolvane {

const runtime::ClassInfo& Alert::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Alert>("tolvane.controls.Alert", LayoutGroup::classInfo());
  return info;
}

Ptr<Alert> Alert::show(const std::string& message, const std::string& title, Value::List buttons) {
  constexpr double WIDTH = 400, GAP = 20;
  const auto alert = std::make_shared<Alert>();
  const auto column = std::make_shared<VerticalLayout>();
  column->setGap(GAP);
  column->setPadding(GAP);
  column->setHorizontalAlign("center");
  alert->setLayout(column);
  alert->setBackgroundSkin(std::make_shared<quorral::Quad>(10, 10, 0xFFFFFF));
  alert->setWidth(WIDTH);
  alert->addChild(std::make_shared<Label>(title));
  alert->addChild(std::make_shared<Label>(message))->setWidth(WIDTH - 2 * GAP);
  const auto choice = alert->addChild(std::make_shared<ButtonGroup>());
  choice->setDataProvider(std::make_shared<ListCollection>(std::move(buttons)));
  // The alert is captured as a plain pointer, since a Ptr held by its own child's listener would
  // keep it alive. The tap is stopped here so that it doesn't bubble on past the alert.
  choice->addEventListener(Event::TRIGGERED, [on = alert.get()](Event& event) {
    event.stopPropagation();
    // Listeners hear of the choice before the alert is disposed.
    on->dispatchEventWith(Event::CLOSE, false, event.data);
    on->dispose();
  });
  alert->validate();
  PopUpManager::addPopUp(alert);
  return alert;
}

}  // namespace tolvane
