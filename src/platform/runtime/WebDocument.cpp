/*
 * Lays out an HTML page with litehtml and paints it through a WebCanvas, acting as the container
 * that the library calls back for fonts, sizes, style sheets, clips and drawing. The constructor
 * checks the nesting, builds the document, if need be a second time without imported sheets, and
 * then settles the width and scale. The library counts in whole page pixels; toView() turns them
 * into pixels of the view by scale_. The callbacks that paint use canvas_ and top_, which are set
 * by draw(), so they may run only inside it.
 */
#include "platform/runtime/WebDocument.h"

#include <gumbo.h>
#include <litehtml/html_tag.h>

#include <litehtml/el_style.h>
#include <litehtml/el_td.h>
#include <litehtml/el_text.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Text.h"
#include "platform/runtime/WebStyle.h"

namespace runtime {
namespace {

/// A phone's width, in pixels of the page.
constexpr int32_t PAGE_WIDTH = 360;
/// A page that is wider still is cut off there.
constexpr int32_t WIDEST_PAGE = 1200;

/// The library takes stack for each element.
constexpr int32_t DEEPEST_ELEMENT = 300;
/// Boxes whose width follows from their content are laid out twice, with all that they hold.
constexpr int32_t DEEPEST_FITTED_BOX = 10;
/// Style sheets may import each other.
constexpr int32_t MOST_SHEETS = 50;
/// The library copies what a block of a style sheet holds, once for each block around it.
constexpr int32_t DEEPEST_BLOCK = 50;
/// Ends a comment that a style sheet leaves open: the library would look for its end for ever.
constexpr const char* END_OF_SHEET = "/**/";

// A depth equal to the limit still passes.
void refuseDeep(int32_t depth, int32_t deepest) {
  if (depth > deepest) throw DataError("The page is nested too deeply");
}

// Parses the page once by itself, before the library builds its own elements. The walk keeps its
// own list instead of calling itself, so it takes no stack for depth, and the tree is freed even
// when refuseDeep() throws.
void checkDepth(const std::string& html) {
  const std::unique_ptr<GumboOutput, void (*)(GumboOutput*)> page(
      gumbo_parse_with_options(&kGumboDefaultOptions, html.data(), html.size()),
      [](GumboOutput* output) { gumbo_destroy_output(&kGumboDefaultOptions, output); });
  std::vector<std::pair<const GumboNode*, int32_t>> open = {{page->root, 0}};
  while (!open.empty()) {
    const auto [node, depth] = open.back();
    open.pop_back();
    // The node's content is a union, so its children may be read only once its type is known.
    if (node->type != GUMBO_NODE_ELEMENT) continue;
    refuseDeep(depth, DEEPEST_ELEMENT);
    const GumboVector& children = node->v.element.children;
    for (unsigned int i = 0; i < children.length; ++i)
      open.emplace_back(static_cast<const GumboNode*>(children.data[i]), depth + 1);
  }
}

// A table counts whatever its width; inline blocks and floats count only when their width is a
// keyword such as auto.
bool fitsItsContent(const litehtml::element& box) {
  const auto display = box.get_display();
  return display == litehtml::display_table || display == litehtml::display_inline_table ||
         (box.get_css_width().is_predefined() &&
          (display == litehtml::display_inline_block || box.get_float() != litehtml::float_none));
}

// Counts only the fitted boxes on the way down from the root, not all elements: twenty plain boxes
// inside one table make a depth of 1. As each level doubles the work, ten of them already mean
// 1024 layouts of the innermost.
void checkBoxes(const litehtml::element::ptr& root) {
  std::vector<std::pair<litehtml::element::ptr, int32_t>> open = {{root, 0}};
  while (!open.empty()) {
    auto [box, depth] = std::move(open.back());
    open.pop_back();
    if (fitsItsContent(*box)) refuseDeep(++depth, DEEPEST_FITTED_BOX);
    for (size_t i = 0; i < box->get_children_count(); ++i)
      open.emplace_back(box->get_child(static_cast<int>(i)), depth);
  }
}

uint32_t toArgb(const litehtml::web_color& color) {
  // Widened before the shift, as 255 << 24 doesn't fit an int.
  return uint32_t{color.alpha} << 24 | uint32_t{color.red} << 16 | uint32_t{color.green} << 8 |
         color.blue;
}

bool isSpace(char16_t c) {
  return c == ' ' || c == '\t' || c == '\n' || c == '\r' || c == '\f';
}

bool isHiragana(char16_t c) {
  return c >= u'ぁ' && c <= u'ゟ';
}

/// Japanese has no blanks, but what is no hiragana begins a word after hiragana.
bool isBetweenWords(char16_t before, char16_t after) {
  // The range from ァ on takes in katakana and Chinese characters, so Latin letters and most
  // punctuation count as a boundary. In 食べる人 only る and 人 are parted, and を always ends its word.
  const auto isLetter = [](char16_t c) { return isHiragana(c) || (c >= u'ァ' && c <= 0xDFFF); };
  if (!isLetter(before) || !isLetter(after) || before == u'を') return true;
  return isHiragana(before) && !isHiragana(after);
}

/// Whether the word that holds a letter is too long for that: a sentence in Chinese is one.
bool isInLongWord(std::u16string_view text, size_t letter) {
  // Counts outwards from the letter in both directions and stops one past the limit, so a long
  // text costs little for each letter. Six Chinese characters in a row stay whole; a seventh makes
  // the word too long.
  const size_t longest = text[letter] >= 0x3400 && text[letter] <= 0x9FFF ? 6 : 20;
  size_t length = 1;
  for (size_t i = letter; i > 0 && length <= longest; --i, ++length) {
    if (isBetweenWords(text[i - 1], text[i])) break;
  }
  for (size_t i = letter + 1; i < text.size() && length <= longest; ++i, ++length) {
    if (isBetweenWords(text[i - 1], text[i])) break;
  }
  return length > longest;
}

/// Where the last word of a sentence begins, which is not to stand alone in a line.
size_t findLastBlank(std::u16string_view text) {
  // White space at the end is skipped, so the blank found has a word behind it. It counts only
  // with two more blanks before it: "a b c d" gives 5, "a b c" gives none.
  const size_t blank = text.rfind(u' ', text.find_last_not_of(u" \t\n\r\f"));
  return blank != text.npos && std::ranges::count(text.substr(0, blank), u' ') > 1 ? blank
                                                                                   : text.npos;
}

/// The library trusts what a page says of a cell's span.
class Cell : public litehtml::el_td {
 public:
  using el_td::el_td;

  void set_attr(const char* name, const char* value) override {
    const std::string_view attribute = name;
    // A span of 0 or -5 becomes 1 and one of 5000 becomes 100, which bounds the columns and rows
    // that one cell can ask for.
    const bool isSpan = attribute == "colspan" || attribute == "rowspan";
    el_td::set_attr(name, isSpan ? toText(std::clamp(toInt(value), 1, 100)).c_str() : value);
  }
};

// Counts every brace, even in comments and strings. A closing one too many doesn't take the depth
// below 0, so it can't hide later nesting.
bool isNestedDeeply(const std::string& sheet) {
  int32_t depth = 0;
  for (const char c : sheet) {
    if (c == '{' && ++depth > DEEPEST_BLOCK) return true;
    if (c == '}' && depth > 0) --depth;
  }
  return false;
}

/// The style sheet that a page brings along.
class OwnStyle : public litehtml::el_style {
 public:
  using el_style::el_style;

  // Keeps a copy of the text, because parse_attributes() has to see the whole sheet before the
  // library reads it.
  bool appendChild(const ptr& text) override {
    text->get_text(sheet_);
    return el_style::appendChild(text);
  }
  void parse_attributes() override {
    // Returning before the base class runs leaves this sheet out; the page is still shown without
    // it.
    if (isNestedDeeply(sheet_)) return;
    appendChild(std::make_shared<litehtml::el_text>(END_OF_SHEET, get_document()));
    el_style::parse_attributes();
  }

 private:
  std::string sheet_;
};

}  // namespace

WebDocument::WebDocument(const std::string& html, std::string address, int32_t width,
                         int32_t height, WebResources& resources)
    : address_(std::move(address)), viewWidth_(width), viewHeight_(height), resources_(resources) {
  // Must come first: read() already lets the library build all the elements.
  checkDepth(html);
  context_.load_master_stylesheet(WEB_STYLE);
  if (!read(html)) {
    // The second try leaves out the sheets that import_css() would fetch, while styles written in
    // the page stay.
    usesStyleSheets_ = false;
    if (!read(html)) throw DataError("The page's own styles can't be read");
  }
  layOut();
}

bool WebDocument::read(const std::string& html) {
  // A second read starts counting anew, or the sheets of the first would use up its share.
  sheets_ = 0;
  try {
    document_ = litehtml::document::createFromUTF8(html.c_str(), this, &context_);
    checkBoxes(document_->root());
    return true;
  } catch (const std::logic_error&) {  // the library's answer to some broken styles
    return false;
  }
}

// A page that doesn't fit is laid out again at its own width and drawn smaller. In a view of 720
// the scale is 2 at first; a page 900 wide gets 0.8, and one 2000 wide is laid out at 1200 with
// 0.6.
void WebDocument::layOut() {
  scale_ = static_cast<double>(viewWidth_) / PAGE_WIDTH;
  document_->render(PAGE_WIDTH);
  if (document_->width() <= PAGE_WIDTH) return;
  const int32_t width = std::min(document_->width(), WIDEST_PAGE);
  scale_ = static_cast<double>(viewWidth_) / width;
  document_->render(width);
}

int32_t WebDocument::height() const {
  return static_cast<int32_t>(std::ceil(toView(document_->height())));
}

void WebDocument::draw(Bitmap& target, int32_t top) {
  WebCanvas canvas(target);
  // The canvas lives only as long as this call, so the pointer to it is taken back at the end.
  canvas_ = &canvas;
  top_ = top;
  // The extra page pixels make up for fractions lost in conversion, so that nothing at the lower
  // or right edge is left out.
  const litehtml::position visible(0, toPage(top), toPage(viewWidth_) + 1, toPage(viewHeight_) + 2);
  document_->draw(0, 0, 0, &visible);
  canvas_ = nullptr;
}

std::string WebDocument::linkAt(int32_t x, int32_t y, int32_t top) const {
  // The library wants the point twice: in the page, with the scrolled part added, and in the
  // window, for elements that stay fixed.
  auto element =
      document_->root()->get_element_by_point(toPage(x), toPage(y + top), toPage(x), toPage(y));
  // The element hit is the innermost one, such as bold text within a link, so the search goes up
  // to the nearest link. An anchor without a target is passed over.
  for (; element; element = element->parent()) {
    const char* target = element->get_attr("href");
    if (target && element->get_tagName() == std::string_view("a")) return fullAddress(target);
  }
  return "";
}

std::optional<int32_t> WebDocument::topOf(const std::string& name) const {
  std::vector<litehtml::element::ptr> open = {document_->root()};
  while (!open.empty()) {
    const auto element = open.back();
    open.pop_back();
    if (name == element->get_attr("id", "") || name == element->get_attr("name", "")) {
      return static_cast<int32_t>(toView(element->get_placement().y));
    }
    // Pushed from last to first, so they are taken in the page's order and the first of several
    // equal names wins. Counting down to 1 suits size_t, which can't go below 0.
    for (size_t i = element->get_children_count(); i > 0; --i) {
      open.push_back(element->get_child(static_cast<int>(i) - 1));
    }
  }
  return std::nullopt;
}

// Without a base the page's own address serves. Steps such as "../" that are left after resolving
// are worked out, so /a/../b and /b give one address. Only the path goes through this, as it would
// merge the slashes behind the scheme.
std::string WebDocument::fullAddress(const char* reference, const char* base) const {
  const litehtml::url from(base && *base ? base : address_);
  const litehtml::url full = litehtml::resolve(from, litehtml::url(reference ? reference : ""));
  if (full.path().find("./") == std::string::npos) return full.string();
  const std::string path = std::filesystem::path(full.path()).lexically_normal();
  return litehtml::url(full.scheme(), full.authority(), path, full.query(), full.fragment())
      .string();
}

Ptr<Bitmap> WebDocument::pictureAt(const char* source, const char* base) const {
  // An empty source would resolve to the address of the page itself.
  return source && *source ? resources_.picture(fullAddress(source, base)) : nullptr;
}

double WebDocument::toView(int32_t length) const {
  constexpr int32_t FAR = 10'000'000;  // pages may state any size
  // Clamped before scaling, so that later casts to int32_t stay in range: at a scale of 3 the
  // largest length is 30 million.
  return std::clamp(length, -FAR, FAR) * scale_;
}

// Edges are rounded, not widths: at a scale of 1.5 a box from 0 to 5 ends at 7.5, rounded to 8,
// and its neighbour from 5 on begins at 8 too. The scrolled part is taken off after rounding, so
// boxes don't change size as the page moves. The far edges add up scaled lengths, since the sum of
// two huge integers could overflow.
RoundBox WebDocument::toView(const litehtml::position& box,
                             const litehtml::border_radiuses& corners) const {
  // Whole pixels: boxes that touch must not show a seam.
  return {std::round(toView(box.left())),
          std::round(toView(box.top())) - top_,
          std::round(toView(box.x) + toView(box.width)),
          std::round(toView(box.y) + toView(box.height)) - top_,
          {{{toView(corners.top_left_x), toView(corners.top_left_y)},
            {toView(corners.top_right_x), toView(corners.top_right_y)},
            {toView(corners.bottom_right_x), toView(corners.bottom_right_y)},
            {toView(corners.bottom_left_x), toView(corners.bottom_left_y)}}}};
}

// Works out the metrics from the size alone: 16 gives an ascent of 14, a descent of 2 and an
// x-height of 8. The page's font name and slant are ignored, and the weight picks one of two
// faces. The library holds the Font as a number until delete_font() frees it.
litehtml::uint_ptr WebDocument::create_font(const char*, int size, int weight, litehtml::font_style,
                                            unsigned int decoration,
                                            litehtml::font_metrics* metrics) {
  size = std::clamp(size, 1, 200);
  metrics->height = size;
  metrics->ascent = static_cast<int>(std::lround(0.88 * size));
  metrics->descent = size - metrics->ascent;
  metrics->x_height = size / 2;
  // Blanks are drawn only in decorated text, where the line has to run on through them.
  metrics->draw_spaces = decoration != litehtml::font_decoration_none;
  TextStyle style;
  style.face = weight >= 600 ? "capie" : "verdana_embed";
  style.size = size;
  style.antiAlias = AntiAlias::Advanced;
  style.fallback = true;
  return reinterpret_cast<litehtml::uint_ptr>(new Font{std::move(style), decoration});
}

void WebDocument::delete_font(litehtml::uint_ptr font) {
  delete reinterpret_cast<Font*>(font);
}

// Measures at the page's size, not the scaled one, so line breaks don't depend on the view.
int WebDocument::text_width(const char* text, litehtml::uint_ptr font) {
  return static_cast<int>(
      std::lround(faces::measure(text, reinterpret_cast<Font*>(font)->style).width));
}

void WebDocument::draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr handle,
                            litehtml::web_color color, const litehtml::position& place) {
  const auto& [pageStyle, decoration] = *reinterpret_cast<Font*>(handle);
  TextStyle style = pageStyle;
  style.size *= scale_;
  style.color = toArgb(color);
  const double x = toView(place.x);
  // The text is centred in its place by its scaled size, and lines are set from this top.
  const double y = toView(place.y) - top_ + (toView(place.height) - style.size) / 2;
  canvas_->text(x, y, text, style);
  // A sixteenth of the size, but never thinner than a pixel: 32 gives 2, 10 gives 1.
  const double thickness = std::max(1.0, std::round(style.size / 16));
  // The part is how far down the line lies, in font sizes from the top of the text.
  auto line = [&](double part) {
    const double lineY = std::round(y + part * style.size);
    canvas_->fill({std::round(x), lineY, std::round(x + toView(place.width)), lineY + thickness},
                  style.color);
  };
  if (decoration & litehtml::font_decoration_underline) line(0.97);
  if (decoration & litehtml::font_decoration_linethrough) line(0.52);
  if (decoration & litehtml::font_decoration_overline) line(0);
}

void WebDocument::draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) {
  if (const auto picture = pictureAt(marker.image.c_str(), marker.baseurl)) {
    drawPicture(picture, marker.pos, marker.pos);
    return;
  }
  // Half the height rounded up, so that 5 gives 3 and no straight edge is left between the
  // corners.
  const int32_t radius =
      marker.marker_type == litehtml::list_style_type_square ? 0 : (marker.pos.height + 1) / 2;
  litehtml::border_radiuses corners;
  for (int* corner : {&corners.top_left_x, &corners.top_left_y, &corners.top_right_x,
                      &corners.top_right_y, &corners.bottom_right_x, &corners.bottom_right_y,
                      &corners.bottom_left_x, &corners.bottom_left_y}) {
    *corner = radius;
  }
  const RoundBox dot = toView(marker.pos, corners);
  const uint32_t color = toArgb(marker.color);
  // A circle is an outline one page pixel thick. Any other kind but none is filled, with square
  // corners for a square.
  if (marker.marker_type == litehtml::list_style_type_circle) {
    const BoxBorders::Side side{scale_, color};
    canvas_->frame(dot, {{side, side, side, side}});
  } else if (marker.marker_type != litehtml::list_style_type_none) {
    canvas_->fill(dot, color);
  }
}

// Asks for the picture early and drops the result; later calls ask resources_ again by the same
// address.
void WebDocument::load_image(const char* source, const char* base, bool) {
  pictureAt(source, base);
}

void WebDocument::get_image_size(const char* source, const char* base, litehtml::size& size) {
  const auto picture = pictureAt(source, base);
  // A picture that isn't there takes no room by itself.
  size.width = picture ? picture->width() : 0;
  size.height = picture ? picture->height() : 0;
}

// Scales the picture to one tile of the given place, then sets it once or repeats it inside the
// clip. All lengths here are in pixels of the view.
void WebDocument::drawPicture(const Ptr<Bitmap>& picture, const litehtml::position& place,
                              const litehtml::position& clip, bool repeatsX, bool repeatsY) {
  const RoundBox to = toView(place, {}), area = toView(clip, {});
  const double width = to.right - to.left, height = to.bottom - to.top;
  // Checked before anything is allocated. It also keeps the tile's size from being 0, by which the
  // start is divided and the loops move on.
  if (width < 1 || height < 1 || width > Bitmap::MAX_SIDE || height > Bitmap::MAX_SIDE ||
      width * height > Bitmap::MAX_PIXELS) {
    return;
  }
  // Kept by bitmap and size, so drawing again while scrolling doesn't scale again.
  auto& tile = scaledPictures_[{picture.get(), {int32_t(width), int32_t(height)}}];
  if (!tile) tile = scaled(*picture, int32_t(width), int32_t(height));
  // Cut to the view as well, so the number of tiles depends on what is seen and not on the length
  // of the page.
  const double left = std::max(area.left, 0.0), right = std::min<double>(area.right, viewWidth_);
  const double top = std::max(area.top, 0.0), bottom = std::min<double>(area.bottom, viewHeight_);
  if (left >= right || top >= bottom) return;
  canvas_->pushClip({int32_t(left), int32_t(top), int32_t(right - left), int32_t(bottom - top)});
  // Begins at the last tile that starts at or before the visible edge: from -250 with a width of
  // 100 two tiles are skipped, and the first is drawn at -50.
  const double startX = repeatsX ? to.left + std::floor((left - to.left) / width) * width : to.left;
  const double startY = repeatsY ? to.top + std::floor((top - to.top) / height) * height : to.top;
  for (double y = startY; y < bottom; y += height) {
    for (double x = startX; x < right; x += width) {
      canvas_->picture(*tile, int32_t(x), int32_t(y));
      if (!repeatsX) break;
    }
    if (!repeatsY) break;
  }
  canvas_->popClip();
}

// The colour goes first and the picture over it. Round corners shape only the colour; the picture
// is cut to the plain box.
void WebDocument::draw_background(litehtml::uint_ptr, const litehtml::background_paint& paint) {
  RoundBox box = toView(paint.clip_box, paint.border_radius);
  // The background of the page itself goes on behind its last line.
  if (paint.is_root) box = {0, 0, double(viewWidth_), double(viewHeight_)};
  canvas_->fill(box, toArgb(paint.color));
  const auto picture = pictureAt(paint.image.c_str(), paint.baseurl.c_str());
  if (!picture) return;
  const litehtml::position place(paint.position_x, paint.position_y, paint.image_size.width,
                                 paint.image_size.height);
  drawPicture(picture, place, paint.clip_box,
              paint.repeat == litehtml::background_repeat_repeat ||
                  paint.repeat == litehtml::background_repeat_repeat_x,
              paint.repeat == litehtml::background_repeat_repeat ||
                  paint.repeat == litehtml::background_repeat_repeat_y);
}

void WebDocument::draw_borders(litehtml::uint_ptr, const litehtml::borders& borders,
                               const litehtml::position& place, bool) {
  auto side = [this](const litehtml::border& border) {
    // Relies on the library's order of styles, in which none and hidden come before all that are
    // drawn.
    const bool isDrawn = border.style > litehtml::border_style_hidden;
    // A border that the page asks for stays visible when it is scaled down: 1 at a scale of 0.4 is
    // still drawn 1 wide.
    const double width = isDrawn && border.width > 0 ? std::max(1.0, toView(border.width)) : 0;
    // Dots are as long as the border is wide and dashes three times that: a dashed border of 2 at
    // a scale of 1.5 is 3 wide with dashes of 9.
    const double dash = border.style == litehtml::border_style_dotted   ? width
                        : border.style == litehtml::border_style_dashed ? 3 * width
                                                                        : 0;
    return BoxBorders::Side{std::round(width), toArgb(border.color), dash};
  };
  canvas_->frame(toView(place, borders.radius), {{side(borders.top), side(borders.right),
                                                  side(borders.bottom), side(borders.left)}});
}

// Changes only the letters a to z or A to Z, byte by byte. The bytes of longer UTF-8 characters
// lie outside these ranges and stay whole. Capitalizing looks only at the first byte of the text
// passed in.
void WebDocument::transform_text(std::string& text, litehtml::text_transform transform) {
  if (transform == litehtml::text_transform_uppercase) {
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; });
  } else if (transform == litehtml::text_transform_lowercase) {
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
  } else if (transform == litehtml::text_transform_capitalize && !text.empty() && text[0] >= 'a' &&
             text[0] <= 'z') {
    text[0] = char(text[0] - 32);
  }
}

void WebDocument::import_css(std::string& text, const std::string& address, std::string& base) {
  // Set even when the sheet is left out, as the base is handed back to the caller.
  base = fullAddress(address.c_str(), base.c_str());
  // The fiftieth sheet is still loaded and the next is not; its text then stays as it came.
  if (!usesStyleSheets_ || ++sheets_ > MOST_SHEETS) return;
  const std::string sheet = resources_.styleSheet(base);
  if (!isNestedDeeply(sheet)) text = sheet + END_OF_SHEET;
}

// A direction that isn't clipped spans the whole view. Round corners are ignored, so what is
// inside is cut to a plain rectangle. Each call is undone by del_clip().
void WebDocument::set_clip(const litehtml::position& clip, const litehtml::border_radiuses&,
                           bool clipsX, bool clipsY) {
  const RoundBox box = toView(clip, {});
  const auto left = int32_t(clipsX ? box.left : 0);
  const auto right = int32_t(clipsX ? box.right : viewWidth_);
  const auto top = int32_t(clipsY ? box.top : 0);
  const auto bottom = int32_t(clipsY ? box.bottom : viewHeight_);
  canvas_->pushClip({left, top, right - left, bottom - top});
}

void WebDocument::del_clip() {
  canvas_->popClip();
}

void WebDocument::get_client_rect(litehtml::position& client) const {
  client = {0, 0, toPage(viewWidth_), toPage(viewHeight_)};
}

litehtml::element::ptr WebDocument::create_element(const char* tag, const litehtml::string_map&,
                                                   const litehtml::document::ptr& document) {
  const std::string_view name = tag;
  if (name == "td" || name == "th") return std::make_shared<Cell>(document);
  if (name == "style") return std::make_shared<OwnStyle>(document);
  // Null leaves it to the library to make its usual element for the tag.
  return nullptr;
}

void WebDocument::get_media_features(litehtml::media_features& media) const {
  media.type = litehtml::media_type_screen;
  // Media queries see a phone's width even if layOut() later widens the page. The height keeps the
  // view's shape: 720 by 1280 gives 640. The view's width must not be 0.
  media.width = media.device_width = PAGE_WIDTH;
  media.height = media.device_height = viewHeight_ * PAGE_WIDTH / viewWidth_;
  media.color = 8;
  media.resolution = 96;
}

void WebDocument::get_language(std::string& language, std::string& culture) const {
  language = "ja";
  culture = "";
}

// Cuts the text into pieces between which a line may break, and reports words and blanks in order;
// every blank is a piece of its own. "a b c d" gives a, blank, b, blank and then "c d" as one
// word.
void WebDocument::split_text(const char* text, const std::function<void(const char*)>& onWord,
                             const std::function<void(const char*)>& onSpace) {
  const std::u16string units = toUtf16(text);
  const size_t lastBlank = findLastBlank(units);
  size_t start = 0;
  for (size_t i = 0; i < units.size(); ++i) {
    // No cut before or after the last blank, which ties the last two words together.
    if (i == lastBlank || i + 1 == lastBlank) continue;
    // Inside unspaced text a cut needs mayBreak() to agree, and also either the end of a word or a
    // word too long to keep whole.
    const bool ends = i + 1 == units.size() || isSpace(units[i]) || isSpace(units[i + 1]) ||
                      (mayBreak(units[i], units[i + 1]) &&
                       (isBetweenWords(units[i], units[i + 1]) || isInLongWord(units, i)));
    if (!ends) continue;
    const std::string piece = toUtf8(std::u16string_view(units).substr(start, i + 1 - start));
    (isSpace(units[i]) ? onSpace : onWord)(piece.c_str());
    start = i + 1;
  }
}

}  // namespace runtime
