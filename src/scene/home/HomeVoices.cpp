// What the creature says at a touch event.
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeWidgets.h"
#include "scene/home/UnlockVoiceDialog.h"
#include "ui/items/ItemGetDialog.h"
#include "util/Chance.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

// Credited once per voice event, before it is known which voice will be heard.
constexpr int32_t VOICE_REWARD = 1;

/// A creature with a voice type of its own speaks from that type's list, whatever the event names.
int32_t getRandomVoice(const TouchEventParam& param, const YolkmoteDef& creature) {
  // A creature with the normal voice type says exactly the voice of the event, unless the event
  // asks for a random one.
  const bool normal = creature.voiceType == YolkmoteDef::VOICE_NORMAL_YOLKMOTE;
  if (normal && !param.isPlayRamdomVoice()) return param.voice;
  const auto& lists = orEmpty(GameSetting::getTouch().randomVoiceIds);
  // The lists for the times of day are used by normal creatures; the others find theirs at their
  // voice type plus the offset. A negative sum turns into a huge size_t, so the bounds check below
  // catches it too, and the result is 0.
  const size_t list =
      normal ? HomeScene::getTimeType() : creature.voiceType + YolkmoteDef::VOICE_OFFSET;
  return list < lists.size() && !lists[list].empty() ? oneOf(lists[list]) : 0;
}

/// The answer's first element; an int is a refusal.
Value outcomeOf(const Value& answer) {
  // A bare value passes through unchanged, so unlockVoice can test it for an int. An empty list
  // gives a default Value instead of a read of element 0.
  if (!answer.isList()) return answer;
  return answer.asList().empty() ? Value() : answer.at(0);
}

/// What comes with a voice; null often enough.
Later<void()> owePresent(const Ptr<GetItemResult>& present) {
  // Nothing is shown here: the returned callback travels through UnlockVoiceDialog and opens the
  // present once the voice card has closed.
  if (!present || !present->item) return {};
  return ItemGetDialog::owe(
      present, {}, uiText("presentComment.msg", YolkmoteUtil::getItemParamName(*present->item)),
      uiText("presentComment.title"));
}

}  // namespace

std::vector<std::string> HomeScene::getVoicePaths(const std::vector<int32_t>& yolkmoteIds) {
  std::vector<std::string> paths;
  const auto add = [&](int32_t voiceId) {
    const auto voice = GameSetting::getVoice(voiceId);
    if (!voice) return;
    for (const std::string& path : VoiceManager::getPaths(*voice)) {
      // Voices may share files, so each path is kept once, in the order of first appearance.
      if (std::ranges::count(paths, path) == 0) paths.push_back(path);
    }
  };
  const TouchDef& touch = GameSetting::getTouch();
  for (const auto& ids : orEmpty(touch.randomVoiceIds)) std::ranges::for_each(ids, add);
  for (const auto* events : {&touch.voiceEvents, &touch.itemEvents}) {
    for (const auto& event : orEmpty(*events)) {
      // Null entries and voice numbers of 0 or below are passed over.
      if (event && event->voice > 0) add(event->voice);
    }
  }
  for (const int32_t id : yolkmoteIds) {
    if (const auto creature = GameSetting::getYolkmote(id))
      std::ranges::for_each(orEmpty(creature->voices), add);
  }
  return paths;
}

void HomeScene::processPlayVoice(const TouchEventParam& param) {
  const auto creature = GameSetting::getYolkmote(player().getPlacedYolkmoteId());
  if (!param.isPlayVoice() || !creature) return;
  // The money comes before the checks below, so a voice that is still locked, or that the creature
  // lacks, earns it as well.
  addMoneyByIndex(VOICE_REWARD, "start2");
  if (param.voice != TouchEventDef::VOICE_YOLKMOTE_0 &&
      param.voice != TouchEventDef::VOICE_YOLKMOTE_1) {
    ui_->serif.play(GameSetting::getVoice(getRandomVoice(param, *creature)));
    if (isTutorial()) resumeTutorial();
    return;
  }
  const int32_t index = param.voice == TouchEventDef::VOICE_YOLKMOTE_0 ? 0 : 1;
  // With a single voice, index 1 ends here. Passing this check also proves that the voices list
  // exists, which the at() below relies on.
  if (index >= std::ssize(orEmpty(creature->voices))) return;
  if (!UserDataWrapper::yolkmotePart().isUnlockedVoice(creature->id, index))
    return unlockVoice(param.voice, index);
  ui_->serif.play(GameSetting::getVoice(creature->voices->at(index)));
}

void HomeScene::unlockVoice(int32_t voice, int32_t index) {
  using Show = Later<void(const Later<void()>& present)>;
  const Show show = guard(
      this, [index](const Later<void()>& present) { UnlockVoiceDialog::show(index, -1, present); });
  // The id is taken when the request is made, so the answer is recorded for the creature that
  // stood there then.
  const auto apply = [id = player().getPlacedYolkmoteId(), index, show](const Value& answer) {
    const Value outcome = outcomeOf(answer);
    if (outcome.isInt()) return Logger::info("the voice stays locked: {}", answer);
    // Recorded before the guarded show, so the unlock does not depend on the dialog appearing.
    UserDataWrapper::yolkmotePart().unlockVoice(id, index);
    show(owePresent(outcome.maybe<GetItemResult>()));
  };
  request(PacketUtil::createWithInt(TuvServletConstants::HOME_UNLOCK_VOICE, voice), always(apply));
}

}  // namespace yolkmote
