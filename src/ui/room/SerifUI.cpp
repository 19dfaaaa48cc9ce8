/*
 * Shows the words of a voice in the right or left bubble. play() sends old words away and starts
 * the voice; from then on the voice manager calls show() and hide() as the words come and go.
 * advanceTime() has to be called steadily, since it drives the voice and notices its end.
 */
#include "ui/room/SerifUI.h"

#include "data/compati/YolkmoteDefs.h"
#include "engine/motion/TweenAnimator.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

using runtime::guard;

namespace {
constexpr double ABOVE_CREATURE = 30;
}

SerifUI::SerifUI(Ptr<quorral::Sprite> right, Ptr<quorral::Sprite> left)
    : right_{std::move(right)},
      left_{std::move(left)},
      layoutY_(right_.group->y()),
      defaultY_(layoutY_),
      voiceManager_([this](const auto& words) { show(words); },
                    [this](const auto& words) { hide(words); }) {
  right_.group->setVisible(false);
  left_.group->setVisible(false);
}

void SerifUI::dispose() {
  life_.end();
  voiceManager_.dispose();
}

void SerifUI::setup(std::optional<quorral::Rectangle> creature) {
  // Counts from the next show(), which adds the offset of the words: a creature at y 200 gives
  // 170.
  defaultY_ = creature ? creature->y - ABOVE_CREATURE : layoutY_;
}

void SerifUI::play(Ptr<const VoiceDef> voice) {
  // The words of a voice that is cut off are never told to go.
  for (Bubble* bubble : {&right_, &left_}) {
    if (bubble->words) leave(*bubble);
  }
  speaking_ = true;
  voiceManager_.playVoice(std::move(voice));
}

void SerifUI::advanceTime(double) {
  if (!voiceManager_.updateVoice()) speaking_ = false;
}

SerifUI::Bubble& SerifUI::bubbleOn(int32_t side) {
  return side == VoiceDef::POS_RIGHT ? right_ : left_;
}

void SerifUI::show(const VoiceManager::Words& words) {
  Bubble& bubble = bubbleOn(words.side);
  // A "hide" still under way would otherwise make the bubble invisible under its new words.
  TweenAnimator::cancel(bubble.group);
  bubble.words = words.text;
  bubble.group->child<vorel::ColorTextField>("serif")->setText(words.text);
  bubble.group->setX(bubble.defaultX + words.offset.x);
  bubble.group->setY(defaultY_ + words.offset.y);
  bubble.group->setVisible(true);
  bubble.coming = true;
  TweenAnimator::startItself(bubble.group, "show", false, guard(this, [this, &bubble] {
                               bubble.coming = false;
                               // The words were withdrawn while the bubble was coming, and leave()
                               // put its going off until now.
                               if (!bubble.words) leave(bubble);
                             }));
}

void SerifUI::hide(const VoiceManager::Words& words) {
  Bubble& bubble = bubbleOn(words.side);
  // Newer words on the same side stay: a bubble that shows "B" ignores the end of "A".
  if (bubble.words == words.text) leave(bubble);
}

void SerifUI::leave(Bubble& bubble) {
  // Cleared before the test below, because the end of "show" looks at it to decide whether the
  // bubble must go.
  bubble.words.reset();
  // Words that nobody hears can still be read: they stay until "show" has ended.
  if (bubble.coming) return;
  TweenAnimator::startItself(bubble.group, "hide", false,
                             guard(this, [&bubble] { bubble.group->setVisible(false); }));
}

}  // namespace yolkmote
