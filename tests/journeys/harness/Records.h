#pragma once

#include <string>
#include <vector>

namespace yolkmote {
struct UserData;
}

/// A line for each value in which the two records differ though they shouldn't.
std::vector<std::string> recordDifferences(const yolkmote::UserData& inGame,
                                           const yolkmote::UserData& onServer);
