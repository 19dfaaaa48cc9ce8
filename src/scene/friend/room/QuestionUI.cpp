#include "scene/friend/room/QuestionUI.h"

#include "engine/sound/SoundManager.h"
#include "scene/friend/FriendWords.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

void QuestionUI::setup(int32_t questionId) {
  const auto question = GameSetting::getQuestion(questionId);
  if (!question) return;
  isOpen_ = true;
  setText("question", question->question);
  const auto& choices = orEmpty(question->params);
  for (int32_t i = 0; i < std::ssize(part<quorral::Sprite>("buttonGroup")->children()); ++i) {
    const std::string button = "choiceButton" + std::to_string(i);
    setShown(button, i < std::ssize(choices));
    if (i < std::ssize(choices)) setText(button + ".text", choices[i]->choice);
    onTap(button, [this, i] { answer(i); });
  }
  pose("buttonGroup", "ios");

  const auto voice = GameSetting::getVoice(question->questionVoiceId);
  if (!voice) return;
  voicePath_ = vorel::VorelGlobal::makePathFromVoiceName(voice->id, voice->rsrc);
  SoundManager::loadVoiceForTask(room_.tasks(), voicePath_);
}

void QuestionUI::show() {
  if (!isOpen_) return;
  setVisible(true);
  play("", "show");
  if (!voicePath_.empty()) SoundManager::playVoice(voicePath_);
}

void QuestionUI::answer(int32_t choice) {
  if (!std::exchange(isOpen_, false)) return;
  room_.request(
      PacketUtil::createWithInt(Words::FRIEND_ANSWER_QUESTION, choice), Screen::Answer(),
      guard(&room_, [this] { play("", "hide", guard(this, [this] { setVisible(false); })); }));
}

}  // namespace yolkmote
