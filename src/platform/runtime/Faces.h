#pragma once

#include <span>
#include <string>
#include <string_view>

#include "platform/runtime/Bitmap.h"

namespace runtime {

enum class AntiAlias {
  Normal,    ///< fitted to whole pixels: crisp at small sizes
  Advanced,  ///< the true shapes at their true places
};

struct TextStyle {
  std::string face;
  double size = 12;             ///< of the em box, in pixels
  uint32_t color = 0xFFFFFFFF;  ///< 0xAARRGGBB
  bool bold = false;
  AntiAlias antiAlias = AntiAlias::Normal;
  /// Characters that the face lacks come from the other faces, then from the machine's fonts.
  /// Without it they take no room and are not drawn.
  bool fallback = false;
};

struct TextSize {
  double width = 0, height = 0;
};

/// In pixels from the baseline, negative upwards.
struct FaceMetrics {
  double emTop = 0, emHeight = 0, strikethrough = 0;
};

/// How a font's glyphs are changed to suit the game.
struct FaceShape {
  double scale = 1;  ///< of the glyphs in the em box
  double roundness =
      0;  ///< by how much of the em the strokes grow on each side, with round corners
};

/// A face that comes with the game.
struct PackageFace {
  const char* name;    ///< by which texts ask for it
  const char* file;    ///< in the package's folder "fonts"; faces may share one
  const char* source;  ///< the system file that the packer copies there
  FaceShape shape;
};

/// The font faces by name. All faces stand on one baseline, 88% down the em box, so that they mix
/// in one line.
namespace faces {

std::span<const PackageFace> packageFaces();

/// Registers all of them out of a folder that holds their files.
void addPackage(const std::string& folder);
/// Registers a face, or replaces the one of that name. Throws DataError for a broken font.
void add(const std::string& name, Ptr<const Bytes> font);
void addFile(const std::string& name, const std::string& path, FaceShape shape = {});
bool has(std::string_view name);

/// The room that one line takes, from the top of the em box to below its descenders. Both are 0
/// when none of its characters can be drawn.
TextSize measure(std::string_view text, const TextStyle& style);
/// Draws one line; x, y is the top left corner of its em box. Accents may rise above it.
void draw(Bitmap& bitmap, double x, double y, std::string_view text, const TextStyle& style);
/// All 0 for an unknown face.
FaceMetrics metrics(const std::string& face, double size);

}  // namespace faces

}  // namespace runtime
