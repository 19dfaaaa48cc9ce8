// Promotion codes: secret words that bring presents.
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

namespace {

enum Verdict { ACCEPTED = 0, UNKNOWN = -1, USED = -2, TOO_MANY_TRIES = -3, OWNED = -4 };
constexpr int32_t GUESSES = 5;

const TextMap<std::vector<ItemParam>>& promotionCodes() {
  static const TextMap<std::vector<ItemParam>> codes = {
      {"SUNNYSIDE", {money(1000), metal(10)}},
      {"NEWLOOK", {{ItemParam::KIND_AVATAR, 4, 1}}},
      {"HELLO", {}}};
  return codes;
}

struct CodeTries {
  std::set<std::string> used;
  int32_t wrong = 0;  ///< since the last pause
  int32_t pausedUntil = 0;
  KEPT(CodeTries, used, wrong, pausedUntil)
};

/// As the codes are written, however he has typed it.
std::string plain(const std::string& typed) {
  constexpr std::u16string_view BLANKS = u" \t\r\n\u00A0\u3000";
  constexpr char16_t FIRST_WIDE = 0xFF01, LAST_WIDE = 0xFF5E;
  std::u16string word = runtime::toUtf16(typed);
  word.erase(word.find_last_not_of(BLANKS) + 1);
  word.erase(0, word.find_first_not_of(BLANKS));
  for (char16_t& letter : word) {
    if (letter >= FIRST_WIDE && letter <= LAST_WIDE) letter -= FIRST_WIDE - u'!';
    if (letter >= u'a' && letter <= u'z') letter -= u'a' - u'A';
  }
  return runtime::toUtf8(word);
}

/// [verdict, new presents]
Value useCode(Call& call) {
  CodeTries& tries = call.kept<CodeTries>();
  const auto answer = [](int32_t verdict, size_t presents = 0) {
    return Value::List{verdict, static_cast<int32_t>(presents)};
  };
  keepWithin(tries.pausedUntil, MINUTE);
  if (now() < tries.pausedUntil) return answer(TOO_MANY_TRIES);
  const auto code = promotionCodes().find(plain(call.text()));
  if (code == promotionCodes().end()) {
    tries.wrong = (tries.wrong + 1) % GUESSES;
    if (tries.wrong == 0) tries.pausedUntil = now() + MINUTE;
    return answer(UNKNOWN);
  }
  const auto& [word, rewards] = *code;
  if (tries.used.contains(word)) return answer(USED);
  // What is counted can wait in the box until there is room.
  const auto isOwned = [&](const ItemParam& item) {
    return !item.hasNumber() && !hasRoom(call, item);
  };
  if (std::ranges::any_of(rewards, isOwned)) return answer(OWNED);
  tries.used.insert(word);
  for (const ItemParam& item : rewards)
    postPresent(call, item, call.inHisLanguage("server.present.code"));
  return answer(ACCEPTED, rewards.size());
}

}  // namespace

void codesTopic(Topic& topic) {
  topic.answer(Words::HOME_USE_CODE, useCode);
}

}  // namespace yolkmote::server
