/*
 * Packs painted glyphs of many styles into square bitmaps and hands out a page that has the wanted
 * characters. A request is met by a page that has them already, else by adding to the newest page,
 * else by a new page. The texture is made from the bitmap at first use, and glyphs placed later
 * are passed on to it. Pages sit in two static lists, and those that nobody else holds go when a
 * new page is needed or dropUnused() is called.
 */
#include "vorel/text/GlyphPage.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Text.h"
#include "vorel/text/GlyphPainter.h"
#include "vorel/text/PartialBitmapFont.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {

constexpr int32_t SIDE = 1024, MAX_SIDE = 4096;

using Pages = std::vector<Ptr<GlyphPage>>;

Pages& pagesFor(bool lasting) {
  static Pages pages[2];
  return pages[lasting];
}

void dropUnusedOf(Pages& pages) {
  // A count of 1 means that the list has the only pointer. The window listener made in texture()
  // holds a weak one, which doesn't count.
  std::erase_if(pages, [](const Ptr<GlyphPage>& page) { return page.use_count() == 1; });
}

/// What tells the glyphs of different styles apart.
std::string idOf(const GlyphStyle& style) {
  using runtime::toText;
  // Whatever changes a picture has to be part of the id, or two styles would share glyphs. Alpha
  // and blurY are left out because createFont() uses one fixed alpha and sets blurY to the same
  // value as blurX.
  std::string id = style.face + "/" + style.defaultFace + "/" + toText(style.size);
  if (style.bold) id += "b";
  if (style.highQuality) id += "h";
  if (!PartialBitmapFont::useEmbed) id += "d";
  if (ApplicationContext::isNeedCheckPositionFont(style.face)) id += "p";
  if (const auto& outline = style.outline) {
    id += "/" + toText(outline->color) + "/" + toText(outline->strength) + "/" +
          toText(outline->blurX);
  }
  return id;
}

}  // namespace

GlyphPage::GlyphPage(int32_t side) : bitmap_(std::make_shared<runtime::Bitmap>(side, side)) {}

Ptr<GlyphPage> GlyphPage::provide(const GlyphStyle& style,
                                  const std::unordered_set<uint64_t>& characters, bool lasting) {
  Pages& pages = pagesFor(lasting);
  for (const auto& page : pages) {
    const auto& glyphs = page->glyphsOf(style);
    const auto isThere = [&](uint64_t character) { return glyphs.contains(character); };
    if (std::all_of(characters.begin(), characters.end(), isThere)) return page;
  }
  // If this fails, the glyphs that did fit stay on the page, where later requests can find them.
  if (!pages.empty() && pages.back()->addAll(style, characters)) return pages.back();

  dropUnusedOf(pages);
  // Tries the sides 1024, 2048 and 4096. The last is taken even when it is too small; addAll()
  // stops at the first glyph without room, so the ones after it are missing too.
  for (int32_t side = SIDE;; side *= 2) {
    auto page = std::make_shared<GlyphPage>(side);
    if (!page->addAll(style, characters) && side < MAX_SIDE) continue;
    pages.push_back(page);
    return page;
  }
}

void GlyphPage::dropUnused() {
  for (const bool lasting : {false, true}) dropUnusedOf(pagesFor(lasting));
}

const Ptr<quorral::Texture>& GlyphPage::texture() {
  if (texture_) return texture_;
  texture_ = quorral::Texture::fromBitmap(bitmap_);
  if (auto* display = quorral::Display::ifCurrent()) {
    // The fonts may outlive the display: the next one gets a new texture.
    display->windowEvents().addEventListener(quorral::WindowEvent::CLOSED,
                                             [weak = weak_from_this()] {
                                               if (const auto page = weak.lock())
                                                 page->texture_ = nullptr;
                                             });
  }
  return texture_;
}

const std::unordered_map<uint64_t, Glyph>& GlyphPage::glyphsOf(const GlyphStyle& style) {
  // Adds an empty map for a style that is new to the page.
  return glyphs_[idOf(style)];
}

bool GlyphPage::addAll(const GlyphStyle& style, const std::unordered_set<uint64_t>& characters) {
  auto& glyphs = glyphs_[idOf(style)];
  for (const uint64_t character : characters) {
    if (glyphs.contains(character)) continue;
    PaintedGlyph painted = paintGlyph(style, character);
    // Before this call the picture is a place in the drawing, afterwards one on the page, so the
    // glyph may be stored only then.
    if (!place(painted.glyph, painted.drawing)) return false;
    glyphs.emplace(character, std::move(painted.glyph));
  }
  return true;
}

/// Glyphs go from left to right in rows that are as high as their highest.
bool GlyphPage::place(Glyph& glyph, const runtime::Bitmap& drawing) {
  const runtime::PixelRect ink = glyph.picture;
  // On a side of 1024 with x_ at 1000, a width of 24 still fits and one of 30 starts a new row.
  if (x_ + ink.width > side()) {
    x_ = 0;
    rowTop_ += rowHeight_;
    rowHeight_ = 0;
  }
  if (ink.width > side() || rowTop_ + ink.height > side()) return false;
  bitmap_->copy(drawing, ink, x_, rowTop_);
  glyph.picture = {x_, rowTop_, ink.width, ink.height};
  x_ += ink.width;
  rowHeight_ = std::max(rowHeight_, ink.height);
  if (texture_) texture_->refresh(glyph.picture);
  return true;
}

}  // namespace vorel
