#pragma once

#include "vorel/text/ApplicationTextControl.h"

namespace yolkmote {

/// What the game's texts can do beyond those of the framework: name the player, speak to him by his
/// gender, and use the faces of the current language.
///
/// "<PLAYER>" is his name. A text with both "<MALE>…</MALE>" and "<FEMALE>…</FEMALE>" is replaced
/// by the section that suits him; "@[MALE]…@[]" and "@[FEMALE]…@[]" do so within a running text.
class YolkmoteTextProcessor : public vorel::ApplicationTextControl {
 public:
  std::string replaceText(const std::string& text) override;
  void initCode() override;
  bool setCode(const std::string& code) override;
  bool unsetCode(const std::string& code) override;
  bool skipCharacter() override;
  void playSound(const std::string& name) override;
  std::string getDefaultFontName() override;
  std::string convertFontName(const std::string& name) override;

 private:
  static constexpr int32_t NONE = -1, MALE = 0, FEMALE = 1;
  /// The gender that a code opens a section for, or NONE.
  static int32_t genderOf(const std::string& code);

  int32_t gender_ = NONE;  ///< of the section that is being walked
};

}  // namespace yolkmote
