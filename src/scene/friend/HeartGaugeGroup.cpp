/*
 * Spreads one friendliness value over a row of gauges, each covering the span between two
 * neighbouring borders. setValue() starts a roll, advanceTime() moves its clock, and distribute()
 * turns the clock into a current value and sets the gauges from it.
 */
#include "scene/friend/HeartGaugeGroup.h"

#include "engine/Engine.h"
#include "vorel/display/GeneralGauge.h"

namespace yolkmote {

HeartGaugeGroup::HeartGaugeGroup(Ptr<quorral::Sprite> group, const std::vector<int32_t>& borders)
    : UIBase(std::move(group)) {
  for (size_t i = 0; i < part<quorral::Sprite>("hearts")->children().size(); ++i) {
    const auto gauge = part<vorel::GeneralGauge>("heart" + std::to_string(i));
    const bool isUsed = i < borders.size();
    gauge->setVisible(isUsed);
    setShown("background" + std::to_string(i), isUsed);
    // Borders 100 and 300 give the spans 0 to 100 and 100 to 300.
    if (isUsed) hearts_.push_back({gauge, i == 0 ? 0 : borders[i - 1], borders[i]});
  }
  distribute();
}

HeartGaugeGroup::HeartGaugeGroup(Ptr<quorral::Sprite> group)
    : HeartGaugeGroup(std::move(group), orEmpty(GameSetting::getFriendly().heartBorders)) {}

void HeartGaugeGroup::setValue(int32_t value) {
  // The roll starts from the old target, even if the display had not reached it yet.
  from_ = std::exchange(to_, value);
  time_ = 0;
  lastTime_ = Engine::now();
  distribute();
}

void HeartGaugeGroup::advanceTime() {
  if (time_ >= ANIMATION_TIME) return;
  time_ =
      std::min(time_ + (Engine::now() - std::exchange(lastTime_, Engine::now())), ANIMATION_TIME);
  distribute();
}

void HeartGaugeGroup::skip() {
  time_ = ANIMATION_TIME;
  distribute();
}

void HeartGaugeGroup::distribute() {
  const int32_t current =
      runtime::toInt(from_ + (static_cast<double>(to_) - from_) * time_ / ANIMATION_TIME);
  for (Heart& heart : hearts_) {
    const bool isFull = current >= heart.fullAt;
    // With borders 100 and 300, a value of 150 fills heart 0 and sets heart 1 to 50 / 200 = 0.25.
    // The lower bound of 1 keeps equal borders from dividing by zero.
    heart.gauge->setPercent(isFull ? 1
                                   : std::max(current - heart.emptyAt, 0) /
                                         std::max<double>(heart.fullAt - heart.emptyAt, 1));
    // isFull starts without a value, so the first pass reaches the tween for each heart; later
    // only a change does.
    if (std::exchange(heart.isFull, isFull) == isFull) continue;
    isFull ? void(TweenAnimator::startItself(heart.gauge, "heart"))
           : TweenAnimator::finishItself(heart.gauge);
  }
}

}  // namespace yolkmote
