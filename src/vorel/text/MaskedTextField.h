#pragma once

#include <optional>

#include "vorel/text/GlyphTextField.h"

namespace vorel {

/// Hides its glyphs after each layout; they are shown and hidden one by one. An index counts the
/// UTF-16 units of the text with its inline codes, and means nothing where no glyph begins.
class MaskedTextField : public GlyphTextField {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  using GlyphTextField::GlyphTextField;
  void dispose() override;
  void setText(const std::string& text) override;

  /// What is to be shown before the first layout is shown by it.
  void showCharAt(int32_t index);
  void hideCharAt(int32_t index);
  void showCharAll();
  void hideCharAll();

  /// For tweens: each new value shows the glyph of that index, one below 0 hides all.
  double showPos() const { return position_; }
  void setShowPos(double position);
  /// The middle of the glyph of that index, or of the next one.
  std::optional<quorral::Point> getCharPoint(int32_t index) const;

  void updateValuesFrom(const ColorTextField& from) override;

 protected:
  void drawGlyphs(bool isNew) override;

 private:
  static constexpr int32_t ALL = -1;

  void setVisibleAt(int32_t index, bool visible);
  void setVisibleAll(bool visible);
  void applyRequests();

  int32_t position_ = 0;
  std::vector<int32_t> requests_;  ///< indices to be shown, or ALL
};

}  // namespace vorel
