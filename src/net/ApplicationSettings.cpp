#include "net/ApplicationSettings.h"

#include "data/device/DataStorage.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {
std::string hostPattern = ApplicationSettings::DEFAULT_SERVLET_HOST;
std::string resourceUrlBase, twitterUrl, facebookUrl;

constexpr int32_t FIRST_HOST = 101;
constexpr const char* HOST_NUMBER = "%03d";

bool isOneHostChosen() {
  return hostPattern.find(HOST_NUMBER) == std::string::npos;
}

std::string snsUrl(const std::string& chosen, const std::string& standIn) {
  if (!chosen.empty()) return chosen.ends_with('/') ? chosen : chosen + "/";
  return ApplicationSettings::siteUrl() + standIn;
}

}  // namespace

void ApplicationSettings::setServletHostPattern(std::string pattern) {
  hostPattern = std::move(pattern);
}

std::string ApplicationSettings::getDefaultServletHost(int32_t retry) {
  if (isOneHostChosen()) return hostPattern;
  const std::string last = DataStorage::getLastConnectedServletHost();
  if (!last.empty()) return last;
  const std::string number = "00" + runtime::toText(FIRST_HOST + retry);
  return runtime::replaceFirst(hostPattern, HOST_NUMBER, number.substr(number.size() - 3));
}

void ApplicationSettings::setLastServletHost(const std::string& host) {
  if (!isOneHostChosen()) DataStorage::setLastConnectedServletHost(host);
}

void ApplicationSettings::setResourceUrlBase(const std::string& url, bool ifEmpty) {
  if (!ifEmpty || resourceUrlBase.empty()) resourceUrlBase = url;
}

std::string ApplicationSettings::getResourceUrl(const std::string& path, bool useServletHost) {
  if (resourceUrlBase.empty() || useServletHost) {
    resourceUrlBase = staticUrl(getDefaultServletHost());
  }
  return resourceUrlBase + path;
}

std::string ApplicationSettings::staticUrl(const std::string& host) {
  if (host.find("://") != std::string::npos) return host + "/ykm/static/";
  const bool hasPort = host.find(':') != std::string::npos;
  return runtime::replaceFirst(DEFAULT_RESOURCE_URL, "%1$s", host + (hasPort ? "" : ":8080"));
}

std::string ApplicationSettings::siteUrl() {
  const std::string files = staticUrl(getDefaultServletHost());
  return files.substr(0, files.find("/ykm/"));
}

void ApplicationSettings::setSnsUrls(std::string twitter, std::string facebook) {
  twitterUrl = std::move(twitter);
  facebookUrl = std::move(facebook);
}

std::string ApplicationSettings::getTwitterUrl() {
  return snsUrl(twitterUrl, "/twitter/");
}

std::string ApplicationSettings::getFacebookUrl() {
  return snsUrl(facebookUrl, "/facebook/");
}

}  // namespace yolkmote
