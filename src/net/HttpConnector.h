#pragma once

#include <string>

#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace yolkmote {

struct Packet;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// The one road to the game server: one request at a time, enciphered, numbered, sent again when
/// its answer is lost.
class HttpConnector {
 public:
  static HttpConnector& main();

  /// Sends a packet when its turn comes; the callback gets the decoded answer. Throws before a
  /// login.
  void sendRequest(Ptr<Packet> packet, Later<void(const Value&)> callback = {},
                   bool forwardTitle = false, bool beforeExtraResponse = false);
  /// Abandons the request in flight; false when there was none.
  bool cancel();
  bool isResponseWaiting() const;
  bool isLoggedIn() const;
  static void sendTraceLog(const std::string& line);
};

}  // namespace yolkmote
