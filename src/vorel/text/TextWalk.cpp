#include "vorel/text/TextWalk.h"

#include "platform/runtime/Text.h"
#include "vorel/text/PartialBitmapFont.h"

namespace vorel {

namespace {

constexpr int32_t MARK_SHIFTS[] = {21, 37};

bool isThaiMark(char16_t unit) {
  return unit == 0x0E31 || (unit >= 0x0E34 && unit <= 0x0E3A) || (unit >= 0x0E47 && unit <= 0x0E4E);
}

bool isPair(std::u16string_view text, size_t at) {
  return text[at] >> 10 == 0x36 && at + 1 < text.size() && text[at + 1] >> 10 == 0x37;
}

}  // namespace

TextCharacter characterAt(std::u16string_view text, size_t at) {
  TextCharacter character{text[at], 1};
  if (isPair(text, at)) {
    character = {0x10000u + ((text[at] & 0x3FFu) << 10) + (text[at + 1] & 0x3FFu), 2};
  }
  if (!PartialBitmapFont::checkCombine) return character;

  const size_t first = at + character.length;
  size_t end = first;
  while (end < text.size() && isThaiMark(text[end])) ++end;
  character.length = end - at;
  // More marks than two are no syllable: the character stands without them.
  if (end - first <= std::size(MARK_SHIFTS)) {
    for (size_t i = first; i < end; ++i)
      character.key |= static_cast<uint64_t>(text[i]) << MARK_SHIFTS[i - first];
  }
  return character;
}

std::string characterText(uint64_t key) {
  const char32_t base = baseOf(key);
  std::u16string units;
  if (base >= 0x10000) units += static_cast<char16_t>(0xD7C0 + (base >> 10));
  units += static_cast<char16_t>(base >= 0x10000 ? 0xDC00 | (base & 0x3FF) : base);
  for (const int32_t shift : MARK_SHIFTS) {
    if (const auto mark = static_cast<char16_t>(key >> shift)) units += mark;
  }
  return runtime::toUtf8(units);
}

size_t inlineCodeLength(std::u16string_view text, size_t at) {
  if (text[at] != '@' || at + 1 >= text.size() || text[at + 1] != '[') return 0;
  const size_t end = text.find(u']', at + 2);
  return end == std::u16string_view::npos ? 0 : end + 1 - at;
}

}  // namespace vorel
