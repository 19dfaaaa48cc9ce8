#include "platform/runtime/Text.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace runtime {

namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;

/// Takes one code point off the front of `text`; at least one byte is consumed.
char32_t takeCodePoint(std::string_view& text) {
  const auto first = static_cast<unsigned char>(text[0]);
  const int length = first < 0x80       ? 1
                     : first >> 5 == 6  ? 2
                     : first >> 4 == 14 ? 3
                     : first >> 3 == 30 ? 4
                                        : 0;
  char32_t code = length == 1 ? first : length ? first & (0x7F >> length) : REPLACEMENT;
  for (int i = 1; i < length; ++i) {
    if (i >= static_cast<int>(text.size()) || (text[i] & 0xC0) != 0x80) {
      text.remove_prefix(i);
      return REPLACEMENT;
    }
    code = code << 6 | (text[i] & 0x3F);
  }
  text.remove_prefix(length ? length : 1);
  static constexpr char32_t LEAST[] = {0, 0, 0x80, 0x800, 0x10000};
  return code < LEAST[length] || code > 0x10FFFF ? REPLACEMENT : code;
}

void appendUtf8(std::string& out, char32_t code) {
  if (code < 0x80) {
    out += static_cast<char>(code);
    return;
  }
  const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
  static constexpr int LEAD[] = {0, 0xC0, 0xE0, 0xF0};
  out += static_cast<char>(LEAD[more] | code >> (6 * more));
  for (int i = more - 1; i >= 0; --i) out += static_cast<char>(0x80 | (code >> (6 * i) & 0x3F));
}

constexpr std::u16string_view NEVER_FIRST =
    u"、。，．・：；？！゛゜ヽヾゝゞ々ー’”）〕］｝〉》」』】°％‰′″℃…‥～"
    u"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.:;?!)]}%";
constexpr std::u16string_view NEVER_LAST = u"‘“（〔［｛〈《「『【([{￥＄$";

/// Characters that stand for themselves, so that a line may end beside them.
bool isWide(char16_t c) {
  return (c >= 0x2E80 && c <= 0xDFFF) || (c >= 0xF900 && c <= 0xFAFF) ||
         (c >= 0xFF00 && c <= 0xFFEF);
}

template <class Integer>
std::string integerText(Integer number) {
  char buffer[24];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}

}  // namespace

std::string toText(double number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  if (number == 0) return "0";
  const double size = std::abs(number);
  const auto format =
      size >= 1e21 || size < 1e-6 ? std::chars_format::scientific : std::chars_format::fixed;
  char buffer[64];
  std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, number, format).ptr);
  // "1e-07": to_chars writes two digits at least.
  if (const size_t zero = text.find("e-0"); zero != std::string::npos) text.erase(zero + 2, 1);
  return text;
}

std::string toText(int32_t number) {
  return integerText(number);
}
std::string toText(uint32_t number) {
  return integerText(number);
}
std::string toText(int64_t number) {
  return integerText(number);
}
std::string toText(bool truth) {
  return truth ? "true" : "false";
}

int32_t toInt(double number) {
  constexpr double least = std::numeric_limits<int32_t>::min(),
                   most = std::numeric_limits<int32_t>::max();
  return number > least - 1 && number < most + 1 ? static_cast<int32_t>(number) : 0;
}

int32_t toInt(std::string_view text) {
  while (!text.empty() && (text[0] == ' ' || text[0] == '\t' || text[0] == '\n' || text[0] == '\r'))
    text.remove_prefix(1);
  if (!text.empty() && text[0] == '+') text.remove_prefix(1);
  int32_t number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

double toNumber(std::string_view text) {
  double number = 0;
  const auto end = text.data() + text.size();
  const auto result = std::from_chars(text.data(), end, number);
  return result.ec == std::errc() && result.ptr == end ? number
                                                       : std::numeric_limits<double>::quiet_NaN();
}

std::u16string toUtf16(std::string_view text) {
  std::u16string out;
  out.reserve(text.size());
  while (!text.empty()) {
    const char32_t code = takeCodePoint(text);
    if (code < 0x10000) {
      out += static_cast<char16_t>(code);
    } else {
      out += static_cast<char16_t>(0xD7C0 + (code >> 10));
      out += static_cast<char16_t>(0xDC00 | (code & 0x3FF));
    }
  }
  return out;
}

std::string toUtf8(std::u16string_view text) {
  std::string out;
  out.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t code = text[i];
    if (code >> 10 == 0x36 && i + 1 < text.size() && text[i + 1] >> 10 == 0x37) {
      code = 0x10000 + ((code & 0x3FF) << 10) + (text[++i] & 0x3FF);
    } else if (code >> 11 == 0x1B) {
      code = REPLACEMENT;
    }
    appendUtf8(out, code);
  }
  return out;
}

int32_t utf16Length(std::string_view text) {
  int32_t units = 0;
  while (!text.empty()) units += takeCodePoint(text) < 0x10000 ? 1 : 2;
  return units;
}

bool mayBreak(char16_t before, char16_t after) {
  if (after >= 0xDC00 && after <= 0xDFFF) return false;  // the second half of a character
  if (!isWide(before) && !isWide(after) && !isThaiOnset(after)) return false;
  return NEVER_FIRST.find(after) == NEVER_FIRST.npos && NEVER_LAST.find(before) == NEVER_LAST.npos;
}

std::string replaceFirst(std::string text, std::string_view search, std::string_view replacement) {
  const size_t place = text.find(search);
  return place == text.npos ? text : text.replace(place, search.size(), replacement);
}

}  // namespace runtime
