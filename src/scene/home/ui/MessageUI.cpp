/*
 * Shows a friend's answer once, with its voice, over a quad that catches the touches. setup()
 * checks the answer against the master data and fills the layout, show() starts it, and touched()
 * leads to the friend's profile or to hide(). questionInfo_ is the switch for this: without it
 * show() and touched() do nothing, and hide() clears it.
 */
#include "scene/home/ui/MessageUI.h"

#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/events/Touch.h"
#include "platform/quorral/text/TextField.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendDetailDialog.h"
#include "scene/home/HomeScene.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

using quorral::TouchEvent;

namespace {

constexpr double GAP_BEHIND_PREFIX = 11;

void showFriend(int32_t encodedUid) {
  const auto profile = UserDataWrapper::friendPart().getFriendProfile(encodedUid);
  if (!profile) return;
  FriendDetailDialog::show({.profile = profile,
                            .removeFunc = always([profile] { removeFriend(profile, {}); }),
                            .backFromRoomFunc = always([] { HomeScene::open(); })});
}

}  // namespace

MessageUI::MessageUI(HomeScene& home)
    : HomePart(home, "messageGroup"), fullScreenQuad_(home.part("messageQuad")) {
  setVisible(false);
  fullScreenQuad_->setVisible(false);
  fullScreenQuad_->addEventListener(TouchEvent::TOUCH,
                                    guard(this, [this](Event& event) { touched(event); }));
}

void MessageUI::setup(const Ptr<QuestionInfo>& answer) {
  // The choice's index must fit the question's params. Otherwise questionInfo_ stays as it was, so
  // on a new object show() does nothing.
  const auto question = answer ? GameSetting::getQuestion(answer->questionId) : nullptr;
  if (!question || answer->choiceIndex < 0 ||
      answer->choiceIndex >= std::ssize(orEmpty(question->params)))
    return;
  const QuestionParam& choice = *question->params->at(answer->choiceIndex);
  questionInfo_ = answer;
  arrange(choice.message);
  setPlayer("avatar", *answer);
  setText("name", answer->friendName);
  if (const auto voice = GameSetting::getVoice(choice.messageVoiceId)) {
    voicePath_ = vorel::VorelGlobal::makePathFromVoiceName(voice->id, voice->rsrc);
    SoundManager::loadVoiceForTask(loads(), voicePath_);
  }
}

/// The friend stands where the message has its first "%1"; a second one ends it.
void MessageUI::arrange(const std::string& message) {
  // For "Hi %1, come in %1" the prefix is "Hi " and the message ", come in ". Without a "%1",
  // place is the message's length, so the prefix holds all of it and the rest is empty.
  const size_t place = std::min(message.find("%1"), message.size());
  const std::string rest = message.substr(std::min(place + 2, message.size()));
  setText("message", rest.substr(0, rest.find("%1")));
  const auto prefix = part<quorral::TextField>("prefix");
  // The field first gets the whole width up to the frame's edge, so that the text isn't measured
  // in a narrower width left from before. Then it shrinks to the text, and the profile group is
  // placed by its right edge.
  prefix->setWidth(part("frame")->width() - prefix->x());
  prefix->setText(message.substr(0, place));
  prefix->setWidth(std::ceil(prefix->textBounds().width));
  const double gap = place > 0 ? GAP_BEHIND_PREFIX : 0;
  part("profileGroup")->setX(prefix->x() + prefix->width() + gap);
}

void MessageUI::show() {
  if (!questionInfo_ || isVisible()) return;
  setVisible(true);
  fullScreenQuad_->setVisible(true);
  if (!voicePath_.empty()) SoundManager::playVoice(voicePath_);
  // Closing is allowed when the animation has ended and minimumMessageTime, in milliseconds, has
  // passed as well: 3000 adds 3 seconds.
  play("", "show", guard(this, [this] {
         home.after(GameSetting::getRule().minimumMessageTime / 1000.0,
                    [this] { closable_ = true; });
       }));
}

void MessageUI::touched(const Event& event) {
  const auto* touch =
      static_cast<const TouchEvent&>(event).getTouch(*fullScreenQuad_, quorral::TouchPhase::ENDED);
  if (!touch || touch->isTaken() || !questionInfo_) return;
  const auto visitor = part("profileGroup.quad");
  visitor->hitTest(touch->getLocation(visitor.get())) ? showFriend(questionInfo_->encodedUid)
                                                      : hide();
}

void MessageUI::hide() {
  if (!closable_) return;
  // Cleared at once, so that neither a touch nor show() can act again while the hide animation
  // runs.
  questionInfo_ = nullptr;
  fullScreenQuad_->setVisible(false);
  play("", "hide", guard(this, [this] { setVisible(false); }));
}

}  // namespace yolkmote
