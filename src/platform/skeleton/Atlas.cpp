/*
 * Parses an atlas text into pages and regions and works out where a whole drawing lies on its
 * page. Lines hands out trimmed lines; readPage() and readRegion() each take a name and the lines
 * with a colon that follow it. The Atlas constructor chooses between them: a page comes first and
 * after an empty line, otherwise a region of the latest page. Bad numbers, missing sizes and a
 * text without pages throw DataError.
 */
#include "platform/skeleton/Atlas.h"

#include <charconv>

#include "platform/runtime/ByteStream.h"

namespace skeleton {

namespace {

std::string_view trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(" \t\f\v");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\f\v") - first + 1);
}

/// The trimmed lines of a text, ended by any of the usual line ends.
class Lines {
 public:
  explicit Lines(std::string_view text) : text_(text) {
    // The UTF-8 byte order mark would otherwise become part of the first page's name.
    if (text_.starts_with("\xEF\xBB\xBF")) text_.remove_prefix(3);
  }

  bool atEnd() const { return text_.empty(); }
  std::string_view peek() const { return trimmed(text_.substr(0, end())); }
  std::string_view next() {
    const std::string_view line = peek();
    const size_t length = end();
    // Taken as two ends, "\r\n" would leave an empty line behind, and the next name would be read
    // as a page.
    const bool pair = text_.substr(std::min(length, text_.size())).starts_with("\r\n");
    text_.remove_prefix(std::min(text_.size(), length + (pair ? 2 : 1)));
    return line;
  }

 private:
  size_t end() const { return std::min(text_.find_first_of("\r\n"), text_.size()); }

  std::string_view text_;
};

/// A line such as "xy: 2, 64".
struct Entry {
  std::string_view key, value;

  explicit Entry(std::string_view line) {
    const size_t colon = line.find(':');
    if (colon == std::string_view::npos) return;
    key = trimmed(line.substr(0, colon));
    value = trimmed(line.substr(colon + 1));
  }

  void read(float& x, float& y) const {
    // Without a comma the cut falls on the last character: "12" gives "1" and an empty text, which
    // number() refuses. For an empty value the subtraction wraps round, and the first number
    // already throws.
    const size_t comma = std::min(value.find(','), value.size() - 1);
    x = number(trimmed(value.substr(0, comma)));
    y = number(trimmed(value.substr(comma + 1)));
  }

 private:
  float number(std::string_view text) const {
    int32_t result = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    // The whole text must be an integer, so "1.5" and "12px" are refused.
    if (error != std::errc() || end != text.data() + text.size()) {
      throw runtime::DataError("atlas: no two numbers after \"" + std::string(key) + "\"");
    }
    return static_cast<float>(result);
  }
};

/// What has no colon is a name.
bool isEntry(std::string_view line) {
  return line.find(':') != std::string_view::npos;
}

Ptr<AtlasPage> readPage(Lines& lines) {
  auto page = std::make_shared<AtlasPage>();
  page->name = lines.next();
  // At the end of the text peek() is empty and so no entry, which ends the loop. Unknown keys are
  // skipped.
  while (isEntry(lines.peek())) {
    const Entry entry(lines.next());
    if (entry.key == "size") entry.read(page->width, page->height);
  }
  if (page->width > 0 && page->height > 0) return page;
  throw runtime::DataError("atlas: the page \"" + page->name + "\" has no size");
}

AtlasRegion readRegion(Lines& lines, Ptr<const AtlasPage> page) {
  AtlasRegion region;
  region.name = lines.next();
  region.page = std::move(page);
  while (isEntry(lines.peek())) {
    const Entry entry(lines.next());
    if (entry.key == "rotate") region.rotated = entry.value == "true";
    if (entry.key == "xy") entry.read(region.x, region.y);
    if (entry.key == "size") entry.read(region.width, region.height);
    if (entry.key == "orig") entry.read(region.originalWidth, region.originalHeight);
    if (entry.key == "offset") entry.read(region.offsetX, region.offsetY);
  }
  if (region.originalWidth <= 0 || region.originalHeight <= 0) {
    region.originalWidth = region.width;
    region.originalHeight = region.height;
  }
  if (region.width > 0 && region.height > 0) return region;
  throw runtime::DataError("atlas: the drawing \"" + region.name + "\" has no size");
}

}  // namespace

TextureMap::TextureMap(const AtlasRegion& region) {
  // What was cut off above: 40 high with 4 cut below and 30 kept leaves 6.
  const float top = region.originalHeight - region.offsetY - region.height;
  const float width = region.originalWidth, height = region.originalHeight;
  const float pageWidth = region.page->width, pageHeight = region.page->height;
  // To the right on the drawing is up on the page, and down is to the right. With y 10, width 30
  // and offsetX 2, the left edge lies at 42 and the kept part begins at 40.
  if (region.rotated) {
    u0 = (region.x - top) / pageWidth;
    uu = 0;
    uv = height / pageWidth;
    v0 = (region.y + region.width + region.offsetX) / pageHeight;
    vu = -width / pageHeight;
    vv = 0;
  } else {
    u0 = (region.x - region.offsetX) / pageWidth;
    uu = width / pageWidth;
    v0 = (region.y - top) / pageHeight;
    vv = height / pageHeight;
  }
}

Atlas::Atlas(std::string_view text) {
  Lines lines(text);
  bool pageFollows = true;
  while (!lines.atEnd()) {
    if (lines.peek().empty()) {
      lines.next();
      pageFollows = true;
    } else if (pageFollows) {
      pages_.push_back(readPage(lines));
      pageFollows = false;
    } else {
      regions_.push_back(readRegion(lines, pages_.back()));
      // Of several regions with one name, find() gives the first; the others are only in
      // regions().
      names_.emplace(regions_.back().name, regions_.size() - 1);
    }
  }
  if (pages_.empty()) throw runtime::DataError("atlas: no page");
}

const AtlasRegion* Atlas::find(std::string_view name) const {
  const auto found = names_.find(name);
  return found == names_.end() ? nullptr : &regions_[found->second];
}

}  // namespace skeleton
