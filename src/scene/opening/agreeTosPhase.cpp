/*
 * Asks the player to accept the terms and turns his answer into the next step. YES sends a packet
 * to the server, and the caller's callback waits for its answer. Any other answer replaces the
 * scene with a new title screen, and the callback does not run.
 */
#include "scene/opening/agreeTosPhase.h"

#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "scene/title/TitleScene.h"
#include "ui/dialogs/WebViewDialog.h"

namespace yolkmote {

void agreeTosPhase::show(Later<void()> callback) {
  const Later<void(int32_t)> answered = always([callback](int32_t answer) {
    if (answer != YES) return Engine::switchScene(std::make_shared<TitleScene>());
    sendUnderOverlay(PacketUtil::create(TuvServletConstants::PACKET_CHECKED_TERMS_OF_SERVICE),
                     always([callback] { callback(); }));
  });
  // Pushed directly with its own transition, as show has to wrap the answer first.
  Engine::pushScene(std::make_shared<agreeTosPhase>(answered), TransitionEffect::TYPE_FADE);
}

agreeTosPhase::agreeTosPhase(Later<void(int32_t)> answer)
    : ModalScene({.layout = "TosDialog", .menu = std::nullopt, .answering = NEVER_POPS},
                 std::move(answer)) {}

void agreeTosPhase::layoutBuilt(const BuildResult&) {
  pose("", "ios");
  closeOnTap("btn_yes", YES);
  closeOnTap("btn_no", NO);
  onTap("btnTOS", [] { WebViewDialog::show(GameSetting::getOtherText("url.tos")); });
  onTap("btnPP", [] { WebViewDialog::show(GameSetting::getOtherText("url.pp")); });
}

}  // namespace yolkmote
