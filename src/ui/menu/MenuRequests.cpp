// What the permanent menu says to the game server: the next screen, missions that may be cleared.

#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/UserDataWrapper.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/mission/MissionRewardDialog.h"
#include "scene/ranking/AcquiredRankingTotalPointRewardDialog.h"
#include "ui/kit/Screen.h"
#include "ui/menu/ExtraResponses.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

void ResidentMenuUI_Yolkmote::sendChangeState(int32_t state, Later<void()> callback,
                                              bool loadingMode, bool beforeExtraResponse) {
  static constexpr const char* LOCK = "sendChangeState";
  Engine::showLoading(LOCK, loadingMode);
  const auto answered = always([state, callback](const Value&) {
    Engine::hideLoading(LOCK);
    if (getInstance()) getInstance()->currentState_ = state;
    callback();
  });
  HttpConnector::main().sendRequest(PacketUtil::create(state), answered,
                                    {.extrasFirst = beforeExtraResponse});
}

void ResidentMenuUI_Yolkmote::checkClearedMission(Later<void()> callback) {
  const auto answered = always([callback](const Value& answer) {
    if (answer.size() == 0) return callback();
    MissionRewardDialog::show(toRecords<MissionData>(answer), callback);
    player().addNumUnreadInfoAndPresents(answer.size());
    Screen::updateScenes();
  });
  sendUnderOverlay(PacketUtil::create(TuvServletConstants::GENERAL_CHECK_CLEARED_MISSION),
                   answered);
}

void ResidentMenuUI_Yolkmote::setupExtraResponse() {
  HttpConnector::main().setExtraResponseCallback(handleExtraResponse);
}

void ResidentMenuUI_Yolkmote::showRankingGlobalPointRewards(Later<void()> callback) {
  AcquiredRankingTotalPointRewardDialog::show(std::move(callback));
}

}  // namespace yolkmote
