#include "vorel/text/TextLayout.h"

#include <charconv>

#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {

constexpr std::u16string_view NOT_AT_LINE_START = u"、。，．,.!！)）}｝]］』」｣?？";
constexpr std::u16string_view NOT_AT_LINE_END = u"(（[{｛【「『［";
constexpr char32_t FIRST_WIDE = 255;
constexpr double LEAST_SIZE = 3;   ///< of auto-scaled texts
constexpr double BASE_SCALE = -1;  ///< stands for the base scale, which depends on the pass
constexpr size_t NONE = std::string::npos;

constexpr std::pair<const char*, uint32_t> COLOR_TABLE[] = {
    {"WHITE", 0xFFFFFFFF}, {"RED", 0xFFD90000},    {"GREEN", 0xFF00FF00},
    {"BLUE", 0xFF006DD9},  {"YELLOW", 0xFFE57200}, {"VIOLET", 0xFF5C17E5},
    {"GRAY", 0xFF666666},  {"BLACK", 0xFF4C4C4C},  {"CLEAR", 0xFF000000}};

bool isIn(std::u16string_view set, const CharLocationInfo& info) {
  const char32_t base = baseOf(info.glyph->key);
  return base < 0x10000 && set.find(static_cast<char16_t>(base)) != std::u16string_view::npos;
}

/// How much of the free room lies before an aligned text.
double shareOf(const std::string& align) {
  return align == "right" || align == "bottom" ? 1 : align == "center" ? 0.5 : 0;
}

uint32_t packColor(uint32_t alpha, uint32_t red, uint32_t green, uint32_t blue) {
  return alpha << 24 | red << 16 | green << 8 | blue;
}

/// "255,0,0" with an optional alpha at the end.
uint32_t decimalColor(std::string_view code) {
  uint32_t parts[] = {0, 0, 0, 255};
  for (uint32_t& part : parts) {
    const size_t comma = code.find(',');
    part = static_cast<uint32_t>(runtime::toInt(code.substr(0, comma)));
    if (comma == std::string_view::npos) break;
    code.remove_prefix(comma + 1);
  }
  return packColor(parts[3], parts[0], parts[1], parts[2]);
}

/// "FF0000", or "80FF0000" with the alpha in front. A pair that is no number counts 0.
uint32_t hexColor(std::string_view code) {
  uint32_t color = code.size() == 6 ? 0xFF : 0;
  for (size_t i = 0; i < code.size(); i += 2) {
    uint32_t pair = 0;
    const char* end = code.data() + i + 2;
    if (std::from_chars(code.data() + i, end, pair, 16).ptr != end) pair = 0;
    color = color << 8 | pair;
  }
  return color;
}

/// What inline codes make of the glyphs that follow.
class CodeState {
 public:
  CodeState(CharLocationInfo base) : base_(base), now_(base) {}

  const CharLocationInfo& now() const { return now_; }

  void apply(std::u16string_view content) {
    const std::string code = runtime::toUtf8(content);
    const bool isTaken = ApplicationContext::setCode(code);
    if (code.empty()) {
      if (!isTaken) close();
      return;
    }
    open_.push_back(code);
    if (!isTaken) interpret(code, content.size());
  }

 private:
  void interpret(const std::string& code, size_t length) {
    const auto named = std::find_if(std::begin(COLOR_TABLE), std::end(COLOR_TABLE),
                                    [&](const auto& entry) { return code == entry.first; });
    if (code.starts_with("SPD")) {
      now_.typingSpeed = numberAfter(code, 3);
    } else if (code.starts_with("WAIT")) {
      const double count = now_.waitCount + std::max(0.0, std::trunc(numberAfter(code, 4)));
      now_.waitCount = static_cast<int32_t>(std::min(count, MAX_WAIT));
    } else if (named != std::end(COLOR_TABLE)) {
      now_.color = named->second;
    } else if (code.starts_with("SCALE")) {
      now_.scale = std::max(0.0, numberAfter(code, 5) / 100);
    } else if (code.find(',') != std::string::npos) {
      now_.color = decimalColor(code);
    } else if (length == 6 || length == 8) {
      now_.color = code.size() == length ? hexColor(code) : 0xFF000000;
    } else if (LogService* logger = VorelGlobal::logger()) {
      // Players write such things into their names.
      logger->debug("Invalid color code in text: '" + code + "'");
    }
  }

  void close() {
    if (open_.empty()) return;
    const std::string code = std::move(open_.back());
    open_.pop_back();
    if (code.starts_with("SPD")) {
      now_.typingSpeed = base_.typingSpeed;
    } else if (code.starts_with("SCALE")) {
      now_.scale = base_.scale;
    } else if (!ApplicationContext::unsetCode(code)) {
      now_.color = base_.color;
    }
  }

  static double numberAfter(const std::string& code, size_t start) {
    const double number = runtime::toNumber(std::string_view(code).substr(start));
    return std::isfinite(number) ? number : 0;
  }

  static constexpr double MAX_WAIT = 1e9;

  const CharLocationInfo base_;
  CharLocationInfo now_;
  std::vector<std::string> open_;
};

}  // namespace

TextLayout::TextLayout(const PartialBitmapFont& font, const std::string& text,
                       quorral::TextFormat& format, double typingSpeed)
    : font_(font), format_(format), breaksAtWide_(ApplicationContext::needCheckMultiByteChar()) {
  if (format.size() < 0) format.setSize(-format.size() * font.size());
  if (!text.empty()) readText(text, typingSpeed);
}

void TextLayout::readText(const std::string& text, double typingSpeed) {
  ApplicationContext::initCode();
  const std::u16string units = runtime::toUtf16(ApplicationContext::replaceText(text));
  glyphs_.reserve(units.size());
  CodeState state({.scale = BASE_SCALE, .color = format_.color(), .typingSpeed = typingSpeed});
  walkText(
      units, [&](std::u16string_view code) { state.apply(code); },
      [&](size_t i) {
        const TextCharacter character = characterAt(units, i);
        const Glyph* glyph = font_.getChar(character.key);
        if (glyph || isLineFeed(character.key)) {
          CharLocationInfo& info = glyphs_.emplace_back(state.now());
          info.glyph = glyph;
          info.idx = static_cast<int32_t>(i);
          return i + character.length;
        }
        // The marks of a character that is missing stand for themselves.
        return i + (baseOf(character.key) >= 0x10000 ? 2 : 1);
      });
}

std::vector<CharLocationInfo> TextLayout::fit(double width, double height, bool autoScale) {
  autoScale_ = autoScale;
  double size = format_.size();
  // Whatever is higher than the box needs no trial.
  const double highest = std::max(height, LEAST_SIZE);
  if (autoScale && size > highest) size -= std::ceil(size - highest);
  for (;; --size) {
    const double scale = size / font_.size();
    unit_ = autoScale ? scale : 1;
    baseScale_ = autoScale ? 1 : scale;
    width_ = width / unit_;
    height_ = height / unit_;
    wrapWidth_ = font_.onelineMode() ? width_ : width_ - size / 2;
    const bool isWhole = breakIntoLines();
    if (isWhole || !autoScale || !(size > LEAST_SIZE)) {
      format_.setSize(size);
      return place();
    }
  }
}

double TextLayout::scaleOf(const CharLocationInfo& glyph) const {
  return autoScale_ || glyph.scale == BASE_SCALE ? baseScale_ : glyph.scale;
}

double TextLayout::advanceOf(const CharLocationInfo& glyph) const {
  return glyph.glyph->advance * scaleOf(glyph);
}

bool TextLayout::isWide(size_t index) const {
  return breaksAtWide_ && baseOf(glyphs_[index].glyph->key) >= FIRST_WIDE;
}

/// Answers whether the whole text found room.
bool TextLayout::breakIntoLines() {
  const double lineHeight = font_.size() * baseScale_, leading = format_.leading();
  lines_.clear();
  if (lineHeight > height_) return false;
  double top = 0;
  for (size_t next = 0; next < glyphs_.size();) {
    const Line line = fillLine(next, top);
    if (!line.isFitting) return false;
    lines_.push_back(line);
    next = line.next;
    if (next < glyphs_.size() && top + leading + 2 * lineHeight > height_) return false;
    top += font_.size() * line.scale + leading;
  }
  return true;
}

TextLayout::Line TextLayout::fillLine(size_t begin, double top) {
  Line line{.begin = begin, .end = glyphs_.size(), .next = glyphs_.size(), .top = top};
  double x = 0;
  size_t space = NONE;
  bool isHanging = false;  // one mark that can't begin a line may stand beyond the limit
  for (size_t i = begin; i < line.end; ++i) {
    CharLocationInfo& info = glyphs_[i];
    if (!info.glyph) {
      const bool isDouble = i + 1 < glyphs_.size() && !glyphs_[i + 1].glyph;
      if (font_.ignoreHeadLinefeed() && i == line.begin && !isDouble) {
        ++line.begin;
        continue;
      }
      line.end = i;
      line.next = i + 1;
      break;
    }
    if (info.glyph->key == ' ' || info.glyph->key == '\t') space = i;
    info.x = x;
    const double right = x + advanceOf(info);
    x = right + font_.outlineAdjustment() + font_.letterSpacing();
    if (right <= wrapWidth_) {
      isHanging = false;
    } else if (font_.onelineMode()) {
      line.end = i;
      line.isFitting = !autoScale_;
    } else if (!isHanging && isIn(NOT_AT_LINE_START, info)) {
      isHanging = true;
    } else {
      breakLine(line, i, space);
      line.isFitting = line.end > line.begin;
    }
  }
  for (size_t i = line.begin; i < line.end; ++i)
    line.scale = std::max(line.scale, scaleOf(glyphs_[i]));
  return line;
}

void TextLayout::breakLine(Line& line, size_t overflowing, size_t space) const {
  size_t end = overflowing;
  const auto isAfterBracket = [&] {  // which goes with what follows, unless it is alone
    return end > line.begin + 1 && isIn(NOT_AT_LINE_END, glyphs_[end - 1]);
  };
  if (isIn(NOT_AT_LINE_START, glyphs_[end])) {
    line.end = line.next = end;
    return;
  }
  if (isWide(end)) {
    for (int32_t i = 0; i < 3 && isAfterBracket(); ++i) --end;
    line.end = line.next = end;
    return;
  }
  // A word or a number moves on as a whole, unless it fills the line.
  const auto mayBegin = [&](size_t i) {
    return isIn(NOT_AT_LINE_END, glyphs_[i]) ||
           runtime::isThaiOnset(baseOf(glyphs_[i].glyph->key)) ||
           (isWide(i - 1) && !isIn(NOT_AT_LINE_START, glyphs_[i]));
  };
  while (end > line.begin && end != space && !mayBegin(end)) --end;
  if (end == line.begin) end = overflowing;
  line.next = end == space ? end + 1 : end;
  if (isAfterBracket()) line.next = --end;
  line.end = end;
}

double TextLayout::widthOf(const Line& line) const {
  if (line.begin == line.end) return 0;
  const CharLocationInfo& last = glyphs_[line.end - 1];
  return last.x + advanceOf(last);
}

/// How far the line stands from the left edge.
double TextLayout::offsetOf(const Line& line) const {
  return std::max(0, runtime::toInt((width_ - widthOf(line)) * shareOf(format_.horizontalAlign())));
}

double TextLayout::linesHeight() const {
  const Line& last = lines_.back();
  return last.top + font_.size() * std::max(last.scale, baseScale_);
}

double TextLayout::linesTop() const {
  return runtime::toInt((height_ - linesHeight()) * shareOf(format_.verticalAlign()));
}

quorral::Rectangle TextLayout::room() const {
  if (lines_.empty()) return {};
  double widest = 0;
  for (const Line& line : lines_) widest = std::max(widest, widthOf(line));
  const double width = widest + width_ - wrapWidth_;
  const double left = std::max(width_ - width, 0.0) * shareOf(format_.horizontalAlign());
  return {left * unit_, linesTop() * unit_, std::ceil(width * unit_),
          std::ceil(linesHeight() * unit_)};
}

std::vector<CharLocationInfo> TextLayout::place() const {
  std::vector<CharLocationInfo> placed;
  if (lines_.empty()) return placed;
  placed.reserve(glyphs_.size());
  const double down = linesTop();
  for (const Line& line : lines_) {
    if (line.begin == line.end) continue;
    const double right = offsetOf(line);
    for (size_t i = line.begin; i < line.end; ++i) {
      CharLocationInfo& info = placed.emplace_back(glyphs_[i]);
      const double scale = scaleOf(info);
      // Smaller glyphs stand on the same ground as the largest.
      const double top = line.top + info.glyph->top * scale + font_.size() * (line.scale - scale);
      info.x = (info.x + right) * unit_;
      info.y = (top + down) * unit_;
      info.scale = scale * unit_;
    }
  }
  return placed;
}

}  // namespace vorel
