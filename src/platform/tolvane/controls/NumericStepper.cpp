/*
 * Shows a number between two buttons. A tap sets a new value through RangeControl, and refresh
 * writes that value, places the parts and disables a button whose end of the range is reached.
 */
#include "platform/tolvane/controls/NumericStepper.h"

#include "platform/quorral/display/Quad.h"

namespace tolvane {

const runtime::ClassInfo& NumericStepper::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<NumericStepper>(
      "tolvane.controls.NumericStepper", RangeControl::classInfo());
  return info;
}

NumericStepper::NumericStepper() {
  setMaximum(100);
  setStep(1);
  less_ = makeButton("-", -1);
  more_ = makeButton("+", 1);
  addChild(number_);
}

Ptr<Button> NumericStepper::makeButton(const char* sign, int32_t direction) {
  const auto button = addChild(std::make_shared<Button>());
  button->setLabel(sign);
  button->setDefaultSkin(std::make_shared<quorral::Quad>(40, 40, 0xDDDDDD));
  // With value 5 and step 2 the buttons ask for 3 and 7.
  button->addEventListener(Event::TRIGGERED,
                           [this, direction] { setValue(value() + direction * step()); });
  return button;
}

void NumericStepper::refresh() {
  constexpr Size USUAL = {160, 40};
  resize(USUAL);
  number_->setText(runtime::toText(value()));
  for (Control* part : {static_cast<Control*>(less_.get()), static_cast<Control*>(more_.get()),
                        static_cast<Control*>(number_.get())}) {
    // Comes after the new text is set, because the centring here and below needs the size of that
    // text: 20 high in 40 sits at y 10.
    part->validate();
    part->setY((size().height - part->height()) / 2);
  }
  less_->setEnabled(value() > minimum());
  more_->setEnabled(value() < maximum());
  more_->setX(size().width - more_->width());
  number_->setX((size().width - number_->width()) / 2);
}

}  // namespace tolvane
