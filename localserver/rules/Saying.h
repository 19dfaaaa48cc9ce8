#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

/// Words for a table, in both of the server's languages.
struct Saying {
  const char *ja = "", *en = "";

  std::string to(const Call& call) const { return call.inHisLanguage(ja, en); }
};

}  // namespace yolkmote::server
