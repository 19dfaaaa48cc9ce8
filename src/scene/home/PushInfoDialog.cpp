/*
 * Asks for the push permission and turns each way out of the dialog into a set of flags for
 * answer(), which contacts the server only if they differ from the stored ones.
 */
#include "scene/home/PushInfoDialog.h"

#include "data/compati/Constants.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"

namespace yolkmote {

void PushInfoDialog::show(const Later<void()>& callback) {
  Engine::pushScene(std::make_shared<PushInfoDialog>(callback), TransitionEffect::TYPE_FADE);
}

void PushInfoDialog::layoutBuilt(const BuildResult&) {
  pose("", "ios");
  onTap("btn_yes", [this] { answer(YolkmoteConstants::PUSH_PERMIT_ALL); });
  backOnTap("btn_no");
}

void PushInfoDialog::answer(int32_t pushFlags) {
  if (isBusy() || isClosing()) return;
  // Refusing when the stored flags are already 0 closes at once, without a request.
  if (pushFlags == UserDataWrapper::data()->pushFlags) return close();
  // What the server returns is stored, not what was sent, and the dialog closes only after the
  // answer.
  request(PacketUtil::createWithInt(TuvServletConstants::GENERAL_PUSH_PERMIT, pushFlags),
          always([](const Value& stored) { UserDataWrapper::data()->pushFlags = stored.asInt(); }),
          guard(this, [this] { close(); }));
}

}  // namespace yolkmote
