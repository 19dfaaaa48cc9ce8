/*
 * Keeps the program-wide settings in two groups. Version, platform and the server's time offset
 * sit in run, which start() fills anew, while language and country are plain variables that it
 * leaves alone. setLocale() takes any code of the right shape, so resourceLocaleFor() falls back
 * to "en" for one without pictures of its own.
 */
#include "util/Program.h"

#include <algorithm>
#include <map>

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

// Replaces the whole Run, so the time offset falls back to 0 and has to be set after this call.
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
  // It becomes part of file names.
  const bool isCode = code.size() == 2 && std::ranges::all_of(code, [](char letter) {
                        return letter >= 'a' && letter <= 'z';
                      });
  if (!isCode) return Logger::warn("unknown locale {}", code);
  currentLocale = code;
}

std::string Program::localeFor(const std::string& language) {
  static const std::map<std::string, std::string, std::less<>> LOCALES = {
      {"ja", "ja"}, {"ko", "ko"},    {"cn", "cn"},    {"zh-CN", "cn"},
      {"tw", "tw"}, {"zh-TW", "tw"}, {"zh-HK", "tw"},
  };
  // "zh-HK" gives "tw"; a language outside the table, such as "fr", gives "en".
  return runtime::valueAt(LOCALES, language, "en");
}

std::string Program::resourceLocaleFor(const std::string& locale) {
  const bool hasOwn = locale == "ja" || locale == "ko" || locale == "cn" || locale == "tw";
  return hasOwn ? locale : "en";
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
