#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace runtime {

/// The number in its shortest form: "24", "0.5", "1e+21"; "NaN", "Infinity".
std::string toText(double number);
std::string toText(int32_t number);
std::string toText(uint32_t number);
std::string toText(int64_t number);
std::string toText(bool truth);

/// Cuts toward zero; what is no number or too large for an int gives 0.
int32_t toInt(double number);
/// The number at the start of the text, or 0.
int32_t toInt(std::string_view text);
/// The number that the whole text spells, or NaN.
double toNumber(std::string_view text);

/// UTF-8 to UTF-16 and back; broken sequences become U+FFFD. Lengths and line breaks count in
/// UTF-16 units, everything else stays UTF-8.
std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);
int32_t utf16Length(std::string_view text);

/// Whether a line may end between two characters where no blank stands, in scripts that have none.
bool mayBreak(char16_t before, char16_t after);
/// Thai has no blanks between words, but a vowel that is written first begins a syllable.
constexpr bool isThaiOnset(char32_t c) {
  return c >= 0xE40 && c <= 0xE44;
}
/// Only where it occurs first, if it does.
std::string replaceFirst(std::string text, std::string_view search, std::string_view replacement);

}  // namespace runtime
