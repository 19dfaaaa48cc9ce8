#pragma once

#include "journeys/harness/Playthrough.h"
#include "platform/phone/SimulatedDevice.h"

/// The words of a story for the phone's own screen and its troubles. Views and their parts go by
/// their names: "banner Nend", "film Maio", "close".
///
///   onPhone::setTrouble(phone::Trouble::NO_ADS);
///   onPhone::tap(*this, "close");
namespace onPhone {

/// Of the running program; a restart has only the troubles of Device::options.
phone::SimulatedDevice& device();
inline void setTrouble(phone::Trouble trouble, bool on = true) {
  device().setTrouble(trouble, on);
}

bool shows(const std::string& name);
/// The names of all views, from the back to the front, with commas between them.
std::string views();
/// A view of its own lies over the game and takes all touches.
bool isCovered();
// These wait until it is there.
void see(Playthrough& story, const std::string& name);
void tap(Playthrough& story, const std::string& name);

/// Accepts the offer of a film that is open, and watches a network's film to its end.
void watchFilm(Playthrough& story);

}  // namespace onPhone
