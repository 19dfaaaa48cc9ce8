#include "ui/menu/CounterUI.h"

#include "util/Saturating.h"
#include "util/StringUtil.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {
constexpr double ROLL_SECONDS = 0.1;
}

CounterUI::CounterUI(Ptr<quorral::Sprite> button)
    : UIBase(std::move(button)),
      background_(child<quorral::DisplayObject>("bgGroup")),
      icon_(child<quorral::DisplayObject>("icon")),
      text_(child<vorel::ColorTextField>("text")) {}

void CounterUI::setAmountTemplate(const Ptr<SpriteExtractor>& extractor) {
  amounts_ =
      std::make_unique<AmountCacheManager>(extractor, child<DisplayObjectContainer>("amountGroup"));
}

void CounterUI::showNumber(int32_t value) {
  current_ = value;
  text_->restoreFontSize();
  text_->setText(StringUtil::getNumStringCommas(value));
}

void CounterUI::init(int32_t value) {
  before_ = after_ = actual_ = value;
  time_ = 0;
  showNumber(value);
}

void CounterUI::update(int32_t value, const std::string& animation) {
  if (value != actual_) apply(saturatingSubtract(value, actual_), animation);
  actual_ = value;
}

void CounterUI::apply(int32_t amount, const std::string& animation) {
  before_ = after_;
  after_ = std::min(MAX, saturatingAdd(after_, amount));
  time_ = 0;
  showNumber(before_);
  if (amounts_) amounts_->show(amount, animation);
  if (TweenAnimator::isRunning(background_)) return;
  TweenAnimator::startItself(background_, "start", true);
  TweenAnimator::startItself(icon_, "start", true);
}

void CounterUI::addActual(int32_t amount) {
  actual_ = saturatingAdd(actual_, amount);
}

void CounterUI::advanceTime(double seconds) {
  if (current_ == after_) return;
  time_ += seconds;
  const double way = std::min(time_ / ROLL_SECONDS, 1.0);
  const auto value = static_cast<int32_t>(before_ + (static_cast<double>(after_) - before_) * way);
  if (value != current_) showNumber(value);
}

}  // namespace yolkmote
