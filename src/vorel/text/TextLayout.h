#pragma once

#include <string_view>

#include "vorel/text/PartialBitmapFont.h"

namespace vorel {

/// Lays one text out with a font. Inline codes are read once, at the construction; what remains is
/// a row of glyphs and line feeds that is broken into lines, for auto-scaling again at each size.
class TextLayout {
 public:
  TextLayout(const PartialBitmapFont& font, const std::string& text, quorral::TextFormat& format,
             double typingSpeed);

  std::vector<CharLocationInfo> fit(double width, double height, bool autoScale);
  /// What the fitted lines take by their advances and heights, with the margin that keeps the
  /// longest from being broken.
  quorral::Rectangle room() const;

 private:
  struct Line {
    size_t begin, end;  ///< of the glyphs
    size_t next;        ///< where the next line begins
    double top;
    double scale = 0;       ///< the largest of its glyphs; 0 for an empty line
    bool isFitting = true;  ///< false when not even its first glyph has room
  };

  void readText(const std::string& text, double typingSpeed);
  bool breakIntoLines();
  Line fillLine(size_t begin, double top);
  void breakLine(Line& line, size_t overflowing, size_t space) const;
  double widthOf(const Line& line) const;
  double offsetOf(const Line& line) const;
  double linesHeight() const;
  double linesTop() const;
  std::vector<CharLocationInfo> place() const;
  bool isWide(size_t index) const;
  double advanceOf(const CharLocationInfo& glyph) const;
  double scaleOf(const CharLocationInfo& glyph) const;

  const PartialBitmapFont& font_;
  quorral::TextFormat& format_;
  const bool breaksAtWide_;               ///< and not only at spaces
  std::vector<CharLocationInfo> glyphs_;  ///< without a glyph for a line feed
  std::vector<Line> lines_;

  // Of the current pass. Auto-scaled texts are laid out at the font's own size and scaled as a
  // whole; all lengths are in the unit of the layout.
  bool autoScale_ = false;
  double unit_ = 1;       ///< pixels
  double baseScale_ = 1;  ///< of glyphs outside any scale code
  double width_ = 0, height_ = 0, wrapWidth_ = 0;
};

}  // namespace vorel
