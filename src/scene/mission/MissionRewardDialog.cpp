#include "scene/mission/MissionRewardDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/UserData.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

constexpr int32_t ACTION_GO_HOME = 0;

std::string headingKey(const MissionData& mission) {
  const std::string key = "common.mission.title";
  if (UserDataWrapper::missionPart().isDailyMission(mission.key)) return key + ".daily";
  const auto def = GameSetting::getMission(mission.id);
  return def && def->eventId > 0 ? key + ".event" : key;
}

}  // namespace

MissionRewardDialog::MissionRewardDialog(std::vector<Ptr<MissionData>> missions,
                                         const Later<void()>& callback)
    : ModalScene({.layout = "MissionRewardDialog",
                  .menu = VISIBLE_ON_WITHOUT_ROOM_BUTTON,
                  .sound = SoundEffectConstants::HOME_CHALLENGE_CLEAR},
                 callback),
      missions_(std::move(missions)) {}

void MissionRewardDialog::layoutBuilt(const BuildResult&) {
  backOnTap("closeButton");
  turn("light");
  fillPage();
}

void MissionRewardDialog::fillPage() {
  const MissionData& mission = *missions_.at(currentPage());
  setText("title", uiText(headingKey(mission), mission.number()));
  setText("desc", mission.title());
  const auto& rewards = orEmpty(mission.rewards());
  setShown("rewardGroup", !rewards.empty());
  if (rewards.empty()) return;
  setItem(*rewards.front(), "icon", "name", "");
  setText("num", YolkmoteUtil::getItemParamNum(*rewards.front()));
}

void MissionRewardDialog::shown() {
  if (currentPage() > 0) return;
  processNoticeTutorial(NoticeFlagData::NOTICE_MISSION_ATTENTION,
                        guard(this, [this](int32_t action) {
                          if (action != ACTION_GO_HOME) return;
                          options.answering = NEVER_POPS;  // the switch takes it
                          closeThen(always(goHome));
                        }));
}

void MissionRewardDialog::backButtonCallback() {
  if (Engine::getGuideTalkPanel()) return;
  nextPageOrClose(missions_.size(), [this] { fillPage(); });
}

}  // namespace yolkmote
