#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// Texts by key and locale, for layout nodes that name a key.
class DefaultLocalization {
 public:
  /// The table maps keys to maps from locale to text.
  explicit DefaultLocalization(runtime::Value table, std::string locale = "")
      : table_(std::move(table)), locale_(std::move(locale)) {}

  const std::string& locale() const { return locale_; }
  void setLocale(const std::string& locale) { locale_ = locale; }
  /// Nothing when the key has no text in the current locale.
  std::optional<std::string> getLocalizedText(std::string_view key) const;
  /// The locales of the first key; all keys are expected to have the same.
  std::vector<std::string> getLocales() const;
  std::vector<std::string> getKeys() const;

 private:
  runtime::Value table_;
  std::string locale_;
};

}  // namespace quorralbuilder
