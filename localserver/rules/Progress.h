#pragma once

#include "data/compati/FeatureDefs.h"
#include "localserver/Call.h"

/// The tutorial, the features and the notices: what opens when. Every change is told to the game.
namespace yolkmote::server {

int32_t tutorialStep(Call& call);
bool hasFinishedTutorial(Call& call);
/// Never back. The flags go with the answer even when nothing moves.
void advanceTutorial(Call& call, int32_t step);

bool hasFeature(Call& call, int32_t type);
void openFeature(Call& call, int32_t type);

/// A FLAG_ of NoticeFlagData.
int32_t noticeState(Call& call, int32_t notice);
/// Refuses an unknown notice.
void setNoticeState(Call& call, int32_t notice, int32_t state);
/// Sets it unless it is done, or the tutorial still runs.
void raiseNotice(Call& call, int32_t notice);

/// Opens all that the player has earned, but for the notices that home offers.
void openWhatIsEarned(Call& call);
/// Sets the first of those that is earned, unless one is set: home starts one talk at a time. Every
/// other time he comes home to no talk, and to all that is new there.
void raiseHomeNotice(Call& call);

}  // namespace yolkmote::server
