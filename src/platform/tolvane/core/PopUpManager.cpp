/*
 * Keeps a list of popups sorted by level and places each on the stage to match, with a blocker
 * directly below it when it is modal. Every access goes through all(), which first drops entries
 * whose object is gone or off the stage, so a popup that was removed elsewhere needs no notice.
 * The questions about the back key and a pending answer are read from the same list.
 */
#include "platform/tolvane/core/PopUpManager.h"

#include <ranges>

#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Quad.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

namespace {

/// Takes the touches meant for what is below, for as long as its popup is there.
class Blocker : public quorral::Quad {
 public:
  explicit Blocker(const Ptr<DisplayObject>& popup) : popup_(popup) {
    setAlpha(0);
    fitStage();
  }
  void fitStage() {
    const auto& stage = quorral::Display::current().stage();
    readjustSize(stage.stageWidth(), stage.stageHeight());
  }
  // Lets touches through as soon as the popup is off the stage, even before all() has removed the
  // blocker.
  Ptr<DisplayObject> hitTest(const quorral::Point& local) override {
    const auto popup = popup_.lock();
    return popup && popup->stage() ? Quad::hitTest(local) : nullptr;
  }

 private:
  const runtime::Weak<DisplayObject> popup_;
};

struct PopUp {
  runtime::Weak<DisplayObject> object;
  Ptr<Blocker> blocker;  ///< null when not modal
  PopUpManner manner;
};

/// From the lowest to the topmost.
std::vector<PopUp>& all() {
  static runtime::Lasting<std::vector<PopUp>> popups;
  // Whatever left the stage by itself takes its blocker along.
  std::erase_if(*popups, [](const PopUp& popup) {
    const auto object = popup.object.lock();
    const bool gone = !object || !object->stage();
    if (gone && popup.blocker) popup.blocker->removeFromParent(true);
    return gone;
  });
  return *popups;
}

quorral::Stage& stage() {
  return quorral::Display::current().stage();
}

/// The lowest popup that lies above all of this level.
auto firstAbove(PopUpManner::Level level) {
  return std::ranges::find_if(all(),
                              [=](const PopUp& other) { return other.manner.level > level; });
}

// A modal popup begins at its blocker, so a lower one must go beneath that and not between the
// two.
int32_t lowestIndexOf(const PopUp& popup) {
  const Ptr<DisplayObject> lowest = popup.blocker ? popup.blocker : popup.object.lock();
  return stage().getChildIndex(lowest.get());
}

// The topmost modal popup alone decides; those without a blocker are passed over, and a cover
// counts as nothing to answer.
const PopUp* awaiting() {
  for (const PopUp& popup : all() | std::views::reverse) {
    if (popup.blocker) return popup.manner.level > PopUpManner::COVER ? &popup : nullptr;
  }
  return nullptr;
}

}  // namespace

void PopUpManager::addPopUp(const Ptr<DisplayObject>& popup, const PopUpManner& manner) {
  // A popup that is already up is taken out first, so adding it again moves it to the top of its
  // level.
  removePopUp(popup);
  const auto above = firstAbove(manner.level);
  // With a message's blocker at index 3 and the message at 4, a usual modal popup gets its blocker
  // at 3 and itself at 4, and the message moves to 5 and 6.
  int32_t place = above == all().end() ? stage().numChildren() : lowestIndexOf(*above);
  const auto blocker = manner.isModal ? std::make_shared<Blocker>(popup) : nullptr;
  if (blocker) stage().addChildAt(blocker, place++);
  stage().addChildAt(popup, place);
  // Centring needs the size that the layout gives.
  if (auto* control = dynamic_cast<Control*>(popup.get())) control->validate();
  if (manner.isCentered) centerPopUp(*popup);
  // Entered only now, since all() drops what isn't on the stage; the place is searched anew
  // because validating may have changed the list.
  all().insert(firstAbove(manner.level), {popup, blocker, manner});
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

void PopUpManager::centerPopUp(DisplayObject& popup) {
  const quorral::Rectangle bounds = popup.getBounds(popup.parent());
  // For a stage 800 wide and bounds of width 200 starting at 30, the shift is 270, which brings
  // the left edge to 300.
  popup.setX(popup.x() + std::round((stage().stageWidth() - bounds.width) / 2 - bounds.x));
  popup.setY(popup.y() + std::round((stage().stageHeight() - bounds.height) / 2 - bounds.y));
}

std::vector<Ptr<DisplayObject>> PopUpManager::popUps() {
  std::vector<Ptr<DisplayObject>> objects;
  for (const PopUp& popup : all()) objects.push_back(popup.object.lock());
  return objects;
}

bool PopUpManager::awaitsAnswer() {
  return awaiting() != nullptr;
}

runtime::Later<void()> PopUpManager::backAction() {
  const PopUp* popup = awaiting();
  return popup ? popup->manner.onBack : runtime::Later<void()>();
}

void PopUpManager::fitStage() {
  // Works on a copy, since listeners may add or remove popups.
  for (const PopUp& popup : std::vector<PopUp>(all())) {
    if (popup.blocker) popup.blocker->fitStage();
    const auto object = popup.object.lock();
    if (!object) continue;
    if (popup.manner.isCentered) centerPopUp(*object);
    if (const auto holder = std::dynamic_pointer_cast<quorral::DisplayObjectContainer>(object)) {
      holder->broadcastEventWith(STAGE_RESIZED);
    }
  }
}

}  // namespace tolvane
