#include "net/HttpConnector.h"

namespace yolkmote {

HttpConnector& HttpConnector::main() {
  static HttpConnector connector;
  return connector;
}
void HttpConnector::sendRequest(Ptr<Packet>, Later<void(const Value&)>, bool, bool) {}
bool HttpConnector::cancel() {
  return false;
}
bool HttpConnector::isResponseWaiting() const {
  return false;
}
bool HttpConnector::isLoggedIn() const {
  return false;
}
void HttpConnector::sendTraceLog(const std::string&) {}

}  // namespace yolkmote
