#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "vorel/text/ApplicationContext.h"

namespace vorel {

/// A character as fonts hold it. The key packs a code point and up to two marks joined to it.
struct TextCharacter {
  uint64_t key;
  size_t length;  ///< UTF-16 units, with all its marks
};
TextCharacter characterAt(std::u16string_view text, size_t at);
std::string characterText(uint64_t key);
constexpr bool isLineFeed(uint64_t key) {
  return key == '\n' || key == '\r';
}
/// The character without its marks.
constexpr char32_t baseOf(uint64_t key) {
  return static_cast<char32_t>(key & 0x1FFFFF);
}

/// The length of the inline code "@[…]" that begins there; 0 for ordinary text, which an "@[" that
/// is never closed is too.
size_t inlineCodeLength(std::u16string_view text, size_t at);

/// Walks a text that went through the text control: calls onCode(content) for every inline code and
/// onCharacter(index), which answers the next index, for every character that is not hidden.
template <class OnCode, class OnCharacter>
void walkText(std::u16string_view text, OnCode onCode, OnCharacter onCharacter) {
  for (size_t i = 0; i < text.size();) {
    if (const size_t length = inlineCodeLength(text, i)) {
      onCode(text.substr(i + 2, length - 3));
      i += length;
    } else if (ApplicationContext::skipCharacter()) {
      ++i;
    } else {
      i = onCharacter(i);
    }
  }
}

}  // namespace vorel
