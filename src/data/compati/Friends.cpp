/*
 * Instantiates the record bases of the structs that describe other players and what they gave, did
 * or answered.
 */
#include "data/compati/Friends.h"

#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

// Each number must match the struct's base in Friends.h; another one would instantiate a different
// class.
template class RecordOf<UserProfileData, 48>;
template class RecordOf<PresentLogData, 50>;
template class RecordOf<FriendInfo, 51>;
template class RecordOf<FriendPresentResult, 52>;
template class RecordOf<FriendAssistResult, 53>;
template class RecordOf<UserRoomInfo, 81>;
template class RecordOf<AssistInfo, 82>;
template class RecordOf<UserPresentMoneyData, 83>;
template class RecordOf<UserAssistData, 84>;
template class RecordOf<QuestionInfo, 99>;

}  // namespace yolkmote
