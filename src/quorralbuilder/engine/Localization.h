#pragma once

#include <string>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// Texts by key and locale, for layout nodes that name a key.
class Localization {
 public:
  /// The table maps keys to maps from locale to text.
  explicit Localization(runtime::Value table, std::string locale = "")
      : table_(std::move(table)), locale_(std::move(locale)) {}

  const std::string& locale() const { return locale_; }
  void setLocale(const std::string& locale) { locale_ = locale; }
  /// The key itself when it has no text in the current locale.
  std::string getLocalizedText(const std::string& key) const {
    return table_[key][locale_].toText(key);
  }

 private:
  runtime::Value table_;
  std::string locale_;
};

}  // namespace quorralbuilder
