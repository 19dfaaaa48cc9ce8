#pragma once

#include "data/compati/Friends.h"
#include "ui/kit/Screen.h"

/// Giving a creature to a friend who wants it.
namespace yolkmote {

struct PresentHandlers {
  Later<void()> given;
  /// These two follow their messages.
  Later<void()> noLongerMutual, noLongerWanted;
  Later<void()> deliverEnded;
};

/// Lets the player choose how to pay, sends the present from that screen, and shows what came of
/// it.
void offerPresent(Screen& screen, int32_t yolkmoteId, const Ptr<UserProfileData>& receiver,
                  const PresentHandlers& handlers);
/// Says that the player holds none.
void tellNoneToGive();

/// Fills "icon" and "number"; the number shows only for a numbered creature.
void showCreature(Parts& parts, int32_t yolkmoteId, const std::string& below = "");
/// The same with "name", and the held count in "num".
void showHeldCreature(Parts& parts, int32_t yolkmoteId);
/// The balloon "spDeliver" below that part, in the look of the running ranking; hidden without
/// points.
void showDeliverPoints(Parts& parts, int32_t points, const std::string& below = "");

}  // namespace yolkmote
