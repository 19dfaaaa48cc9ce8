#pragma once

#include "data/compati/Friends.h"
#include "localserver/Call.h"

/// A player as others see him.
namespace yolkmote::server {

struct NetworkPictures {
  IdMap<Bytes> byNetwork;
  KEPT(NetworkPictures, byNetwork)
};

/// The picture that he shows in place of his avatar, if any.
std::optional<Bytes> shownPicture(Call& call);

/// Puts his public id and his picture, as they are now, into a record that names a player.
template <class Record>
void portray(Call& call, Record& record) {
  record.encodedUid = call.data().encodedUid;
  record.avatar = call.data().avatar;
  record.snsProfileImage = shownPicture(call);
  record.snsType = record.snsProfileImage ? call.data().snsInterlockType : int8_t{-1};
}

/// Likewise, with his name and his level.
template <class Record>
void introduce(Call& call, Record& record) {
  portray(call, record);
  record.playerName = call.data().playerName;
  record.playerRank = call.data().rank;
}

/// Without a follow state.
Ptr<UserProfileData> profileOf(Call& call);

/// Notes in the receiver's log that he was given a creature.
void logPresent(Call& receiver, Call& giver, int32_t creatureId);
/// Of the last `atMost` entries of the owner's log those that the reader was not sent since his
/// login, oldest first.
std::vector<Ptr<PresentLogData>> takeUnsentLog(Call& reader, Call& owner, size_t atMost);

}  // namespace yolkmote::server
