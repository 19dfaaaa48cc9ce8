/*
 * Queues what a player is told beside his answer, and keeps the last text under each key until his
 * next login, so that tellIfNew can stay silent about what he knows.
 */
#include "localserver/Call.h"

#include "localserver/MasterData.h"
#include "localserver/World.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

namespace {

struct ToldTexts {
  TextMap<std::string> byKey;
  KEPT(ToldTexts, byKey)
};

}  // namespace

Call* Call::other(int32_t encodedUid) const {
  return world.find(encodedUid);
}

void Call::tell(const std::string& key, int32_t number) {
  tellText(key, runtime::toText(number));
}

void Call::tellText(const std::string& key, const std::string& text) {
  sinceLogin<ToldTexts>().byKey[key] = text;
  tellExtra(key + text);
}

// Numbers are compared as the texts that tell made of them.
void Call::tellIfNew(const std::string& key, const std::string& text) {
  const auto& told = sinceLogin<ToldTexts>().byKey;
  const auto last = told.find(key);
  if (last == told.end() || last->second != text) tellText(key, text);
}

// Leaves no trace in ToldTexts, so a later tellIfNew doesn't take the key as told.
void Call::tell(const std::string& key, const Value& value) {
  tellExtra(Value::List{key, value});
}

std::string Call::inHisLanguage(const std::string& key) const {
  return world.masterData.text(data().locale, key);
}

void refuse(const std::string& why) {
  throw std::runtime_error(why);
}

}  // namespace yolkmote::server
