#pragma once

#include <memory>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Faces.h"
#include "vorel/text/Glyph.h"

namespace vorel {

using runtime::Ptr;

/// How the glyphs of a font are drawn.
struct GlyphStyle {
  std::string face, defaultFace;  ///< the default one draws what the face lacks
  int32_t size = 0;
  bool bold = false, highQuality = false;
  std::optional<runtime::Glow> outline;
};

/// A texture on which the glyphs of many fonts lie. Each is drawn once and stays while the page
/// lives.
class GlyphPage : public std::enable_shared_from_this<GlyphPage> {
 public:
  explicit GlyphPage(int32_t side);

  /// A page with all these characters (see TextCharacter) in one style, drawn where they were not
  /// there yet. Lasting fonts get pages of their own, since they would keep the others' alive.
  static Ptr<GlyphPage> provide(const GlyphStyle& style,
                                const std::unordered_set<uint64_t>& characters, bool lasting);
  /// Lets the pages go that no font holds.
  static void dropUnused();

  int32_t side() const { return bitmap_->width(); }
  const Ptr<quorral::Texture>& texture();
  /// The glyphs of a style, by character. One that found no room is missing.
  const std::unordered_map<uint64_t, Glyph>& glyphsOf(const GlyphStyle& style);

 private:
  bool addAll(const GlyphStyle& style, const std::unordered_set<uint64_t>& characters);
  bool place(Glyph& glyph, const runtime::Bitmap& drawing);

  Ptr<runtime::Bitmap> bitmap_;
  Ptr<quorral::Texture> texture_;
  std::unordered_map<std::string, std::unordered_map<uint64_t, Glyph>> glyphs_;
  int32_t x_ = 0, rowTop_ = 0, rowHeight_ = 0;  ///< where the next glyph goes
};

}  // namespace vorel
