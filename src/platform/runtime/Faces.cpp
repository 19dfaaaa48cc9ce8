/*
 * Lays out and draws single lines of text with FreeType, in faces registered by name, and asks
 * fontconfig for a font of the machine when those lack a character. measure() and draw() both
 * start from layOut(), which turns text into glyphs with pen positions, so they agree on where
 * each glyph stands. The library, its stroker and the opened fonts live in one shared Registry,
 * made at first use. draw() sets the size of a shared font before it loads a glyph, so no code may
 * rely on the size that a font was left with.
 */
#include "platform/runtime/Faces.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Owned.h"
#include "platform/runtime/Text.h"

namespace runtime::faces {

namespace {

// At size 50 the baseline lies 44 pixels below the top of the em box.
constexpr double ASCENT = 0.88;     ///< of the em box above the baseline
constexpr double BOLDNESS = 0.015;  ///< what bold adds to the roundness of a face without bold cut

// Each macro fills two fields of PackageFace, file and source, the second by joining string
// literals.
#define MPLUS(file) file, "/usr/share/fonts/opentype/mplus/" file
#define VLGOTHIC(file) file, "/usr/share/fonts/truetype/vlgothic/" file
#define THAI(file) file, "/usr/share/fonts/truetype/tlwg/" file
/// The Thai fonts are scaled so that vowels and tone marks above a letter stay within the em box.
constexpr PackageFace PACKAGE_FACES[] = {
    {"capie", MPLUS("Mplus2-Bold.otf"), {}},
    {"capie_bold", MPLUS("Mplus2-ExtraBold.otf"), {}},
    {"yuru", MPLUS("Mplus2-Regular.otf"), {.roundness = 0.022}},
    {"waku", MPLUS("Mplus2-Medium.otf"), {.roundness = 0.025}},
    {"round", VLGOTHIC("VL-PGothic-Regular.ttf"), {.roundness = 0.025}},
    {"verdana_embed", MPLUS("Mplus2-Medium.otf"), {}},
    {"th_capie", THAI("Loma-Bold.ttf"), {.scale = 0.85}},
    {"th_capie_bold", THAI("Loma-Bold.ttf"), {.scale = 0.85, .roundness = 0.012}},
    {"th_yuru", THAI("Sawasdee-Bold.ttf"), {.scale = 0.88, .roundness = 0.012}},
};
#undef MPLUS
#undef VLGOTHIC
#undef THAI

// Members are destroyed from last to first, so the font is closed before its bytes go. Keep bytes
// declared before font.
struct Face {
  Ptr<const Bytes> bytes;  ///< what the font reads from, and so outlives it; null for a file
  Owned<FT_FaceRec_, FT_Done_Face> font;
  FaceShape shape;
};

// The library is declared before the stroker and the faces, and so is freed after them.
struct Registry {
  Registry() {
    FT_Library started;
    if (FT_Init_FreeType(&started)) throw std::runtime_error("FreeType does not start");
    library.reset(started);
    FT_Stroker made;
    if (FT_Stroker_New(started, &made)) throw std::runtime_error("FreeType has no stroker");
    stroker.reset(made);
  }
  ~Registry() { FcFini(); }  // fontconfig keeps blocks that nothing else frees

  Owned<FT_LibraryRec_, FT_Done_FreeType> library;
  Owned<FT_StrokerRec_, FT_Stroker_Done> stroker;
  std::map<std::string, Face, std::less<>> faces;
  std::map<std::string, Face> systemFaces;          ///< by path and index
  // Points into systemFaces, which is safe to do as a map doesn't move its entries when it grows
  // and none is erased here. Keeping null as well spares another search for the same character.
  std::map<char32_t, Face*> systemFaceOfCharacter;  ///< null where the machine has none
};

Registry& registry() {
  static Registry registry;
  return registry;
}

Face openFace(const std::string& name, FT_Error error, FT_Face font) {
  // Owns the font before the checks below, so that their exceptions close it. After an error there
  // is no font to own.
  Face face{.font = decltype(Face::font)(error ? nullptr : font)};
  if (error) {
    throw DataError("face " + name + ": no readable font (FreeType error " + std::to_string(error) +
                    ")");
  }
  // FreeType selects a Unicode charmap by itself when it opens a font, so a null charmap means
  // that there is none.
  if (!FT_IS_SCALABLE(font) || !font->charmap) {
    throw DataError("face " + name + ": the font has no outlines for Unicode characters");
  }
  return face;
}

Face openFile(const std::string& name, const std::string& path, int32_t index) {
  FT_Face font = nullptr;
  const FT_Error error = FT_New_Face(registry().library.get(), path.c_str(), index, &font);
  return openFace(name, error, font);
}

/// The machine's font for a character; null when there is none.
Face* findSystemFace(char32_t character) {
  const Owned<FcPattern, FcPatternDestroy> wanted(FcPatternCreate());
  const Owned<FcCharSet, FcCharSetDestroy> characters(FcCharSetCreate());
  FcCharSetAddChar(characters.get(), character);
  FcPatternAddCharSet(wanted.get(), FC_CHARSET, characters.get());
  FcPatternAddBool(wanted.get(), FC_SCALABLE, FcTrue);
  FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>("sans-serif"));
  FcPatternAddInteger(wanted.get(), FC_WEIGHT, FC_WEIGHT_BOLD);
  // fontconfig expects both substitutions before a match: the first applies the machine's
  // configuration, the second fills in what is still unset.
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result;
  const Owned<FcPattern, FcPatternDestroy> found(FcFontMatch(nullptr, wanted.get(), &result));
  FcChar8* file = nullptr;
  int index = 0;
  if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return nullptr;
  // A font collection holds several faces in one file, so the index belongs to the key as well.
  // Without one it stays 0.
  FcPatternGetInteger(found.get(), FC_INDEX, 0, &index);

  const std::string path = reinterpret_cast<const char*>(file);
  const std::string key = path + ":" + std::to_string(index);
  auto& faces = registry().systemFaces;
  if (!faces.contains(key)) {
    try {
      // The right side is evaluated first, so a font that fails to open leaves no empty entry
      // behind.
      faces[key] = openFile(key, path, index);
    } catch (const DataError&) {
      return nullptr;
    }
  }
  Face& face = faces[key];
  // fontconfig returns the nearest match even when it lacks the character, so the font itself has
  // the last word.
  return FT_Get_Char_Index(face.font.get(), character) ? &face : nullptr;
}

Face* findNamed(std::string_view name) {
  const auto found = registry().faces.find(name);
  return found == registry().faces.end() ? nullptr : &found->second;
}

struct Glyph {
  Face* face;
  FT_UInt index;
  double x;  ///< where its pen stands
};

struct Line {
  std::vector<Glyph> glyphs;
  double width = 0;
  double growth = 0;  ///< what bold adds, in parts of the em
};

/// The face of the style that has the character, and the glyph's index there.
std::pair<Face*, FT_UInt> findGlyph(char32_t character, Face* own, bool fallback) {
  if (own) {
    // Index 0 is FreeType's answer for a character that the font lacks.
    if (const FT_UInt index = FT_Get_Char_Index(own->font.get(), character)) return {own, index};
  }
  if (!fallback) return {};
  // Goes through the faces in the order of their names, so "capie" is asked before "yuru".
  for (auto& [name, face] : registry().faces) {
    if (const FT_UInt index = FT_Get_Char_Index(face.font.get(), character)) return {&face, index};
  }
  auto& known = registry().systemFaceOfCharacter;
  const auto [entry, isNew] = known.try_emplace(character);
  if (isNew) entry->second = findSystemFace(character);
  if (!entry->second) return {};
  return {entry->second, FT_Get_Char_Index(entry->second->font.get(), character)};
}

std::u32string toCharacters(std::string_view text) {
  std::u32string characters;
  for (const char16_t unit : toUtf16(text)) {
    const bool isSecondHalf = unit >= 0xDC00 && unit <= 0xDFFF && !characters.empty();
    if (isSecondHalf) {
      // Joins a surrogate pair: D83D DE00 gives 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
      characters.back() = 0x10000 + ((characters.back() - 0xD800) << 10) + (unit - 0xDC00);
    } else {
      characters += unit;
    }
  }
  return characters;
}

void setSize(const Face& face, double size) {
  // FreeType counts in 64ths of a point, and at 72 dpi a point is a pixel. Size 20 at scale 0.85
  // gives 1088, which is 17 pixels.
  const auto wanted = static_cast<FT_F26Dot6>(std::lround(size * face.shape.scale * 64));
  FT_Set_Char_Size(face.font.get(), 0, wanted, 72, 72);
}

Line layOut(std::string_view text, const TextStyle& style) {
  Line line;
  // A bold cut registered under the name with "_bold" is used as it is. Without one, the plain
  // face gets thicker strokes through growth, which then applies to fallback glyphs in the line
  // too.
  Face* face = style.bold ? findNamed(style.face + "_bold") : nullptr;
  if (!face) {
    face = findNamed(style.face);
    line.growth = style.bold ? BOLDNESS : 0;
  }
  for (const char32_t character : toCharacters(text)) {
    const auto [owner, index] = findGlyph(character, face, style.fallback);
    if (!owner) continue;
    FT_Fixed advance = 0;  // in the units of the font, so that whole sizes give whole widths
    if (FT_Get_Advance(owner->font.get(), index, FT_LOAD_NO_SCALE, &advance)) continue;
    line.glyphs.push_back({owner, index, line.width});
    // An advance of 500 in a font of 1000 units per em, at scale 0.85 and size 20, moves the pen
    // by 8.5 pixels.
    line.width += advance * owner->shape.scale * style.size / owner->font->units_per_EM;
  }
  return line;
}

}  // namespace

std::span<const PackageFace> packageFaces() {
  return PACKAGE_FACES;
}

void addPackage(const std::string& folder) {
  for (const PackageFace& face : PACKAGE_FACES) {
    // A file that can't be opened throws DataError and ends the loop; the faces before it stay
    // registered.
    addFile(face.name, folder + "/" + face.file, face.shape);
  }
}

void add(const std::string& name, Ptr<const Bytes> font) {
  FT_Face opened = nullptr;
  const FT_Error error = FT_New_Memory_Face(registry().library.get(), font->data(),
                                            static_cast<FT_Long>(font->size()), 0, &opened);
  Face face = openFace(name, error, opened);
  // FreeType reads from the caller's memory without copying it, so the face has to share ownership
  // of the bytes.
  face.bytes = std::move(font);
  // Swapped, not assigned: assignment goes member by member and could release the old bytes while
  // the old font still reads from them. This way the old face dies whole at the end of the
  // function.
  std::swap(registry().faces[name], face);
}

void addFile(const std::string& name, const std::string& path, FaceShape shape) {
  Face face = openFile(name, path, 0);
  face.shape = shape;
  std::swap(registry().faces[name], face);
}

bool has(std::string_view name) {
  return findNamed(name) != nullptr;
}

TextSize measure(std::string_view text, const TextStyle& style) {
  const Line line = layOut(text, style);
  if (line.glyphs.empty()) return {};
  // The room below the baseline is at least 0.12 em. FreeType's descender is negative: -300 of
  // 1000 units at scale 1 and size 20 gives (0.88 + 0.3) * 20 = 23.6 pixels.
  double descent = 1 - ASCENT;
  for (const Glyph& glyph : line.glyphs) {
    const FT_FaceRec& font = *glyph.face->font;
    descent = std::max(descent, -font.descender * glyph.face->shape.scale / font.units_per_EM);
  }
  return {line.width, (ASCENT + descent) * style.size};
}

void draw(Bitmap& bitmap, double x, double y, std::string_view text, const TextStyle& style) {
  const Line line = layOut(text, style);
  const bool isFitted = style.antiAlias == AntiAlias::Normal;
  // Rounded once for the whole line, so that all its glyphs stand on the same pixel row.
  const auto baseline = static_cast<int32_t>(std::lround(y + ASCENT * style.size));
  for (const Glyph& placed : line.glyphs) {
    FT_Face font = placed.face->font.get();
    setSize(*placed.face, style.size);
    FT_Glyph glyph = nullptr;
    // Embedded bitmaps are refused in both modes, since the stroker needs outlines.
    const FT_Int32 hinting = isFitted ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING;
    if (FT_Load_Glyph(font, placed.index, hinting | FT_LOAD_NO_BITMAP) ||
        FT_Get_Glyph(font->glyph, &glyph)) {
      continue;
    }
    // The stroker's radius is in 64ths of a pixel: roundness 0.025 at size 20 gives 32, half a
    // pixel on each side.
    const double growth = (placed.face->shape.roundness + line.growth) * style.size * 64;
    if (growth > 0) {
      FT_Stroker stroker = registry().stroker.get();
      FT_Stroker_Set(stroker, std::lround(growth), FT_STROKER_LINECAP_ROUND,
                     FT_STROKER_LINEJOIN_ROUND, 0);
      // Replaces the glyph by its outer border and frees the one before.
      FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    }
    const double left = x + placed.x;
    // At left = 10.3, Normal draws at pixel 10. Advanced also takes pixel 10 but shifts the
    // outline by the rest, 19 of 64 parts, before rendering.
    const double whole = isFitted ? std::round(left) : std::floor(left);
    FT_Vector origin{isFitted ? 0 : std::lround((left - whole) * 64), 0};
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true)) {
      const auto* shape = reinterpret_cast<FT_BitmapGlyph>(glyph);
      const FT_Bitmap& pixels = shape->bitmap;
      // left counts from the origin to the bitmap's first column, top from the baseline up to its
      // first row; y grows downwards here, so top is subtracted.
      bitmap.paint({pixels.buffer, static_cast<int32_t>(pixels.width),
                    static_cast<int32_t>(pixels.rows), pixels.pitch},
                   static_cast<int32_t>(whole) + shape->left, baseline - shape->top, style.color);
    }
    // Frees the bitmap, or the outline if rendering failed, as FT_Glyph_To_Bitmap replaces the
    // glyph only on success.
    FT_Done_Glyph(glyph);
  }
}

FaceMetrics metrics(const std::string& name, double size) {
  const Face* face = findNamed(name);
  if (!face) return {};
  const auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face->font.get(), FT_SFNT_OS2));
  // The x-height is in the OS/2 table only from version 2 on; otherwise half an em is assumed. The
  // strikethrough runs at half that height: 5 pixels above the baseline for size 20 at scale 1.
  const bool hasHeight = table && table->version >= 2 && table->sxHeight > 0;
  const double xHeight =
      hasHeight ? static_cast<double>(table->sxHeight) / face->font->units_per_EM : 0.5;
  return {-ASCENT * size, size, -xHeight / 2 * face->shape.scale * size};
}

}  // namespace runtime::faces
