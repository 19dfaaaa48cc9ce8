#pragma once

#include <string>

namespace vorel {

/// What the game decides about its texts. A control may keep state while one text is walked: the
/// code calls and skipCharacter() come in text order, after initCode() and replaceText().
class ApplicationTextControl {
 public:
  virtual ~ApplicationTextControl() = default;

  /// The text that is shown instead, inline codes included.
  virtual std::string replaceText(const std::string& text) = 0;
  virtual void initCode() = 0;
  /// The content of an inline code, empty for a closing one. True when it was the game's own.
  virtual bool setCode(const std::string& code) = 0;
  /// The code that a closing code ends. True when the control has undone it.
  virtual bool unsetCode(const std::string& code) = 0;
  /// Whether the next character is left out.
  virtual bool skipCharacter() = 0;
  virtual void playSound(const std::string& name) = 0;
  /// Draws the characters that a font lacks; empty for none.
  virtual std::string getDefaultFontName() = 0;
  /// The font that the current locale uses for a design font.
  virtual std::string convertFontName(const std::string& name) = 0;
};

}  // namespace vorel
