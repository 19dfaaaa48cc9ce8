#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "platform/quorral/text/TextField.h"
#include "vorel/text/CharLocationInfo.h"

namespace vorel {

using runtime::Ptr;

class ColorTextField;
class GlyphPage;

struct FontOptions {
  bool bold = false;
  bool outline = false;
  uint32_t outlineColor = 0;   ///< 0xRRGGBB
  double outlineStrength = 0;  ///< 0 takes one that suits the size
  double outlineBlur = 3.5;
  std::string charSet;  ///< empty for PartialBitmapFont::ALPHE_NUMERIC
  bool highQuality = false;
};

/// A font that holds just the characters it was made for. Their pictures lie on atlas pages that
/// the fonts share, all those of one font on the same page.
class PartialBitmapFont : public quorral::TextCompositor {
 public:
  /// Printable ASCII without the backquote and the vertical bar.
  static constexpr const char* ALPHE_NUMERIC =
      " ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz1234567890-=_+[]{};':\\\",./"
      "<>?~!@#$%^&*()";
  static constexpr const char* NUMERIC = "0123456789";

  static Ptr<PartialBitmapFont> createFont(const std::string& font, int32_t size,
                                           const FontOptions& options = {});
  /// The same in the look of a text field, which then uses the font.
  static Ptr<PartialBitmapFont> createAndRegisterBitmapFont(ColorTextField& field,
                                                            const std::string& charSet);
  static void unregisterBitmapFont(PartialBitmapFont& font, bool dispose = false);
  /// The run-time font of that name; null when there is none or it is disposed.
  static Ptr<PartialBitmapFont> find(const std::string& name);

  /// Drops the atlas pages that no font uses any more.
  static void disposeKeepBitmapData();

  /// Draw with the game's faces and not with the machine's.
  static inline bool useEmbed = true;
  /// Join Thai vowel and tone marks to the character before them.
  static inline bool checkCombine = false;
  /// For every font made from now on.
  static inline bool forceHighQuality = false;

  const std::string& name() const { return name_; }
  void setName(const std::string& name) { name_ = name; }
  double size() const { return size_; }  ///< also the height of a line
  /// Null for a character that the font wasn't made for.
  const Glyph* getChar(uint64_t key) const;
  /// Whether there is a glyph for every character of a text without inline codes.
  bool holds(const std::string& plainText) const;
  /// What every glyph's advance is corrected by, since outlines may overlap.
  int32_t outlineAdjustment() const { return outlineAdjustment_; }
  bool onelineMode() const { return onelineMode_; }
  void setOnelineMode(bool oneline) { onelineMode_ = oneline; }
  int32_t letterSpacing() const { return letterSpacing_; }
  void setLetterSpacing(int32_t spacing) { letterSpacing_ = spacing; }
  /// A single line feed at the start of a line does not count.
  bool ignoreHeadLinefeed() const { return ignoreHeadLinefeed_; }
  void setIgnoreHeadLinefeed(bool ignore) { ignoreHeadLinefeed_ = ignore; }

  void dispose();
  bool isDisposed() const { return !page_; }

  /// Lays a text out in a box. Auto-scaling lowers the size of the format, which keeps it.
  /// `lines` gets the room that the text takes.
  std::vector<CharLocationInfo> layoutText(double width, double height, const std::string& text,
                                           quorral::TextFormat& format,
                                           const quorral::TextOptions& options,
                                           double typingSpeed = 0,
                                           quorral::Rectangle* lines = nullptr) const;
  /// Makes the container show the visible ones of the first `count` glyphs; of all when it is
  /// negative.
  void applyMeshes(quorral::DisplayObjectContainer& meshes,
                   const std::vector<CharLocationInfo>& glyphs, int32_t count = -1) const;
  quorral::Rectangle fillMeshes(quorral::DisplayObjectContainer& meshes, double width,
                                double height, const std::string& text,
                                const quorral::TextFormat& format,
                                const quorral::TextOptions& options) override;

 private:
  void appendGlyph(quorral::MeshData& data, const CharLocationInfo& info) const;

  std::string name_;
  double size_ = 0;
  std::unordered_map<uint64_t, Glyph> glyphs_;
  Ptr<GlyphPage> page_;
  int32_t outlineAdjustment_ = 0, letterSpacing_ = 0;
  bool onelineMode_ = false, ignoreHeadLinefeed_ = false;
};

}  // namespace vorel
