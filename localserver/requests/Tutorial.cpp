// The steps of the tutorial.
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Dishes.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/TouchSchedule.h"

namespace yolkmote::server {

namespace {

using Flags = NoticeFlagData;

constexpr int32_t SHOWER_ITEMS = 20;

Value stay(Call& call) {
  advanceTutorial(call, tutorialStep(call));
  return nullptr;
}

Value stepOn(Call& call) {
  advanceTutorial(call,
                  std::min({call.number(), tutorialStep(call) + 1, Flags::PROGRESS_FIRST_PUSH}));
  return nullptr;
}

Value finishCooking(Call& call) {
  if (!isFirstCooking(call)) return stay(call);
  advanceTutorial(call, Flags::PROGRESS_FIRST_TAPGUIDE);
  return nullptr;
}

Value finishGuide(Call& call) {
  if (tutorialStep(call) < Flags::PROGRESS_FIRST_PUSH) return stay(call);
  advanceTutorial(call, Flags::PROGRESS_MAX);
  return nullptr;
}

Value armVoice(Call& call) {
  require(!hasFinishedTutorial(call), "the tutorial is over");
  return scheduleOnly(call, touchEvent(1, TouchEventDef::EVENT_VOICE));
}

Value armShower(Call& call) {
  require(!hasFinishedTutorial(call), "the tutorial is over");
  return scheduleOnly(call, touchEvent(1, TouchEventDef::EVENT_HEAVEN, 0, SHOWER_ITEMS));
}

/// The game may end between the first dish and the last word about it.
void skipWhatIsCooked(Call& call) {
  if (isFirstCooking(call) && call.kept<LastDish>().creature > 0) finishCooking(call);
}

/// The talk of the first cooking begins at an idle board, however far the last attempt had come.
void clearBoard(Call& call) {
  const auto board = valueAt(call.data().kitchenwareMap, KitchenwareDef::TYPE_BOARD);
  if (!isFirstCooking(call) || !board || !board->isCooking()) return;
  callOffCooking(call, *board);
  changed(call, Part::SLOT, board->type);
  changed(call, Part::FREE_MONEY);
}

}  // namespace

void tutorialTopic(Topic& topic) {
  topic.answer(Words::PACKET_START_TUTORIAL_GUIDE, stay);
  topic.answer(Words::PACKET_CHECK_AND_START_TUTORIAL_GUIDE, stepOn);
  topic.answer(Words::PACKET_CHECK_TUTORIAL_GUIDE, finishCooking);
  topic.before(Topic::LOGIN, skipWhatIsCooked);
  topic.before(Words::HOME_GET_INFO, clearBoard);
  topic.answer(Words::PACKET_GET_YOLKMOTE_VOICE_EVENT_TUTORIAL, armVoice);
  topic.answer(Words::PACKET_GET_HEAVEN_EVENT_TUTORIAL, armShower);
  topic.answer(Words::PACKET_FINISHED_TUTORIAL_GUIDE, finishGuide);
}

}  // namespace yolkmote::server
