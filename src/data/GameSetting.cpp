#include "data/GameSetting.h"

namespace yolkmote {

std::string GameSetting::getUIText(const std::string& key) {
  return "?" + key;
}
std::string GameSetting::getInitUIText(const std::string& key) {
  return "?" + key;
}
std::string GameSetting::getOtherText(const std::string& key) {
  return "?" + key;
}

const RuleDef& GameSetting::getRule() {
  static const RuleDef rule;
  return rule;
}

}  // namespace yolkmote
