/*
 * Looks texts up in a two-level table, key first and locale second, and reads the list of locales
 * off the first key alone.
 */
#include "quorralbuilder/engine/localization/DefaultLocalization.h"

namespace quorralbuilder {

namespace {
std::vector<std::string> keysOf(const runtime::Value& map) {
  std::vector<std::string> keys;
  if (!map.isMap()) return keys;
  for (const auto& [key, value] : map.asMap()) keys.push_back(key);
  return keys;
}
}  // namespace

std::optional<std::string> DefaultLocalization::getLocalizedText(std::string_view key) const {
  const runtime::Value& texts = table_[key];
  // An empty locale, which is the default, answers nothing even when the table has the key.
  if (locale_.empty() || !texts.has(locale_)) return std::nullopt;
  return texts[locale_].toText();
}

std::vector<std::string> DefaultLocalization::getLocales() const {
  const auto keys = getKeys();
  return keys.empty() ? keys : keysOf(table_[keys.front()]);
}

std::vector<std::string> DefaultLocalization::getKeys() const {
  return keysOf(table_);
}

}  // namespace quorralbuilder
