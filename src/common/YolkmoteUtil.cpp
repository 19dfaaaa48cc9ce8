#include "common/YolkmoteUtil.h"

#include <map>

namespace yolkmote {

std::string YolkmoteUtil::getEnableLocal(const std::string& code) {
  static const std::map<std::string, std::string> locales = {
      {"ja", "ja"}, {"ko", "ko"},    {"cn", "cn"},    {"zh-CN", "cn"},
      {"tw", "tw"}, {"zh-TW", "tw"}, {"zh-HK", "tw"},
  };
  const auto locale = locales.find(code);
  return locale == locales.end() ? "en" : locale->second;
}

}  // namespace yolkmote
