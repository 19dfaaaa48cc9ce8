#pragma once

#include "platform/runtime/Later.h"
#include "vorel/text/ColorTextField.h"

namespace vorel {

/// Shows its text glyph by glyph, as if it were being typed. A new text shows nothing until it is
/// started. Speeds are in glyphs a second; inline codes may change them and add waits.
class TypingTextField : public ColorTextField {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  using ColorTextField::ColorTextField;
  void dispose() override;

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
  void setSoundEffectName(const std::string& name) { sound_ = name; }
  /// The glyph that was typed last; empty for none.
  std::string getTypingWord() const;
  /// The ticks of waiting before the next glyph.
  int32_t getTypingWaitCount() const;

  void updateValuesFrom(const ColorTextField& from) override;
  /// The field keeps its size.
  void setAutoSize(const std::string&) override {}

 protected:
  void composeText() override;

 private:
  void advance();
  void forgetLayout();
  void draw();

  double baseSpeed_ = 4;         ///< glyphs a second
  double speed_ = 4 * 0.001;     ///< glyphs a millisecond
  Ptr<PartialBitmapFont> font_;  ///< of the layout
  std::vector<CharLocationInfo> glyphs_;
  bool hasLayout_ = false, glyphsOnly_ = false;
  bool typing_ = false, active_ = false, listening_ = false;
  int32_t shown_ = 0, ticks_ = 0, nextWait_ = 0;
  uint32_t lastCount_ = 0;
  runtime::Later<void()> done_;
  std::string sound_;
};

}  // namespace vorel
