#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// The envelope of every request that the client sends to the game server.
struct Packet : RecordOf<Packet, 14> {
  int32_t type = 0;  ///< of TuvServletConstants
  int32_t time = 0;  ///< without meaning
  MaybeList<int32_t> payloadInt;
  Value payloadObj0;
  Value payloadObj1;
  MaybeList<std::string> payloadExtra;
  int16_t sequence = 0;  ///< 0 to 255
  bool relogin = false;  ///< sent again after a silent login
  RECORD_FIELDS(type, time, payloadInt, payloadObj0, payloadObj1, payloadExtra, sequence, relogin)
};

}  // namespace yolkmote
