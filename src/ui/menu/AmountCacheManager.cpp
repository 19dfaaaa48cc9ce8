/*
 * Floats signed amounts over a group, reusing labels instead of building one for each change. A
 * label goes from the pool to shown_ and returns when its tween ends.
 */
#include "ui/menu/AmountCacheManager.h"

#include "data/GameSetting.h"
#include "engine/motion/TweenAnimator.h"
#include "util/StringUtil.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {
constexpr size_t SCREENING_MAX = 10;  ///< labels on screen
}

void AmountCacheManager::show(int32_t amount, const std::string& animation) {
  const auto label = takeLabel();
  // Widened to double first, because the lowest int32_t has no positive counterpart. The sign
  // comes from the text's mark, and 0 counts as added.
  const std::string number = StringUtil::getNumStringCommas(std::abs(static_cast<double>(amount)));
  label->child<vorel::ColorTextField>("text")->setText(
      StringUtil::format(GameSetting::getUIText(amount >= 0 ? "add.mark" : "sub.mark"), number));
  label->setVisible(true);
  shown_.push_back(label);
  TweenAnimator::startItself(label, animation, false,
                             runtime::guard(this, [this, label] { putBack(label); }));
}

Ptr<quorral::Sprite> AmountCacheManager::takeLabel() {
  if (shown_.size() >= SCREENING_MAX) {
    // Taken from the front here and appended again by show(), the label becomes the newest; it
    // stays in the group all the while.
    const auto oldest = shown_.front();
    shown_.pop_front();
    // Cut short: it goes on with the new amount and is not put back in between.
    TweenAnimator::cancel(oldest);
    return oldest;
  }
  if (pool_.empty())
    return group_->addChild(std::dynamic_pointer_cast<quorral::Sprite>(extractor_->duplicateAll()));
  const auto label = pool_.back();
  pool_.pop_back();
  return group_->addChild(label);
}

void AmountCacheManager::putBack(const Ptr<quorral::Sprite>& label) {
  label->setVisible(false);
  group_->removeChild(label);
  // Must leave shown_ before it is pooled, or takeLabel() could hand out the same label twice.
  std::erase(shown_, label);
  pool_.push_back(label);
}

}  // namespace yolkmote
