// The first play. The server alone moves the step on; the talk of each step says what home does.
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeWidgets.h"
#include "scene/home/PushInfoDialog.h"
#include "ui/guide/GuideTalkPanel.h"
#include "util/Logger.h"

namespace yolkmote {

using Words = TuvServletConstants;

namespace {

enum TutorialAction {
  SHOW_FIRST_CREATURE,
  SHOW_SECOND_CREATURE,
  SHOW_PLACED_CREATURE,
  NEXT_STEP_SOON,
  TURN_TO_KITCHEN,
  STOP_PAGING,
  STOP_PAGING_AGAIN,
  ARM_VOICE,
  ARM_SHOWER,
  NEXT_STEP,
  ASK_FOR_PUSH,
  TAP_CAMERA
};

constexpr double STEP_PAUSE = 0.3;
/// The talk of the introduction begins in its middle.
constexpr int32_t FIRST_SENTENCE_OF_INTRODUCTION = 9;

}  // namespace

void HomeScene::preloadTutorialCreatures() {
  for (const int32_t id :
       {TUTORIAL_YOLKMOTE_LIST[0], TUTORIAL_YOLKMOTE_LIST[1], player().getPlacedYolkmoteId()}) {
    const auto creature = GameSetting::getYolkmote(id);
    if (!creature) continue;
    if (creature->disabledSpine) {
      tutorialCreatures_[id] = [this, id] { ui_->creature->change(id, {}); };
      TextureCollector::loadTextureForTask(
          queue, StringUtil::format("yolkmote-%1-image", creature->rsrc), {});
      continue;
    }
    const auto loaded =
        guard(this, [this, id, task = queue](const vorel::LoadedSkeleton& skeleton) {
          tutorialCreatures_[id] = [this, id, skeleton] { ui_->creature->change(id, skeleton); };
          task->taskDone();
        });
    queue->addTask(guard(this, [id, loaded] {
      vorel::SpineModel::preload(YolkmoteUtil::getSpineName(id), loaded);
    }));
  }
}

void HomeScene::hideButton4Tutorial() {
  if (player().isFirstYolkmoteTouch()) {
    ui_->zadevov.setVisible(false);
  } else {
    setTouchable(false);
  }
  for (const char* name : {"menuButton", "shopButton", "infoButton", "movieButton"})
    setShown(name, false);
  ui_->infoIcon.hideForGood();
  part("eventButton")->setTouchable(false);
  ui_->scroller.setTutorialFlag(true);
  ui_->scroller.setupLeftAndRightButton();
  setHorizontalScrollPolicy("off");
  for (size_t type = KitchenwareDef::TYPE_PAN; type < ui_->kitchenwares.size(); ++type)
    ui_->kitchenwares[type].setVisible(false);
}

void HomeScene::processTutorial() {
  checkTutorialGuideTalk(player().getTutorialProgress(), Words::PACKET_START_TUTORIAL_GUIDE);
}

void HomeScene::nextTutorial() {
  checkTutorialGuideTalk(player().getTutorialProgress() + 1,
                         Words::PACKET_CHECK_AND_START_TUTORIAL_GUIDE);
}

void HomeScene::checkTutorialGuideTalk(int32_t progress, int32_t packetId) {
  setTouchable(false);
  request(PacketUtil::createWithInt(packetId, progress), nullptr, guard(this, [this, progress] {
            GuideTalkPanel::showTutorial(
                GuideTalkPanel::talkOfStep(progress),
                guard(this, [this](int32_t index) { tutorialAction(index); }),
                guard(this, [this](int32_t index) { return getGuideArrowPos(index); }),
                guard(this, [this] { setTouchable(true); }),
                progress == NoticeFlagData::PROGRESS_YOLKMOTE_INTRODUCTION
                    ? FIRST_SENTENCE_OF_INTRODUCTION
                    : 0);
          }));
}

void HomeScene::tutorialAction(int32_t index) {
  const auto show = [this](int32_t id) {
    if (tutorialCreatures_.contains(id)) tutorialCreatures_[id]();
  };
  switch (index) {
    case SHOW_FIRST_CREATURE:
    case SHOW_SECOND_CREATURE:
      return show(TUTORIAL_YOLKMOTE_LIST[index]);
    case SHOW_PLACED_CREATURE:
      return show(player().getPlacedYolkmoteId());
    case NEXT_STEP_SOON:
      setTouchable(false);
      return after(STEP_PAUSE, [this] { nextTutorial(); });
    case TURN_TO_KITCHEN:
      return ui_->scroller.scrollLeft();
    case STOP_PAGING:
    case STOP_PAGING_AGAIN:
      return setHorizontalScrollPolicy("off");
    case ARM_VOICE:
      return fetchTutorialEvent(Words::PACKET_GET_YOLKMOTE_VOICE_EVENT_TUTORIAL);
    case ARM_SHOWER:
      return fetchTutorialEvent(Words::PACKET_GET_HEAVEN_EVENT_TUTORIAL);
    case NEXT_STEP:
      return nextTutorial();
    case ASK_FOR_PUSH:
      return PushInfoDialog::show(guard(this, [this] {
        Engine::showLoading();  // the hidden dialog takes all touches
        Engine::checkPushToken(guard(this, [this] {
          Engine::hideLoading();
          completeTutorial();
        }));
      }));
    case TAP_CAMERA:
      return triggeredCameraButton();
  }
}

void HomeScene::fetchTutorialEvent(int32_t packetId) {
  request(PacketUtil::create(packetId), nullptr, guard(this, [this](const Value& answer) {
            const auto schedule = answer.maybe<TouchInfo>();
            if (schedule && !orEmpty(schedule->params).empty())
              return player().updateTouchInfo(schedule);
            // The talk would wait for ever for the event.
            Logger::warn("the tutorial got no touch event");
            if (const auto panel = Engine::getSceneFromStack<GuideTalkPanel>()) panel->finish();
            tutorialAction(NEXT_STEP_SOON);
          }));
}

void HomeScene::resumeTutorial() {
  if (!isTutorial())
    Logger::warn("warn : [tutorial completed] failed resumeGuideTalk() in HomeScene");
  if (!Engine::resumeGuideTalk()) Logger::warn("warn : failed resumeGuideTalk() in HomeScene");
}

void HomeScene::completeTutorial() {
  request(PacketUtil::create(Words::PACKET_FINISHED_TUTORIAL_GUIDE), nullptr,
          guard(this, [] { Engine::switchScene(std::make_shared<HomeScene>()); }));
}

}  // namespace yolkmote
