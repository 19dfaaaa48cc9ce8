#pragma once

namespace yolkmote {

/// The ways to a main screen on which a talk of the guide may go on.
void goToMissions();
void goToFriends();  ///< with the voice of their button

}  // namespace yolkmote
