#pragma once

#include <functional>
#include <string>
#include <vector>

namespace yolkmote {

/// Draws a number from 1 to 100, which the rate must exceed: 100 wins 99 times in 100, 1 never.
bool winsDraw(int32_t rate);

/// Asks a company to show something; one that fails with an error just hasn't shown.
bool tryToShow(const std::function<bool(const std::string&)>& show, const std::string& company);

/// Gives each company a draw, in their order, until one that has won it shows something.
bool showByRates(const std::vector<std::string>& companies,
                 const std::function<int32_t(const std::string&)>& rateOf,
                 const std::function<bool(const std::string&)>& show);

}  // namespace yolkmote
