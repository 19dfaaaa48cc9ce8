#pragma once

#include <cstdint>
#include <string>

namespace yolkmote {

/// Where the game's servers are.
class ApplicationSettings {
 public:
  /// The numbered game servers, with the number in place of "%03d": a host name, a name with a
  /// port, or a whole "http://host:port".
  static constexpr const char* DEFAULT_SERVLET_HOST = "http://127.0.0.1:8%03d";
  static constexpr const char* DEFAULT_RESOURCE_URL = "http://%1$s/ykm/static/";

  /// Takes other servers than the built-in ones, for this run.
  static void setServletHostPattern(std::string pattern);
  /// The host of a pattern without a number, or that which answered last, else the numbered host
  /// 101 + `retry`.
  static std::string getDefaultServletHost(int32_t retry = 0);
  /// The host answered, also for the next starts; an empty one: the last one doesn't any more. Says
  /// nothing of a host without a number, which was chosen for this run.
  static void setLastServletHost(const std::string& host);

  static void setResourceUrlBase(const std::string& url, bool ifEmpty = false);
  /// `useServletHost` replaces the base by that of the game server.
  static std::string getResourceUrl(const std::string& path, bool useServletHost = false);

  /// The static files of a game server.
  static std::string staticUrl(const std::string& host);
  /// "http://HOST:PORT" of the game server: where the links to its pages begin.
  static std::string siteUrl();

  /// The social networks' base addresses, ending in "/". An empty one means the stand-in on the
  /// game server.
  static void setSnsUrls(std::string twitter, std::string facebook);
  static std::string getTwitterUrl();
  static std::string getFacebookUrl();
};

}  // namespace yolkmote
