#pragma once

#include "vorel/text/ColorTextField.h"

namespace vorel {

/// A text field that keeps the places of its glyphs, so that it can show some of them and change
/// them without laying the text out again. It keeps the size that it was given.
class GlyphTextField : public ColorTextField {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  using ColorTextField::ColorTextField;
  void dispose() override;
  void setText(const std::string& text) override;
  void setAutoSize(const std::string&) override {}
  void setRequiresRecomposition() override;

 protected:
  void composeText() final;
  /// Draws what is to be seen with show(); `isNew` right after the text was laid out.
  virtual void drawGlyphs(bool isNew) = 0;
  /// The typing speed of glyphs outside any speed code; 0 for none.
  virtual double glyphSpeed() const { return 0; }
  /// Shows the visible ones of the first `count` glyphs; of all when it is negative.
  void show(int32_t count = -1) { font_->applyMeshes(*meshes(), glyphs_, count); }
  void forgetLayout();
  /// Asks for drawGlyphs() at the next look.
  void requestDrawing() { ColorTextField::setRequiresRecomposition(); }

  bool hasLayout() const { return font_ != nullptr; }
  int32_t numGlyphs() const { return static_cast<int32_t>(glyphs_.size()); }

  std::vector<CharLocationInfo> glyphs_;

 private:
  Ptr<PartialBitmapFont> font_;  ///< of the layout; null without one
  bool needsLayout_ = true;
};

}  // namespace vorel
