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
  if (hasControlLetter(name) || holdsAny(name, MARKS))
    return Words::RESPONSE_SET_PLAYERNAME_INVALID;
  if (holdsAny(name, BAD_WORDS)) return Words::RESPONSE_SET_PLAYERNAME_BAD;
  return Words::RESPONSE_SET_PLAYERNAME_CORRECT;
}

}  // namespace yolkmote::server
