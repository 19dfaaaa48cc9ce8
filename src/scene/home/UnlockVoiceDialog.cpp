/*
 * Presents a creature's voice on a modal card that speaks as soon as it is shown and can be played
 * again. show() looks up the creature and the voice before it pushes the card, and hands the
 * caller's callback to it. On the card, speak() starts the playback and locks the button, and
 * advanceTime() polls the voice manager until it may be unlocked.
 */
#include "scene/home/UnlockVoiceDialog.h"

#include "common/YolkmoteUtil.h"
#include "common/voice/VoiceManager.h"
#include "data/GameSetting.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

namespace {

class VoiceCard : public ModalScene {
 public:
  VoiceCard(int32_t rsrc, Ptr<VoiceDef> voice, const Later<void()>& closed)
      : ModalScene({.layout = "UnlockVoiceDialog"}, closed),
        rsrc_(rsrc),
        voice_(std::move(voice)) {}

  void advanceTime(double seconds) override {
    ModalScene::advanceTime(seconds);
    // updateVoice() is polled only while speaking; its first false marks the end of the voice and
    // frees the button once.
    if (!speaking_ || voiceManager_.updateVoice()) return;
    speaking_ = false;
    setEnabled("playButton", true);
  }
  void dispose() override {
    // Cleared first, so that a later advanceTime() no longer polls the disposed manager.
    speaking_ = false;
    voiceManager_.dispose();
    ModalScene::dispose();
  }

 protected:
  void layoutBuilt(const BuildResult&) override {
    setPicture("icon", YolkmoteUtil::getYolkmoteRsrcIconName(rsrc_));
    showWords(VoiceManager::getCombinedNames(*voice_));
    turn("rotate");
    // Off from the start, since shown() will speak unasked.
    setEnabled("playButton", false);
    onTap("playButton", [this] { speak(); });
    backOnTap("btn_back");
  }
  void addedToContainer() override {
    ModalScene::addedToContainer();
    if (processNoticeTutorial(NoticeFlagData::NOTICE_RARE_VOICE))
      setVisibleState(VISIBLE_ON_WITHOUT_LOWER_BUTTON);
  }
  void shown() override { speak(); }

 private:
  void speak() {
    // Locked until the voice ends, so taps cannot start it over itself.
    setEnabled("playButton", false);
    speaking_ = true;
    voiceManager_.playVoice(voice_);
  }

  /// The card grows about its middle by what the lines need beyond the layout's room for them.
  void showWords(const std::string& words) {
    constexpr double LINE_HEIGHT = 1.5;
    const auto text = part<quorral::TextField>("voice");
    // One more line than there are breaks: size 20 with two breaks needs 20 * 1.5 * 3 = 90. If the
    // layout gave 60, the growth is 30; shorter text gives a negative growth and shrinks the card.
    const double height =
        text->format()->size() * LINE_HEIGHT * (std::ranges::count(words, '\n') + 1);
    // Must be measured before setHeight() overwrites the layout's height.
    const double growth = height - text->height();
    text->setHeight(height);
    text->setText(words);
    const auto frame = part("frame"), under = part("underGroup");
    frame->setHeight(frame->height() + growth);
    under->setY(under->y() + growth);
    part("dialogSprite")->setPivotY(frame->height() / 2);
  }

  const int32_t rsrc_;
  const Ptr<VoiceDef> voice_;
  VoiceManager voiceManager_;
  bool speaking_ = false;
};

}  // namespace

void UnlockVoiceDialog::show(int32_t voiceIndex, int32_t yolkmoteId, Later<void()> callback) {
  const auto creature =
      GameSetting::getYolkmote(yolkmoteId < 0 ? player().getPlacedYolkmoteId() : yolkmoteId);
  const bool exists =
      creature && voiceIndex >= 0 && voiceIndex < std::ssize(orEmpty(creature->voices));
  const auto voice = exists ? GameSetting::getVoice(creature->voices->at(voiceIndex)) : nullptr;
  // Without a card to close, the callback runs right away, so a present that waits in it still
  // appears.
  if (!voice) return callback();
  ModalScene::push<VoiceCard>(creature->rsrc, voice, callback);
}

}  // namespace yolkmote
