#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Lists.h"

/// The presents that the player got, as his profile and the full log list them.
namespace yolkmote {

/// Those from his friends, the newest first.
std::vector<Ptr<PresentLogData>> presentsFromFriends();
/// Its button opens the giver's detail; from there every way leads back to a new profile.
void showOwnPresent(Row& row, const Ptr<PresentLogData>& log);

}  // namespace yolkmote
