#pragma once

#include <cstdint>
#include <string>

namespace yolkmote {

/// The text of the key with hours, minutes and seconds, two digits each; never below 0.
std::string countdownText(const std::string& key, int32_t restSecs);
/// The text of the key with year, month, day, hours and minutes of a game-clock second.
std::string momentText(const std::string& key, int32_t secs);

}  // namespace yolkmote
