#pragma once

#include <string>
#include <vector>

namespace yolkmote {
struct UserData;
}

/// A line for each amount of money, metal, a creature or an item in which the two records differ.
std::vector<std::string> stockDifferences(const yolkmote::UserData& inGame,
                                          const yolkmote::UserData& onServer);
