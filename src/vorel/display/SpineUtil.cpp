#include "vorel/display/SpineUtil.h"

namespace vorel {

void SpineUtil::clearCache() {}
std::vector<std::string> SpineUtil::removeCache(const std::string&) {
  return {};
}

}  // namespace vorel
