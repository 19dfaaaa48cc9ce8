// The steps of the tutorial.
#include "localserver/Topic.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

using Flags = NoticeFlagData;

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
  if (tutorialStep(call) != Flags::PROGRESS_FIRST_COOKING) return stay(call);
  advanceTutorial(call, Flags::PROGRESS_FIRST_TAPGUIDE);
  return nullptr;
}

Value finish(Call& call) {
  if (tutorialStep(call) < Flags::PROGRESS_FIRST_PUSH) return stay(call);
  advanceTutorial(call, Flags::PROGRESS_MAX);
  return nullptr;
}

}  // namespace

void tutorialTopic(Topic& topic) {
  topic.answer(Words::PACKET_START_TUTORIAL_GUIDE, stay);
  topic.answer(Words::PACKET_CHECK_AND_START_TUTORIAL_GUIDE, stepOn);
  topic.answer(Words::PACKET_CHECK_TUTORIAL_GUIDE, finishCooking);
  topic.answer(Words::PACKET_FINISHED_TUTORIAL_GUIDE, finish);
}

}  // namespace yolkmote::server
