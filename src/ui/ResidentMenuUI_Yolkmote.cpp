#include "ui/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

Ptr<ResidentMenuUI_Yolkmote> ResidentMenuUI_Yolkmote::getInstance() {
  return nullptr;
}
void ResidentMenuUI_Yolkmote::clearInstance() {}
void ResidentMenuUI_Yolkmote::show(int32_t) {}
void ResidentMenuUI_Yolkmote::setVisibleState(int32_t) {}
void ResidentMenuUI_Yolkmote::setBackButtonCallback(std::function<void()>) {}
void ResidentMenuUI_Yolkmote::setRoomButtonCallback(std::function<void()>) {}
void ResidentMenuUI_Yolkmote::setEnabledMetalButton(bool) {}
void ResidentMenuUI_Yolkmote::setEnabledMoneyButton(bool) {}
void ResidentMenuUI_Yolkmote::updateCounter() {}
void ResidentMenuUI_Yolkmote::update() {}
void ResidentMenuUI_Yolkmote::addFreeMetal(int32_t, const std::string&) {}

}  // namespace yolkmote
