/*
 * Makes fonts from sets of characters, lays texts out with them and turns the placed glyphs into
 * textured meshes. createFont() gets a shared page for the style and copies the entries of its own
 * characters; holding the page keeps it from being dropped. layoutText() gives the places of the
 * glyphs and applyMeshes() makes quads of them, and fillMeshes() does both in one go. Fonts made
 * for a field are registered under a running number, by which find() gets them back.
 */
#include "vorel/text/PartialBitmapFont.h"

#include <unordered_set>

#include "platform/quorral/display/Mesh.h"
#include "platform/runtime/Text.h"
#include "vorel/text/ColorTextField.h"
#include "vorel/text/GlyphPage.h"
#include "vorel/text/TextLayout.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {

constexpr int32_t MAX_SIZE = 256;  ///< of the drawn glyphs; larger texts scale them up
// 16384 glyphs of four corners make 65536 vertices, numbered 0 to 65535, which is as far as 16-bit
// indices reach.
constexpr size_t GLYPHS_PER_MESH = 0x10000 / 4;

/// The distinct characters of a text; line feeds are none.
std::unordered_set<uint64_t> charactersOf(const std::string& plainText) {
  std::unordered_set<uint64_t> characters;
  const std::u16string text = runtime::toUtf16(plainText);
  // The step is the character's own length, since one character may take several UTF-16 units.
  for (size_t i = 0; i < text.size();) {
    const TextCharacter character = characterAt(text, i);
    if (!isLineFeed(character.key)) characters.insert(character.key);
    i += character.length;
  }
  return characters;
}

}  // namespace

Ptr<PartialBitmapFont> PartialBitmapFont::createFont(const std::string& name, int32_t size,
                                                     const FontOptions& options) {
  GlyphStyle style{.face = ApplicationContext::getFontName(name),
                   .defaultFace = ApplicationContext::getDefaultFontName(),
                   .size = std::clamp(size, 1, MAX_SIZE),
                   .bold = options.bold,
                   .highQuality = options.highQuality || forceHighQuality};
  const bool isDefaultSet = options.charSet.empty();
  // The face num1 gets the numeric set even when the options name another. Whether the page is a
  // lasting one still depends on the options alone.
  const std::string charSet = style.face == "num1" ? NUMERIC
                              : isDefaultSet       ? ALPHE_NUMERIC
                                                   : options.charSet;
  const double blur = std::max(0.0, options.outlineBlur);
  if (options.outline) {
    // A strength of 0 stands for one that grows with the font: size 50 gives 9.
    style.outline = {
        .color = options.outlineColor,
        .alpha = 0.85,
        .blurX = blur,
        .blurY = blur,
        .strength = options.outlineStrength == 0 ? style.size * 0.18 : options.outlineStrength};
  }

  auto font = std::make_shared<PartialBitmapFont>();
  const std::unordered_set<uint64_t> characters = charactersOf(charSet);
  font->page_ = GlyphPage::provide(style, characters, isDefaultSet);
  const auto& glyphs = font->page_->glyphsOf(style);
  // A character that found no room on the page is skipped, so getChar() returns null for it and
  // holds() is false for texts that use it.
  for (const uint64_t character : characters) {
    if (const auto glyph = glyphs.find(character); glyph != glyphs.end())
      font->glyphs_.insert(*glyph);
  }
  // The size that was drawn, not the one asked for: 300 gives 256 here, and 0 gives 1.
  font->size_ = style.size;
  // A blur of 4 gives 3 + 1.5 = 4.5, cut to 4, and so an adjustment of -4.
  if (options.outline) font->outlineAdjustment_ = -static_cast<int32_t>((blur + 2) * 0.5 + 1.5);
  return font;
}

Ptr<PartialBitmapFont> PartialBitmapFont::createAndRegisterBitmapFont(ColorTextField& field,
                                                                      const std::string& charSet) {
  static int32_t number = 0;
  // Starts again at 0 after the largest value, as overflow of a signed number is undefined.
  number = number == std::numeric_limits<int32_t>::max() ? 0 : number + 1;
  FontOptions options = field.fontOptions();
  options.charSet = charSet;
  auto font = createFont(field.basefont(), runtime::toInt(field.fontSize()), options);
  font->setName(runtime::toText(number));
  // The name must be set by now, since the field knows its font only by this name.
  quorral::TextField::registerCompositor(font, font->name());
  field.setFontName(font->name());
  return font;
}

void PartialBitmapFont::unregisterBitmapFont(PartialBitmapFont& font, bool dispose) {
  quorral::TextField::registerCompositor(nullptr, font.name());
  // Without this the font keeps its page, and whoever still holds the font can go on drawing with
  // it.
  if (dispose) font.dispose();
}

Ptr<PartialBitmapFont> PartialBitmapFont::find(const std::string& name) {
  // The cast gives null for a compositor of another kind too, so callers need only one check.
  auto font = std::dynamic_pointer_cast<PartialBitmapFont>(quorral::TextField::getCompositor(name));
  return font && !font->isDisposed() ? font : nullptr;
}

void PartialBitmapFont::disposeKeepBitmapData() {
  GlyphPage::dropUnused();
}

const Glyph* PartialBitmapFont::getChar(uint64_t key) const {
  const auto glyph = glyphs_.find(key);
  return glyph == glyphs_.end() ? nullptr : &glyph->second;
}

// True for an empty text. Line feeds are passed over, as charactersOf() never collects them.
bool PartialBitmapFont::holds(const std::string& plainText) const {
  const std::u16string text = runtime::toUtf16(plainText);
  for (size_t i = 0; i < text.size();) {
    const TextCharacter character = characterAt(text, i);
    if (!isLineFeed(character.key) && !glyphs_.contains(character.key)) return false;
    i += character.length;
  }
  return true;
}

void PartialBitmapFont::dispose() {
  // The page itself stays in its list until unused pages are dropped. The glyph entries are kept,
  // so pointers from getChar() stay valid as long as the font object lives.
  page_ = nullptr;
}

std::vector<CharLocationInfo> PartialBitmapFont::layoutText(
    double width, double height, const std::string& text, quorral::TextFormat& format,
    const quorral::TextOptions& options, double typingSpeed, quorral::Rectangle* lines) const {
  TextLayout layout(*this, text, format, typingSpeed);
  auto glyphs = layout.fit(width, height, options.autoScale);
  // Asked for after fit(), so that it describes the layout that is returned.
  if (lines) *lines = layout.room();
  return glyphs;
}

void PartialBitmapFont::applyMeshes(quorral::DisplayObjectContainer& meshes,
                                    const std::vector<CharLocationInfo>& glyphs,
                                    int32_t count) const {
  const size_t end = count < 0 ? glyphs.size() : std::min<size_t>(count, glyphs.size());
  quorral::MeshData data;
  int32_t numMeshes = 0;
  const auto finishMesh = [&] {
    // A mesh left from an earlier drawing is used again; a new one is made only where there is
    // none.
    auto mesh = std::dynamic_pointer_cast<quorral::Mesh>(meshes.getChildAt(numMeshes));
    if (!mesh) {
      mesh = meshes.addChild(std::make_shared<quorral::Mesh>());
      mesh->setTouchable(false);
    }
    ++numMeshes;
    mesh->setTexture(page_->texture());
    // Leaves the data empty, so that the next mesh counts its vertices from 0 again.
    mesh->setData(std::exchange(data, {}));
  };
  // A disposed font has no page to take a texture from. No mesh is filled then, and the last call
  // clears the container.
  if (!isDisposed()) {
    data.vertices.reserve(std::min(end, GLYPHS_PER_MESH) * 4);
    data.indices.reserve(std::min(end, GLYPHS_PER_MESH) * 6);
    for (size_t i = 0; i < end; ++i) {
      if (glyphs[i].visible) appendGlyph(data, glyphs[i]);
      // Hidden and empty glyphs add no vertices. The others add four each, so the limit is met
      // exactly and never passed.
      if (data.vertices.size() == GLYPHS_PER_MESH * 4) finishMesh();
    }
    if (!data.vertices.empty()) finishMesh();
  }
  // Removes the meshes that an earlier, longer drawing needed and this one doesn't.
  meshes.removeChildren(numMeshes, -1, true);
}

void PartialBitmapFont::appendGlyph(quorral::MeshData& data, const CharLocationInfo& info) const {
  const runtime::PixelRect& picture = info.glyph->picture;
  if (picture.empty()) return;
  // Taken before the corners are added, because the indices of the quad start from it: 0 for the
  // first glyph, 4 for the second.
  const size_t first = data.vertices.size();
  const uint32_t color = quorral::vertexColor(info.color & 0xFFFFFF);
  // Turns pixels into texture coordinates from 0 to 1: on a side of 1024, pixel 512 lies at 0.5.
  const float pixel = 1.0f / static_cast<float>(page_->side());
  for (const int32_t corner : {0, 1, 2, 3}) {
    // Bit 0 of the corner chooses the right edge and bit 1 the lower one, so the order is top
    // left, top right, bottom left, bottom right.
    const int32_t x = corner & 1 ? picture.width : 0, y = corner & 2 ? picture.height : 0;
    data.vertices.push_back({static_cast<float>(info.x + (info.glyph->left + x) * info.scale),
                             static_cast<float>(info.y + y * info.scale),
                             static_cast<float>(picture.x + x) * pixel,
                             static_cast<float>(picture.y + y) * pixel, color});
  }
  quorral::appendQuadIndices(data.indices, first);
}

quorral::Rectangle PartialBitmapFont::fillMeshes(quorral::DisplayObjectContainer& meshes,
                                                 double width, double height,
                                                 const std::string& text,
                                                 const quorral::TextFormat& format,
                                                 const quorral::TextOptions& options) {
  // The layout may change the format that it is given, so it works on a copy and the caller's
  // stays as it was.
  const auto ownFormat = format.clone();
  quorral::Rectangle lines;
  applyMeshes(meshes, layoutText(width, height, text, *ownFormat, options, 0, &lines));
  return lines;
}

}  // namespace vorel
