#pragma once

#include <string>
#include <vector>

/// Finds what a player would see as broken. Each fault is a line: what is wrong, where, and
/// details.
namespace inspection {

/// Keys in the place of texts, and Japanese in the English game.
std::vector<std::string> ofWording();
/// Of a screen at rest: texts that are cut or tiny, controls that are small, covered or misplaced.
std::vector<std::string> ofArrangement();

}  // namespace inspection
