#include "localserver/rules/Names.h"

#include "data/compati/TuvServletConstants.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

using Words = TuvServletConstants;

namespace {

/// In a text these would begin markup or stand for other words.
constexpr std::string_view MARKS[] = {"@[", "<", "%"};
/// Insults, and what would pass for the game's own voice.
constexpr std::string_view BAD_WORDS[] = {"idiot", "stupid", "admin", "ばか",
                                          "バカ",  "あほ",   "運営"};

bool hasControlLetter(std::string_view name) {
  for (size_t i = 0; i < name.size(); ++i) {
    const auto byte = static_cast<uint8_t>(name[i]);
    // U+0080 to U+009F are C2 80 to C2 9F.
    const bool isUpperControl = i > 0 && name[i - 1] == '\xC2' && byte < 0xA0;
    if (byte < 0x20 || byte == 0x7F || isUpperControl) return true;
  }
  return false;
}

bool isVisible(char16_t letter) {
  // Spaces of every width, marks without any, fillers that pass for letters, and what the game's
  // faces lack: of the emoji, which are pairs, they have hearts and smileys.
  constexpr std::pair<char16_t, char16_t> BLANKS[] = {
      {0x0000, 0x0020}, {0x0060, 0x0060}, {0x007C, 0x007C}, {0x00A0, 0x00A0}, {0x00AD, 0x00AD},
      {0x034F, 0x034F}, {0x061C, 0x061C}, {0x115F, 0x1160}, {0x1680, 0x1680}, {0x17B4, 0x17B5},
      {0x180B, 0x180F}, {0x2000, 0x200F}, {0x2028, 0x202F}, {0x205F, 0x206F}, {0x2800, 0x2800},
      {0x3000, 0x3000}, {0x3164, 0x3164}, {0xD83C, 0xD83E}, {0xDC00, 0xDC92}, {0xDC9A, 0xDDFF},
      {0xDE44, 0xDFFF}, {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFB}};
  return std::ranges::none_of(
      BLANKS, [=](const auto& blank) { return letter >= blank.first && letter <= blank.second; });
}

bool holdsAny(std::string name, const auto& parts) {
  for (char& letter : name) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return std::ranges::any_of(parts, [&](auto part) { return name.find(part) != name.npos; });
}

}  // namespace

int32_t judgeName(const std::string& name) {
  const int32_t length = runtime::utf16Length(name);
  if (length > Words::PLAYERNAME_LENGTH_MAX) return Words::RESPONSE_SET_PLAYERNAME_OVER;
  if (length < Words::PLAYERNAME_LENGTH_MIN) return Words::RESPONSE_SET_PLAYERNAME_NOT_ENOUGH;
  if (hasControlLetter(name) || holdsAny(name, MARKS) ||
      std::ranges::none_of(runtime::toUtf16(name), isVisible))
    return Words::RESPONSE_SET_PLAYERNAME_INVALID;
  if (holdsAny(name, BAD_WORDS)) return Words::RESPONSE_SET_PLAYERNAME_BAD;
  return Words::RESPONSE_SET_PLAYERNAME_CORRECT;
}

}  // namespace yolkmote::server
