#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/Value.h"

namespace yolkmote {

class StringUtil {
 public:
  // Patterns for std::regex.
  static constexpr const char* trimRegExp = R"(^\s+|\s+$)";  ///< what trim() takes out of each line
  static constexpr const char* regExpNum = R"(\d(?=(\d{3})+(?!\d)))";  ///< a comma follows it
  static constexpr const char* regExpUrl = R"(https?://[-\w.!~*'();/?:@&=+$,%#]+)";

  /// Fills "%1" to "%9" with the arguments, every occurrence, in ascending order. A placeholder
  /// without an argument stays.
  template <class... Args>
  static std::string format(const std::string& text, const Args&... args) {
    return fill(text, {runtime::Value(args).print()...});
  }
  /// Fills the first "%1" and nothing else.
  static std::string formatFirst(std::string text, const runtime::Value& arg);
  static std::string fill(std::string text, const std::vector<std::string>& args);

  /// "1234567" is "1,234,567"; every run of digits is grouped on its own.
  static std::string getNumStringCommas(double number);
  /// The number with the front of the pattern before it, as long as the pattern: "000", 7 is "007".
  static std::string decimalFormat(const std::string& pattern, int32_t number);

  /// Removes white space at the start and the end of every line, and with it the empty lines.
  static std::string trim(const std::string& text);
  /// At least one part, which may be empty.
  static std::vector<std::string> split(std::string_view text, char separator);
  static bool startsWith(std::string_view text, std::string_view prefix) {
    return text.starts_with(prefix);
  }
  static bool endsWith(std::string_view text, std::string_view suffix) {
    return text.ends_with(suffix);
  }
  /// Index in UTF-16 units of the first match of a regular expression, or -1.
  static int32_t searchIgnoreCase(const std::string& text, const std::string& pattern);
  static std::string replaceAll(std::string_view text, std::string_view search,
                                std::string_view replacement);
  static std::string removeAll(std::string_view text, std::string_view search) {
    return replaceAll(text, search, "");
  }
  /// What a value reads as, in a text of its own.
  static std::string clean(const runtime::Value& value) { return value.print(); }
  static std::string branchTextOnCondition(bool condition, const std::string& text1,
                                           const std::string& text2) {
    return condition ? text1 : text2;
  }
  static bool parseBoolean(std::string_view text);
  /// How many line ends and no-break spaces the text holds.
  static int32_t getTextNumLines(const std::string& text);
};

}  // namespace yolkmote
