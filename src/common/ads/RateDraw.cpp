#include "common/ads/RateDraw.h"

#include "platform/runtime/Clock.h"
#include "util/Logger.h"

namespace yolkmote {

bool winsDraw(int32_t rate) {
  return rate > static_cast<int32_t>(runtime::random() * 100) + 1;
}

bool tryToShow(const std::function<bool(const std::string&)>& show, const std::string& company) {
  try {
    return show(company);
  } catch (const std::exception& error) {
    Logger::debug("{} can't show: {}", company, error);
    return false;
  }
}

bool showByRates(const std::vector<std::string>& companies,
                 const std::function<int32_t(const std::string&)>& rateOf,
                 const std::function<bool(const std::string&)>& show) {
  return std::ranges::any_of(companies, [&](const std::string& company) {
    return winsDraw(rateOf(company)) && tryToShow(show, company);
  });
}

}  // namespace yolkmote
