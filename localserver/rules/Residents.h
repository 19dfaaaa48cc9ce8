#pragma once

#include "localserver/Call.h"

/// The other players of a server on which somebody plays alone. They are accounts like any other,
/// each made when he is first asked for.
namespace yolkmote::server {

struct Resident {
  enum Manner {
    ACCEPTS,     ///< approves a request after some seconds
    ASKS_FIRST,  ///< the same, and asks everybody who can have friends
    SILENT,
    FULL,     ///< has no room for a friend
    BESIEGED  ///< has too many requests
  };
  const char* name;
  Manner manner;
  int32_t rank, area, avatar, comment, room, creature;
  int32_t minutesAway;
  std::array<int32_t, 3> wanted;
  /// His id on both social networks, whose accounts have him as a friend; empty: none.
  const char* networkId = "";
  int8_t shownNetwork = -1;  ///< whose picture he shows in place of his avatar
};
extern const std::array<Resident, 14> RESIDENTS;

Call& resident(World& world, size_t index);
/// In the order of the table.
std::vector<Call*> residents(World& world);
/// His place in the table; nothing for a real player.
std::optional<size_t> residentIndex(World& world, int32_t encodedUid);

/// Whenever a resident is reached: his kitchen begins anew, and what he was sent is gone.
void keepHouse(Call& call);

}  // namespace yolkmote::server
