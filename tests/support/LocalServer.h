#pragma once

#include <string>

#include "platform/runtime/Http.h"
#include "platform/runtime/Value.h"

namespace yolkmote {
struct Packet;
}

/// The game server in a process of its own, for as long as this lives.
///
///   LocalServer server{{.data = folder.place()}};
///   ApplicationSettings::setServletHostPattern(server.url());
///   server.order({{"lose", "1"}});
class LocalServer {
 public:
  struct Settings {
    std::string data;
    std::string package = "build/package";
    int32_t seed = 1;
  };
  explicit LocalServer(Settings settings);
  LocalServer(const LocalServer&) = delete;
  LocalServer& operator=(const LocalServer&) = delete;
  ~LocalServer() { stop(); }

  /// "http://127.0.0.1:PORT", which serves as a host of the game, too.
  std::string url() const { return "http://127.0.0.1:" + std::to_string(port_); }

  /// Begins anew, with the same port and data.
  void start();
  void stop();
  bool isRunning();
  /// While the disk is full, it can write nothing but its log.
  void fillDisk(bool full = true);
  /// All that it has printed since it began.
  std::string log() const;

  /// Plays the orders at once, in their order, and answers what the last one gives. Throws when one
  /// is refused. Troubles: "slow" (milliseconds), "lose" and "repeat" (answers), "close" (all
  /// sessions), "refuse" (packets of a type), "maintenance" and "congestion" (0 ends either). Then
  /// "version" (of the master data), "publish" (those of a package), "now" (milliseconds since
  /// 1970), "country", "player", "record", and those of localserver/requests.
  runtime::Value order(runtime::HttpForm orders) const;
  /// A request of any player, without a session: [answer, extras]. Throws when it is invalid.
  runtime::Value ask(const std::string& uiid, const runtime::Ptr<yolkmote::Packet>& packet) const;

  /// What a phone sends that takes an account over.
  void takeOver(const std::string& code, const std::string& password,
                const std::string& uiid) const;

 private:
  static constexpr const char* LOG = "server.log";

  void waitForPort();
  runtime::Value send(const std::string& servlet, runtime::HttpForm form) const;

  Settings settings_;
  int32_t port_ = 0;
  int process_ = 0;
};
