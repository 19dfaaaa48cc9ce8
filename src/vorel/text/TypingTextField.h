#pragma once

#include "vorel/text/GlyphTextField.h"

namespace vorel {

/// Shows its text glyph by glyph, as if it were being typed. A new text shows nothing until it is
/// started. Speeds are in glyphs a second; inline codes may change them and add waits.
class TypingTextField : public GlyphTextField {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  using GlyphTextField::GlyphTextField;

  void setText(const std::string& text) override;
  void addText(const std::string& text);

  /// Types from the start. A speed of 0 is the field's own, a negative one shows all at once.
  /// The callback comes one frame after the last glyph.
  void startText(double speed = 0, runtime::Later<void()> callback = {});
  /// Goes on after the glyphs that are shown.
  void restartText(double speed = 0, runtime::Later<void()> callback = {});
  void stopText() { typing_ = false; }
  bool getTyping() const { return typing_; }
  void setTyping(bool typing) { typing_ = typing; }

  double typingSpeed() const { return baseSpeed_; }
  void setTypingSpeed(double speed);
  /// What the text control plays at each step; empty for nothing.
  void setSoundEffectName(const std::string& name) { sound_ = name; }
  /// The glyph that was typed last; empty when there is none.
  std::string getTypingWord() const;
  /// The ticks of waiting before the next glyph.
  int32_t getTypingWaitCount() const;

  void updateValuesFrom(const ColorTextField& from) override;

 protected:
  void drawGlyphs(bool isNew) override;
  double glyphSpeed() const override { return baseSpeed_; }

 private:
  void advance();
  void count(uint32_t elapsed);

  double baseSpeed_ = 4;
  double speed_ = 0.004;  ///< of the run, in glyphs a millisecond
  bool typing_ = false;
  bool active_ = false;  ///< started, and the end not told yet
  bool listening_ = false;
  // A tick is the time of one glyph; waits are in ticks as well.
  int32_t shown_ = 0, ticks_ = 0, nextWait_ = 0;
  uint32_t lastCount_ = 0;
  runtime::Later<void()> done_;
  std::string sound_;
};

}  // namespace vorel
