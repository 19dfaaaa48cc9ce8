#pragma once

#include <cstdint>
#include <string>

namespace yolkmote {

/// What every room of the program may ask: which program this is, on what phone, in what language
/// and country, and how far the server's clock is ahead.
class Program {
 public:
  static void start(const std::string& version, int32_t platform);
  static const std::string& version();  ///< empty before the start
  static int32_t platform();            ///< 0 iOS, 1 Android, 2 Windows, 3 other; -1 before the start
  static bool isIos() { return platform() == 0; }
  static bool isAndroid() { return platform() == 1; }
  static bool isMobile() { return isIos() || isAndroid(); }

  // Language and country are known before the start, and stay for the next one.
  static const std::string& locale();
  /// A code has two small letters; anything else changes nothing.
  static void setLocale(const std::string& code);
  /// The game's language for one of the device, or for one that was chosen.
  static std::string localeFor(const std::string& language);
  /// Whose pictures and pages a language shows.
  static std::string resourceLocaleFor(const std::string& locale);
  static int32_t countryCode();
  static void setCountryCode(int32_t code);
  static bool isInJapan() { return countryCode() == 1; }

  static int32_t serverTimeOffsetSec();
  static void setServerTimeOffsetSec(int32_t seconds);
};

}  // namespace yolkmote
