#pragma once

#include <functional>
#include <string>

namespace yolkmote {

class Row;
struct PresentLogData;

inline constexpr const char* PRESENT_LOG_ROW = "_PresentLogItem";

/// Fills a row of that layout: who gave which creature to `receiver`, and when. The detail button
/// shows only with `openDetail`, which gets the giver's public id.
void showPresentLog(Row& row, const PresentLogData& log, const std::string& receiver,
                    const std::function<void(int32_t)>& openDetail = {});

}  // namespace yolkmote
