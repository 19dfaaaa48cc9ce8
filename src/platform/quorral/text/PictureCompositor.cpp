/*
 * Turns a text into a single bitmap and adds it to the container as an image. The text is first
 * broken into lines at the display's pixel density, then measured, made smaller until it fits if
 * that is asked for, and drawn. Breaking, measuring and drawing are in pixels, while the box, the
 * image's position and the answer are in points.
 */
#include "platform/quorral/text/PictureCompositor.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Image.h"
#include "platform/runtime/Faces.h"
#include "platform/runtime/Text.h"

namespace quorral {

namespace {

constexpr double MOST_PIXELS = 4096;

// The part of the free room that goes before the content: 0 for "left", "top" and any unknown
// word.
double share(const std::string& align) {
  if (align == "center") return 0.5;
  return align == "right" || align == "bottom" ? 1 : 0;
}

/// A text in lines, all in pixels.
class Lines {
 public:
  Lines(const std::string& text, const TextFormat& format, double size, double scale, double width)
      : spacing_(format.letterSpacing() * scale), width_(width) {
    style_ = {.face = format.font(),
              .size = size * scale,
              .color = 0xFF000000 | format.color(),
              .bold = format.bold(),
              .antiAlias = runtime::AntiAlias::Advanced,
              .fallback = true};
    // Rounded up, so that each line begins at a whole pixel. Negative leading moves the lines
    // closer together.
    lineHeight_ =
        std::ceil(runtime::faces::measure("Ag", style_).height + format.leading() * scale);
    std::u16string line;
    for (const char16_t unit : runtime::toUtf16(text)) {
      // Only '\n' ends a line, so "a\r\nb" gives two lines; a text that ends in '\n' gets an empty
      // last one.
      if (unit == '\r') continue;
      if (unit == '\n') {
        wrap(line);
        line.clear();
      } else {
        line += unit;
      }
    }
    wrap(line);
  }

  double width() const {
    double widest = 0;
    for (const auto& line : lines_) widest = std::max(widest, widthOf(line));
    return widest;
  }
  double height() const { return lineHeight_ * static_cast<double>(lines_.size()); }

  Ptr<runtime::Bitmap> draw(double horizontalShare, bool underline) const {
    const auto side = [](double size) {
      return static_cast<int32_t>(std::ceil(std::clamp(size, 1.0, MOST_PIXELS)));
    };
    auto bitmap = std::make_shared<runtime::Bitmap>(side(width()), side(height()));
    double y = 0;
    for (const auto& line : lines_) {
      // With a widest line of 200 pixels, a centred line of 120 begins at (200 - 120) * 0.5 = 40.
      const double x = (width() - widthOf(line)) * horizontalShare;
      drawLine(*bitmap, x, y, line);
      if (underline) {
        const double thickness = std::max(std::round(style_.size / 16), 1.0);
        bitmap->fill({static_cast<int32_t>(x), static_cast<int32_t>(y + style_.size * 0.95),
                      static_cast<int32_t>(widthOf(line)), static_cast<int32_t>(thickness)},
                     style_.color);
      }
      y += lineHeight_;
    }
    return bitmap;
  }

 private:
  // Greedy: a line grows until the next unit would pass width_, then ends at the last possible
  // break, or right before that unit if there is none. If four letters fit, "aa bb" passes the
  // limit at its last b and becomes "aa " and "bb". A space never starts a new line by itself, and
  // each line keeps at least one unit unless the text is empty.
  void wrap(const std::u16string& text) {
    size_t start = 0, lastBreak = 0;
    for (size_t i = 1; i < text.size(); ++i) {
      if (text[i - 1] == ' ' || runtime::mayBreak(text[i - 1], text[i])) lastBreak = i;
      if (text[i] == ' ' || widthOf(text.substr(start, i + 1 - start)) <= width_) continue;
      const size_t end = lastBreak > start ? lastBreak : i;
      lines_.push_back(text.substr(start, end - start));
      start = end;
    }
    lines_.push_back(text.substr(start));
  }

  double widthOf(const std::u16string& line) const {
    // Spacing counts for each UTF-16 unit, the last one included.
    return runtime::faces::measure(runtime::toUtf8(line), style_).width +
           spacing_ * static_cast<double>(line.size());
  }

  void drawLine(runtime::Bitmap& bitmap, double x, double y, const std::u16string& line) const {
    if (spacing_ == 0) return runtime::faces::draw(bitmap, x, y, runtime::toUtf8(line), style_);
    for (size_t i = 0; i < line.size(); ++i) {
      // Units from 0xD800 to 0xDBFF open a surrogate pair (0xD83D >> 10 is 0x36); both halves must
      // be drawn in one call to give a character.
      const bool pair = line[i] >> 10 == 0x36 && i + 1 < line.size();
      const double left = x + widthOf(line.substr(0, i));
      runtime::faces::draw(bitmap, left, y, runtime::toUtf8(line.substr(i, pair ? 2 : 1)), style_);
      i += pair;
    }
  }

  runtime::TextStyle style_;
  double spacing_, width_;
  double lineHeight_ = 0;
  std::vector<std::u16string> lines_;
};

}  // namespace

Rectangle PictureCompositor::fillMeshes(DisplayObjectContainer& meshes, double width, double height,
                                        const std::string& text, const TextFormat& format,
                                        const TextOptions& options) {
  if (text.empty() || width <= 0 || height <= 0) return {};
  const Display* display = Display::ifCurrent();
  const double scale = display ? display->pixelsPerPoint() : 1;
  const double lineWidth =
      options.wordWrap ? width * scale : std::numeric_limits<double>::infinity();
  double size = format.size();
  // Whatever is higher than the box needs no trial.
  const double highest = std::max(height - std::min(format.leading(), 0.0), 1.0);
  // Whole steps only: 50 in a box of 30 starts at 30, and 30.5 starts at 29.5.
  if (options.autoScale && size > highest) size -= std::ceil(size - highest);
  Lines lines(text, format, size, scale, lineWidth);
  // Each trial breaks the lines anew, since smaller letters wrap elsewhere. It ends at a size of 1
  // or less even if the text is still too large.
  while (options.autoScale && size > 1 &&
         (lines.width() > width * scale || lines.height() > height * scale)) {
    lines = Lines(text, format, --size, scale, lineWidth);
  }
  const auto picture =
      Texture::fromBitmap(lines.draw(share(format.horizontalAlign()), format.underline()), scale);
  const auto image = meshes.addChild(std::make_shared<Image>(picture));
  // A picture larger than the box gives a negative difference, so a centred one sticks out on both
  // sides.
  image->setX((width - picture->width()) * share(format.horizontalAlign()));
  image->setY((height - picture->height()) * share(format.verticalAlign()));
  // Taken before the slant, which therefore adds nothing to the room that is reported.
  const Rectangle room = image->bounds();
  // Leans to the right on its lower edge.
  if (format.italic()) {
    image->setPivotY(picture->height());
    // Makes up for the pivot, so that the lower edge stays where it was.
    image->setY(image->y() + picture->height());
    image->setSkewX(0.2);
  }
  return room;
}

}  // namespace quorral
