#include "scene/kitchen/CookingTimeUI.h"

#include "scene/collection/CreatureParts.h"
#include "scene/kitchen/KitchenWords.h"
#include "ui/kit/TimeTexts.h"

namespace yolkmote {

using namespace kitchen;

namespace {
constexpr int32_t LABEL_NUM = 6;
constexpr uint32_t UPDATE_LABEL_INTERVAL = 1000;
}  // namespace

void CookingTimeUI::setup(int32_t kitchenwareType) {
  kitchenwareType_ = kitchenwareType;
  const auto dish = GameSetting::getYolkmote(slots().getYolkmoteId(kitchenwareType));
  dish ? setVisitPicture(*this, "icon", largeIconName(*dish)) : setTexture("icon", nullptr);
  startTween("show");
  nextLabel_ = 0;
  showRest();
  showNextLabel();
}

void CookingTimeUI::advanceTime() {
  showRest();
  if (Engine::now() - labelShownAt_ >= UPDATE_LABEL_INTERVAL) showNextLabel();
}

void CookingTimeUI::showRest() {
  setText("time", countdownText("cooking.time", slots().getRestCookingTime(kitchenwareType_)));
}

void CookingTimeUI::showNextLabel() {
  setText("label", uiText("cooking.label." + std::to_string(nextLabel_)));
  nextLabel_ = (nextLabel_ + 1) % LABEL_NUM;
  labelShownAt_ = Engine::now();
}

}  // namespace yolkmote
