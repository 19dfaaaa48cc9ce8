/*
 * Puts labels, visibility and position on a dialog's button row, and picks the arrangement of the
 * body above it. Both functions use tweens of the layout as stored poses: they start one and
 * finish it at once, so nothing is seen moving.
 */
#include "ui/dialogs/DialogButtons.h"

#include "engine/motion/TweenAnimator.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote::dialogbuttons {

void arrange(const Ptr<quorral::DisplayObjectContainer> (&buttons)[3],
             const std::vector<std::string>& labels) {
  for (size_t i = 0; i < 3; ++i) {
    if (!buttons[i]) continue;
    buttons[i]->setVisible(i < labels.size());
    if (i >= labels.size() || labels[i].empty()) continue;
    const auto text = buttons[i]->child<vorel::ColorTextField>("text");
    text->restoreFontSize();
    text->setText(labels[i]);
  }
  const bool single = labels.size() == 1;
  // With three labels only the first two buttons are posed; the third stays where the layout has
  // it.
  for (size_t i = 0; i < (single ? 1 : 2); ++i) {
    if (!buttons[i]) continue;
    TweenAnimator::startItself(buttons[i], single ? "pos0" : "ios", true);
    TweenAnimator::finishTween(buttons[i]);
  }
}

bool arrangeBody(const Ptr<quorral::DisplayObject>& body, bool hasMessage, bool hasThreeButtons) {
  // A message with three buttons asks for "withMessageThree", a picture alone with two for
  // "noMessage".
  const std::string look = hasMessage ? "withMessage" : "noMessage";
  const bool hasLook = TweenAnimator::startItself(body, look + (hasThreeButtons ? "Three" : ""));
  TweenAnimator::finishItself(body);
  return hasLook;
}

}  // namespace yolkmote::dialogbuttons
