#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace runtime {

/// The machine, as a phone's runtime would tell of it.
namespace device {
bool openInBrowser(const std::string& url);  ///< whether it started; http and https only
std::string clipboardText();
void setClipboardText(const std::string& text);
void keepScreenOn(bool on);
std::vector<std::string> languages();  ///< preferred first, such as "ja", "zh-TW"
int64_t totalMemory();                 ///< bytes that this process uses
double screenDensity();                ///< dots per inch
void debugPrint(const std::string& line);
/// Takes the printed lines in the place of the terminal; null gives them back.
void redirectPrints(std::function<void(const std::string&)> receiver);
}  // namespace device

}  // namespace runtime
