/*
 * Keeps the installation id and the last host in two process-wide strings, both empty at first.
 * The getters return references, so a later setter call changes what a caller still holds.
 */
#include "data/DataStorage.h"

namespace yolkmote {

namespace {
std::string uiid, lastHost;
}  // namespace

const std::string& DataStorage::getUiid() {
  return uiid;
}
void DataStorage::changeUiidByTakeover(const std::string& newUiid) {
  uiid = newUiid;
}
const std::string& DataStorage::getLastConnectedServletHost() {
  return lastHost;
}
void DataStorage::setLastConnectedServletHost(const std::string& host) {
  lastHost = host;
}
bool DataStorage::saveLocalData(runtime::Later<void(bool)>) {
  return false;
}

}  // namespace yolkmote
