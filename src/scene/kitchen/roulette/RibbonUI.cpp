#include "scene/kitchen/roulette/RibbonUI.h"

#include "platform/quorral/text/TextField.h"

namespace yolkmote {

void RibbonUI::show(const std::string& message) {
  constexpr double INTERVAL = 5;  // seconds for twice the ribbon's width
  const auto text = part<quorral::TextField>("message");
  TweenAnimator::cancelTween(text);
  setVisible(!message.empty());
  if (message.empty()) return;
  // No letter is shorter than a byte, so this is room for one line.
  text->setWidth((text->format()->size() + 3) * message.size());
  text->setText(message);
  text->setWidth(std::ceil(text->textBounds().width));
  const double ribbon = part("bg")->width(), line = text->width();
  const double seconds = INTERVAL * std::max(2 * ribbon, ribbon + line) / (2 * ribbon);
  TweenAnimator::startTween(
      text, "FLOW_POS", Value::Map{{"fromX", ribbon}, {"propertiesX", -line}, {"time", seconds}});
}

void RibbonUI::setColour(Colour colour) {
  setTextColor("message", colour == BG_GREEN ? 0x2B674B : 0xFFFFFF);
  setPicture("bg", "roulette0@ribbon0" + std::to_string(colour));
}

}  // namespace yolkmote
