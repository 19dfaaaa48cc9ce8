// Moving an account to another phone.
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

namespace {

struct Takeover {
  std::string code;      ///< empty: none issued
  std::string password;  ///< its hash
  bool used = false;     ///< the account has a new installation id, which has not logged in yet
  KEPT(Takeover, code, password, used)
};

std::string hash(const std::string& code, const std::string& password) {
  const std::string text = code + password;
  return runtime::toHex(runtime::sha256({text.begin(), text.end()}));
}

std::string newCode() {
  static constexpr std::string_view LETTERS = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
  std::string code;
  for (const uint8_t byte : runtime::randomBytes(Words::TAKEOVER_CODE_LENGTH)) {
    code += LETTERS[byte % LETTERS.size()];
  }
  return code;
}

bool isPassword(const std::string& text) {
  return std::ssize(text) >= Words::TAKEOVER_PASSWORD_LENGTH_MIN &&
         std::ssize(text) <= Words::TAKEOVER_PASSWORD_LENGTH_MAX &&
         std::ranges::all_of(text,
                             [](uint8_t letter) { return letter < 0x80 && std::isalnum(letter); });
}

/// A new password keeps the code, which the player may have written down.
Value issueCode(Call& call) {
  require(isPassword(call.text()), "no takeover password");
  Takeover& takeover = call.kept<Takeover>();
  if (takeover.code.empty()) takeover.code = newCode();
  takeover.password = hash(takeover.code, call.text());
  return takeover.code;
}

Value checkCode(Call& call) {
  const std::string& code = call.kept<Takeover>().code;
  return code.empty() ? Value() : Value(code);
}

/// The code goes on giving the same id until that has logged in: the answer may get lost.
Value takeOver(World& world, const Form& form) {
  // Codes have capitals only, and are often typed from paper.
  std::string code = form.field(Words::REQUEST_PARAM_TAKEOVER);
  std::ranges::transform(code, code.begin(), [](uint8_t letter) { return std::toupper(letter); });
  const std::string password = hash(code, form.field(Words::REQUEST_PARAM_TAKEOVER_PASSWORD));
  for (Call* owner : world.everybody()) {
    Takeover& takeover = owner->kept<Takeover>();
    if (takeover.code != code || takeover.password != password) continue;
    if (owner->player.uiid == form.field(Words::REQUEST_PARAM_UIID)) {
      return Value::List{Words::TAKEOVER_RESPONSE_CODE_PUBLISHED_SAME_UIID};
    }
    if (!std::exchange(takeover.used, true)) owner->player.uiid = runtime::randomUuid();
    return Value::List{Words::TAKEOVER_RESPONSE_SUCCESS, owner->player.uiid};
  }
  return Value::List{Words::TAKEOVER_RESPONSE_INVALID_CODE};
}

void arrive(Call& call) {
  if (call.kept<Takeover>().used) call.kept<Takeover>() = {};
}

}  // namespace

void takeoverTopic(Topic& topic) {
  topic.answer(Words::GENERAL_REQUEST_TAKEOVER_CODE, issueCode);
  topic.answer(Words::GENERAL_CHECK_TAKEOVER_CODE, checkCode);
  topic.servlet("takeover", takeOver);
  topic.before(Topic::LOGIN, arrive);
}

}  // namespace yolkmote::server
