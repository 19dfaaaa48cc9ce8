#pragma once

#include <httplib.h>

#include <deque>
#include <mutex>
#include <set>

#include "data/compati/Constants.h"
#include "localserver/Game.h"
#include "localserver/MasterData.h"
#include "net/AESEncryptor.h"
#include "platform/runtime/Clock.h"

namespace yolkmote::server {

/// The game server for one machine. It listens on the loopback only, and pages of other sites can
/// neither read from it nor ask it for anything.
class Server {
 public:
  struct Settings {
    std::string data;
    std::string package = "build/package";
    int32_t country = CommonConstants::COUNTRY_CODE_JA;
    bool takesOrders = false;  ///< from whoever can reach it, as "control"
  };
  explicit Server(const Settings& settings);

  /// Answers the port, 0 taking a free one. Throws when it is taken.
  int32_t bind(int32_t port);
  /// Serves until another thread stops it. The port is free as soon as it is stopped.
  void run();
  void stop();
  /// Plays the fields in their order, and answers what the last one gives. "player" chooses whom
  /// those behind it concern; without it they concern whoever logged in last.
  Value obey(const Form& orders);

 private:
  using Servlet = std::function<Bytes(const Form&)>;

  struct Session {
    std::string uiid;
    AESEncryptor cipher;
    int32_t firstVersion, masterVersion;  ///< of the master data, at the login and now
    bool isResumed = false;  ///< by a silent login: the game's screens are older than the session
    std::deque<std::pair<int16_t, Bytes>> answered;  ///< by sequence, the newest last
    std::set<Bytes> received;                        ///< how each packet begins, enciphered
  };

  class Listener : public httplib::Server {
   public:
    /// The library lets five connections wait; a screen asks for more files at once.
    void letMoreWait() { ::listen(svr_sock_, SOMAXCONN); }
  };

  void serve(const std::string& name, Servlet servlet);
  void serveFiles();
  void serveNetwork(const std::string& root, Topic::Servlet network);
  void deliver(httplib::Response& response, const Bytes& answer, bool isLost);

  Bytes entrance(const Form& form);
  Bytes main(const Form& form);
  Bytes direct(const Form& form);

  Bytes play(Session& session, const Packet& packet, const Game::Sending& sending);
  Value obey(std::string& uiid, const std::string& name, const std::string& text);
  bool makeTrouble(const std::string& name, const std::string& text);
  std::optional<Bytes> file(const std::string& path) const;

  std::mutex mutex_;  ///< held by whoever works on the members below
  MasterData master_;
  Game game_;
  std::map<std::string, Session, std::less<>> sessions_;
  runtime::ManualClock clock_;  ///< in force once a test has set it
  std::string lastToEnter_;
  int32_t country_;

  // The troubles that a test has ordered.
  int32_t slowMillis_ = 0, loseAnswers_ = 0, repeatAnswers_ = 0;
  int32_t refusedType_ = -1;  ///< of packets
  int32_t closedWith_ = 0;    ///< what everybody is answered, but for orders; 0 while it is open

  /// The newest last. Games with older master data still ask for the files of theirs.
  std::vector<std::string> packages_;
  Listener http_;
};

}  // namespace yolkmote::server
