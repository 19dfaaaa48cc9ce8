#include "ui/menu/LowerPart.h"

#include "engine/Engine.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

LowerPart::LowerPart(Ptr<quorral::Sprite> display)
    : UIBase(display), ability(display->child<quorral::Sprite>("ability")) {
  // Above it, dialogs have their buttons.
  ability.pose("value", "beside");
  onTap("backButton", [this] { Engine::backActionOver(backButtonCallback)(); });
  onTap("roomButton", [this] {
    if (const auto front = Engine::frontScene(); front && front->isBusy()) return;
    if (GuideTalkPanel::isTalking()) return;
    if (const auto callback = roomButtonCallback) return callback();
    goHome();
  });
}

void LowerPart::showButtons(bool back, bool room) {
  for (const auto& [button, shown] : {std::pair{"backButton", back}, {"roomButton", room}}) {
    const bool appears = shown && !part(button)->visible();
    setShown(button, shown);
    if (appears) play(button, "show");
  }
}

}  // namespace yolkmote
