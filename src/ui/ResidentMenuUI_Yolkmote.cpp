#include "ui/ResidentMenuUI_Yolkmote.h"

#include "data/UserDataWrapper.h"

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

void ResidentMenuUI_Yolkmote::addFreeMetal(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().addFreeMetal(amount);
}
void ResidentMenuUI_Yolkmote::addChargeMetal(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().addChargeMetal(amount);
}
void ResidentMenuUI_Yolkmote::consumeMetal(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().consumeMetal(amount);
}
void ResidentMenuUI_Yolkmote::consumeChargeMetal(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().consumeChargeMetal(amount);
}
void ResidentMenuUI_Yolkmote::setFreeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().setFreeMoney(amount);
}
void ResidentMenuUI_Yolkmote::addFreeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().addFreeMoney(amount);
}
void ResidentMenuUI_Yolkmote::addChargeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().addChargeMoney(amount);
}
void ResidentMenuUI_Yolkmote::consumeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().consumeMoney(amount);
}
void ResidentMenuUI_Yolkmote::consumeFreeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().consumeFreeMoney(amount);
}
void ResidentMenuUI_Yolkmote::consumeChargeMoney(int32_t amount, const std::string&) {
  UserDataWrapper::wrapper().consumeChargeMoney(amount);
}

}  // namespace yolkmote
