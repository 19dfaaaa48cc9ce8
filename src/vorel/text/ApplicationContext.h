#pragma once

#include <string>

#include "vorel/text/ApplicationTextControl.h"

namespace vorel {

/// Asks the game's text control on behalf of the text classes. Without one, texts and font names
/// stay as they are.
class ApplicationContext {
 public:
  /// Stays owned by the caller, who takes it out with null before it goes.
  static void setApplicationTextControl(ApplicationTextControl* control);

  static std::string replaceText(const std::string& text);
  static void initCode();
  static bool setCode(const std::string& code);
  static bool unsetCode(const std::string& code);
  static bool skipCharacter();
  static void playSound(const std::string& name);
  static std::string getDefaultFontName();
  static std::string getFontName(const std::string& name);

  /// Whether the glyphs of a font are moved to the height of the other fonts' glyphs.
  static bool isNeedCheckPositionFont(const std::string& fontName);
  /// Whether lines break at any wide character and not only at spaces.
  static bool needCheckMultiByteChar();
};

}  // namespace vorel
