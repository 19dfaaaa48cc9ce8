#include "util/Program.h"

#include <map>
#include <set>

#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

struct Run {
  std::string version;
  int32_t platform = -1, serverTimeOffsetSec = 0;
};
runtime::Lasting<Run> run;

std::string currentLocale = "ja";
int32_t currentCountry = 1;

}  // namespace

void Program::start(const std::string& version, int32_t platform) {
  *run = {version, platform};
}
const std::string& Program::version() {
  return run->version;
}
int32_t Program::platform() {
  return run->platform;
}

const std::string& Program::locale() {
  return currentLocale;
}

void Program::setLocale(const std::string& code) {
  // The code becomes part of file names.
  static const std::set<std::string> known = {"ja", "en", "ko", "cn", "tw", "pt", "id", "th", "vi"};
  if (known.count(code)) {
    currentLocale = code;
  } else {
    Logger::warn("unknown locale {}", code);
  }
}

std::string Program::localeFor(const std::string& language) {
  static const std::map<std::string, std::string, std::less<>> LOCALES = {
      {"ja", "ja"}, {"ko", "ko"},    {"cn", "cn"},    {"zh-CN", "cn"},
      {"tw", "tw"}, {"zh-TW", "tw"}, {"zh-HK", "tw"},
  };
  const auto locale = LOCALES.find(language);
  return locale == LOCALES.end() ? "en" : locale->second;
}

int32_t Program::countryCode() {
  return currentCountry;
}
void Program::setCountryCode(int32_t code) {
  currentCountry = code;
}

int32_t Program::serverTimeOffsetSec() {
  return run->serverTimeOffsetSec;
}
void Program::setServerTimeOffsetSec(int32_t seconds) {
  run->serverTimeOffsetSec = seconds;
}

}  // namespace yolkmote
