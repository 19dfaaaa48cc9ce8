/*
 * Keeps a visible flag on each placed glyph and draws the ones that have it set. While there is no
 * layout, requests to show are queued; drawGlyphs() applies them right after the layout, once the
 * glyphs are hidden. With a layout, the flags change at once and only a new drawing is asked for.
 */
#include "vorel/text/MaskedTextField.h"

#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"

namespace vorel {

const runtime::ClassInfo& MaskedTextField::classInfo() {
  using F = MaskedTextField;
  static const runtime::ClassInfo info =
      runtime::Describe<F>("vorel.text.MaskedTextField", GlyphTextField::classInfo())
          .property("showPos", &F::showPos, &F::setShowPos);
  return info;
}

void MaskedTextField::dispose() {
  GlyphTextField::dispose();
  requests_.clear();
}

void MaskedTextField::setText(const std::string& text) {
  // Queued indices belong to the old text, so showCharAt() has to be called after setText().
  requests_.clear();
  GlyphTextField::setText(text);
}

void MaskedTextField::showCharAt(int32_t index) {
  if (hasLayout()) return setVisibleAt(index, true);
  requests_.push_back(index);
  requestDrawing();
}

void MaskedTextField::hideCharAt(int32_t index) {
  setVisibleAt(index, false);
}

void MaskedTextField::showCharAll() {
  if (hasLayout()) return setVisibleAll(true);
  requests_.push_back(ALL);
  requestDrawing();
}

void MaskedTextField::hideCharAll() {
  setVisibleAll(false);
}

void MaskedTextField::setVisibleAt(int32_t index, bool visible) {
  for (CharLocationInfo& info : glyphs_) {
    if (info.idx == index) info.visible = visible;
  }
  requestDrawing();
}

void MaskedTextField::setVisibleAll(bool visible) {
  for (CharLocationInfo& info : glyphs_) info.visible = visible;
  requestDrawing();
}

void MaskedTextField::setShowPos(double position) {
  const int32_t index = runtime::toInt(position);
  // Steps of a tween that come to the same index end here. A jump from 3 to 6 shows glyph 6 alone
  // and leaves 4 and 5 as they were.
  if (index == position_) return;
  position_ = index;
  if (index < 0) {
    hideCharAll();
  } else {
    showCharAt(index);
  }
}

std::optional<quorral::Point> MaskedTextField::getCharPoint(int32_t index) const {
  for (const CharLocationInfo& info : glyphs_) {
    // Relies on the glyphs being in rising order of idx: with 0, 1 and 5, index 3 finds the glyph
    // at 5. Past the last one there is no point.
    if (info.idx >= index) return quorral::Point{info.x + fontSize() / 2, info.y + fontSize() / 2};
  }
  return std::nullopt;
}

void MaskedTextField::drawGlyphs(bool isNew) {
  if (isNew) applyRequests();
  show();
}

void MaskedTextField::applyRequests() {
  if (VorelGlobal::isBuilderMode()) {
    // In builder mode the glyphs keep the flags from the layout, and the queue is left alone.
    position_ = numGlyphs();
    return;
  }
  // Matches the hidden state, so that a following showPos of 0 counts as a change.
  position_ = -1;
  setVisibleAll(false);
  for (const int32_t index : std::exchange(requests_, {})) {
    if (index == ALL) {
      setVisibleAll(true);
      position_ = numGlyphs();
    } else {
      setVisibleAt(index, true);
    }
  }
}

void MaskedTextField::updateValuesFrom(const ColorTextField& from) {
  GlyphTextField::updateValuesFrom(from);
  // The layout has to be there before the flags are copied, since a later one would hide the
  // glyphs again.
  recomposeIfNeeded();
  const auto* masked = dynamic_cast<const MaskedTextField*>(&from);
  if (!masked) return;
  // Flags are matched by place in the list: with 5 and 8 glyphs, the first 5 are copied.
  const size_t both = std::min(glyphs_.size(), masked->glyphs_.size());
  for (size_t i = 0; i < both; ++i) glyphs_[i].visible = masked->glyphs_[i].visible;
  requestDrawing();
}

}  // namespace vorel
