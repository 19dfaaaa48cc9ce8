#pragma once

#include <string>
#include <vector>

/// Finds what a player would see as broken. Each fault is a line: what is wrong, where, and
/// details.
namespace inspection {

/// Keys in the place of texts, Japanese in the English game, and what is cut, tiny or ends its
/// lines badly.
std::vector<std::string> ofTexts();
/// Of a screen at rest: what is small, covered or misplaced.
std::vector<std::string> ofControls();

}  // namespace inspection
