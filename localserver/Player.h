#pragma once

#include "data/compati/UserData.h"
#include "localserver/Kept.h"

namespace yolkmote::server {

/// An account with all that the server keeps of it.
struct Player {
  std::string uiid;
  Ptr<UserData> data;
  int32_t time = 0;        ///< game-clock second up to which the countdowns have run
  int32_t lastActive = 0;  ///< game-clock second of his last request
  Value::List untold;      ///< extras that wait for his next answer
  Shelf kept, sinceLogin;
};

}  // namespace yolkmote::server
