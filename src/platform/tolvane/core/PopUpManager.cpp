#include "platform/tolvane/core/PopUpManager.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

namespace {

struct PopUp {
  runtime::Weak<DisplayObject> object;
  Ptr<quorral::Quad> blocker;  ///< null when not modal
};

std::vector<PopUp>& all() {
  static std::vector<PopUp> popups;
  // Whatever left the stage by itself takes its blocker along.
  std::erase_if(popups, [](const PopUp& popup) {
    const auto object = popup.object.lock();
    const bool gone = !object || !object->stage();
    if (gone && popup.blocker) popup.blocker->removeFromParent(true);
    return gone;
  });
  return popups;
}

Ptr<quorral::Quad> makeBlocker(const quorral::Stage& stage) {
  const auto blocker = std::make_shared<quorral::Quad>(stage.stageWidth(), stage.stageHeight(), 0);
  blocker->setAlpha(0);
  return blocker;
}

}  // namespace

void PopUpManager::addPopUp(const Ptr<DisplayObject>& popup, bool isModal, bool isCentered) {
  removePopUp(popup);
  auto& stage = quorral::Display::current().stage();
  const auto blocker = isModal ? stage.addChild(makeBlocker(stage)) : nullptr;
  stage.addChild(popup);
  if (auto* control = dynamic_cast<Control*>(popup.get())) control->validate();
  if (isCentered) centerPopUp(*popup);
  all().push_back({popup, blocker});
}

void PopUpManager::removePopUp(const Ptr<DisplayObject>& popup, bool dispose) {
  if (!isPopUp(popup.get())) return;
  popup->removeFromParent(dispose);
  all();
}

bool PopUpManager::isPopUp(const DisplayObject* object) {
  const auto popups = popUps();
  return std::any_of(popups.begin(), popups.end(),
                     [&](const auto& popup) { return popup.get() == object; });
}

bool PopUpManager::isTopLevelPopUp(const DisplayObject* object) {
  const auto& popups = all();
  for (auto popup = popups.rbegin(); popup != popups.rend(); ++popup) {
    if (popup->object.lock().get() == object) return true;
    if (popup->blocker) return false;
  }
  return false;
}

void PopUpManager::centerPopUp(DisplayObject& popup) {
  const auto& stage = quorral::Display::current().stage();
  const quorral::Rectangle bounds = popup.getBounds(popup.parent());
  popup.setX(popup.x() + std::round((stage.stageWidth() - bounds.width) / 2 - bounds.x));
  popup.setY(popup.y() + std::round((stage.stageHeight() - bounds.height) / 2 - bounds.y));
}

std::vector<Ptr<DisplayObject>> PopUpManager::popUps() {
  std::vector<Ptr<DisplayObject>> objects;
  for (const PopUp& popup : all()) objects.push_back(popup.object.lock());
  return objects;
}

}  // namespace tolvane
