/*
 * Formats, trims, splits and searches text. Placeholders are filled in two passes, first the "(s)"
 * endings and then the numbers, since an ending is settled by looking back for a "%1" that filling
 * would remove. trim() works on UTF-16 units, and searchIgnoreCase() answers in them, while the
 * plain search and replace stays with bytes.
 */
#include "util/StringUtil.h"

#include <regex>

#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {

/// "%1 day(s)": the ending follows the nearest placeholder before it.
std::string withEndings(std::string text, const std::vector<std::string>& args) {
  constexpr std::string_view ENDING = "(s)";
  for (size_t at = text.find(ENDING); at != text.npos; at = text.find(ENDING, at + 1)) {
    const size_t place = text.rfind('%', at);
    // The digit after "%" less '1' is the index. A character below '1' wraps to a huge number, so
    // the check that follows leaves such an ending as it stands.
    const size_t index = place == text.npos ? args.size() : text[place + 1] - '1';
    if (index < args.size()) text.replace(at, ENDING.size(), args[index] == "1" ? "" : "s");
  }
  return text;
}

}  // namespace

std::string StringUtil::formatFirst(std::string text, const runtime::Value& arg) {
  text = withEndings(std::move(text), {arg.print()});
  return runtime::replaceFirst(std::move(text), "%1", arg.print());
}

std::string StringUtil::fill(std::string text, const std::vector<std::string>& args) {
  text = withEndings(std::move(text), args);
  for (size_t i = 0; i < args.size(); ++i) {
    // "%1" also matches the front of "%10", which limits the placeholders to nine.
    text = replaceAll(text, "%" + std::to_string(i + 1), args[i]);
  }
  return text;
}

std::string StringUtil::getNumStringCommas(double number) {
  static const std::regex beforeComma(regExpNum);
  // In 1234567 the 1 has six digits after it and the 4 has three, so a comma follows each of these
  // two.
  return std::regex_replace(runtime::toText(number), beforeComma, "$&,");
}

std::string StringUtil::decimalFormat(const std::string& pattern, int32_t number) {
  const std::string text = runtime::toText(number);
  return text.size() >= pattern.size() ? text
                                       : pattern.substr(0, pattern.size() - text.size()) + text;
}

namespace {

bool isLineEnd(char16_t c) {
  return c == '\n' || c == '\r' || c == 0x2028 || c == 0x2029;
}

// The same characters as \s in ECMAScript; each fits in one UTF-16 unit.
bool isSpace(char16_t c) {
  return isLineEnd(c) || (c >= '\t' && c <= '\r') || c == ' ' || c == 0xA0 || c == 0x1680 ||
         (c >= 0x2000 && c <= 0x200A) || c == 0x202F || c == 0x205F || c == 0x3000 || c == 0xFEFF;
}

}  // namespace

std::vector<std::string> StringUtil::split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
    parts.emplace_back(text.substr(0, end));
  }
  parts.emplace_back(text);
  return parts;
}

std::string StringUtil::trim(const std::string& text) {
  const std::u16string units = runtime::toUtf16(text);
  std::u16string kept;
  size_t i = 0;
  // In "a  \n  b" the blanks after a are skipped up to the line end. The line end is then kept, as
  // backing off leaves nothing to skip, and the blanks after it go as the start of a line, which
  // leaves "a\nb".
  while (i < units.size()) {
    size_t end = i;
    while (end < units.size() && isSpace(units[end])) ++end;
    const bool startsLine = i == 0 || isLineEnd(units[i - 1]);
    // Inside a line, white space goes only up to the last line end of its run.
    if (!startsLine && end < units.size()) {
      while (end > i && !isLineEnd(units[end])) --end;
    }
    if (end > i) {
      i = end;
    } else {
      kept += units[i++];
    }
  }
  return runtime::toUtf8(kept);
}

int32_t StringUtil::searchIgnoreCase(const std::string& text, const std::string& pattern) {
  std::smatch match;
  if (!std::regex_search(text, match, std::regex(pattern, std::regex::icase))) return -1;
  // position() counts bytes: in "äB", "b" is found at byte 2, but ä is one unit, so the answer is
  // 1.
  return runtime::utf16Length(std::string_view(text).substr(0, match.position()));
}

std::string StringUtil::replaceAll(std::string_view text, std::string_view search,
                                   std::string_view replacement) {
  std::string result;
  if (search.empty()) {
    const std::u16string units = runtime::toUtf16(text);
    for (size_t i = 0; i < units.size(); ++i) {
      if (i > 0) result += replacement;
      result += runtime::toUtf8({&units[i], 1});
    }
    return result;
  }
  size_t position = 0, found;
  while ((found = text.find(search, position)) != std::string_view::npos) {
    result += text.substr(position, found - position);
    result += replacement;
    // Goes on behind the match in the source, so a replacement that contains the search text isn't
    // replaced again.
    position = found + search.size();
  }
  return result += text.substr(position);
}

bool StringUtil::parseBoolean(std::string_view text) {
  return text == "true" || text == "TRUE" || text == "True" || text == "1";
}

// Counts breaks, not lines: "a\nb" gives 1, and a "\r\n" pair gives 2.
int32_t StringUtil::getTextNumLines(const std::string& text) {
  int32_t lines = 0;
  for (const char16_t c : runtime::toUtf16(text)) lines += c == '\r' || c == '\n' || c == 0xA0;
  return lines;
}

}  // namespace yolkmote
