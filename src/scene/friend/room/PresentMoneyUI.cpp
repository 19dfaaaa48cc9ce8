#include "scene/friend/room/PresentMoneyUI.h"

namespace yolkmote {

void PresentMoneyUI::setup(Ptr<SpriteExtractor> label, int32_t max) {
  labels_.emplace(std::move(label), part<quorral::Sprite>("amountGroup"));
  max_ = std::max(max, 0);
  setText("max", uiText("friendRoom.friendPresent.max", withCommas(max_)));
  showCount(0);
}

void PresentMoneyUI::add(int32_t amount) {
  before_ = std::exchange(after_, after_ + amount);
  time_ = 0;
  showCount(before_);
  labels_->show(amount, "start");
}

void PresentMoneyUI::advanceTime(double seconds) {
  if (current_ == after_) return;
  time_ += seconds;
  showCount(before_ + runtime::toInt((after_ - before_) * std::min(time_ / INTERVAL, 1.0)));
}

void PresentMoneyUI::showCount(int32_t count) {
  current_ = count;
  setText("num", withCommas(count));
  setShown("enableGroup", count < max_);
  setShown("disableGroup", count >= max_);
}

}  // namespace yolkmote
