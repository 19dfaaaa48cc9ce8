#pragma once

#include "journeys/harness/Playthrough.h"

/// A player who does what the guide says and acknowledges whatever presents itself, by taps alone.
/// With nothing else to do he walks back towards home.
namespace obliging {

/// From the first launch to home, where the first play begins.
void signUp(Playthrough& story);
/// Hears the guide out, until he waits for the player or has gone.
void listen(Playthrough& story);
/// One tap, at once.
void tapOnce(Playthrough& story);
/// Goes on like that until the condition holds; `seeingArrow` hears of each arrow that he follows,
/// by talk and sentence, such as "1002-5".
void until(Playthrough& story, const std::string& what, const std::function<bool()>& done,
           const std::function<void(const std::string&)>& seeingArrow = {});

/// A finger would reach a control of that name now.
bool canReach(const std::string& name);
/// The guide has stopped, and points at what the player is to tap.
bool isPointedAt();
/// Nothing lies over home, and nothing is on its way.
bool isFreeAtHome();

}  // namespace obliging
