/*
 * Draws display objects through filters. FragmentFilter::render() paints the object into a texture
 * with a margin around it and hands that to draw(), where each filter puts it on the painter's
 * current target blurred, with a shadow or with changed colours. The textures are kept and made
 * anew only when their size or scale changes.
 */
#include "platform/quorral/filters/FragmentFilter.h"

#include <numbers>

#include "platform/quorral/core/Display.h"

namespace quorral {

namespace {

/// How bright each channel looks.
constexpr double RED = 0.299, GREEN = 0.587, BLUE = 0.114;

constexpr double MOST_PIXELS = 4096;

/// The shape in one colour.
ColorMatrix silhouette(uint32_t color, double alpha) {
  const auto channel = [color](int32_t shift) {
    return static_cast<double>(color >> shift & 0xFF);
  };
  // Each row makes one channel out of red, green, blue, alpha and a constant. The colour rows use
  // the constant alone, so 0xFF8000 gives 255, 128 and 0 whatever the picture holds; the last row
  // scales its alpha.
  return {0, 0, 0, 0, channel(16), 0, 0, 0, 0,     channel(8),
          0, 0, 0, 0, channel(0),  0, 0, 0, alpha, 0};
}

}  // namespace

const runtime::ClassInfo& FragmentFilter::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<FragmentFilter>("quorral.filters.FragmentFilter",
                                        runtime::Object().classOf())
          .property("resolution", &FragmentFilter::resolution, &FragmentFilter::setResolution);
  return info;
}

// Filters can be set up without a current display; there is nothing to redraw then.
void FragmentFilter::changed() {
  if (Display* display = Display::ifCurrent()) display->setRequiresRedraw();
}

// Size and scale must match exactly for the kept texture to be used again, which is why render()
// rounds both.
Texture& FragmentFilter::target(Ptr<Texture>& kept, const Rectangle& area, double scale) {
  if (!kept || kept->width() != area.width || kept->height() != area.height ||
      kept->scale() != scale) {
    kept = Texture::target(area.width, area.height, scale);
  }
  return *kept;
}

void FragmentFilter::render(DisplayObject& object, Painter& painter) {
  Rectangle area = object.getBounds(&object);
  // A scale of zero would end in a division by zero in sized().
  if (area.isEmpty() || painter.pixelScale() == 0) return;
  // The scale goes in steps and the size in tiles, so that an object which grows or moves its parts
  // keeps its textures for a while.
  constexpr double STEPS = 2, TILE = 64;
  // Rounds up to the next half power of two: 1.2 has a logarithm of about 0.26, which becomes 0.5
  // and gives a scale of about 1.41.
  double scale =
      std::exp2(std::ceil(std::log2(painter.pixelScale() * resolution_) * STEPS) / STEPS);
  const double margin = std::ceil(padding());
  // Reads scale by reference and so must be called after the limit below is applied. At scale 1
  // with a margin of 10, a size of 100 needs 120 pixels and gets 128, two tiles.
  const auto sized = [&](double size) {
    return std::ceil((size + 2 * margin) * scale / TILE) * TILE / scale;
  };
  // Lowers the scale for large objects: a side of 5000 points, margins included, gets at most
  // about 0.82.
  scale = std::min(
      {scale, MOST_PIXELS / (area.width + 2 * margin), MOST_PIXELS / (area.height + 2 * margin)});
  // The origin moves by the margin alone, so the spare room of the tiles lies at the right and the
  // bottom.
  area = {area.x - margin, area.y - margin, sized(area.width), sized(area.height)};

  painter.beginTarget(target(picture_, area, scale), area);
  object.render(painter);
  painter.endTarget();
  draw(painter, *picture_, area);
}

void FragmentFilter::drawBlurred(Painter& painter, const Texture& picture, const Rectangle& area,
                                 double blurX, double blurY, const ColorMatrix& colors) {
  // With a blur along one axis or none, a single pass does it all. Negative blurs count as zero.
  if (blurX <= 0 || blurY <= 0) {
    return painter.drawFiltered(picture, area,
                                {std::max(blurX, 0.0), std::max(blurY, 0.0), colors});
  }
  // Blurs along x into a texture between, then along y from there. The colours wait for the second
  // pass, so that they are applied once.
  painter.beginTarget(target(halfBlurred_, area, picture.scale()), area);
  painter.drawFiltered(picture, area, {.blurX = blurX});
  painter.endTarget();
  painter.drawFiltered(*halfBlurred_, area, {.blurY = blurY, .colors = colors});
}

const runtime::ClassInfo& BlurFilter::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<BlurFilter>("quorral.filters.BlurFilter", FragmentFilter::classInfo())
          .constructor<double, double>()
          .property("blurX", &BlurFilter::blurX, &BlurFilter::setBlurX)
          .property("blurY", &BlurFilter::blurY, &BlurFilter::setBlurY);
  return info;
}

double BlurFilter::padding() const {
  // The larger blur sets the margin on all sides.
  return std::max({blurX_, blurY_, 0.0}) * FilterPass::REACH;
}

void BlurFilter::draw(Painter& painter, const Texture& picture, const Rectangle& area) {
  drawBlurred(painter, picture, area, blurX_, blurY_);
}

const runtime::ClassInfo& DropShadowFilter::classInfo() {
  using F = DropShadowFilter;
  static const runtime::ClassInfo info =
      runtime::Describe<F>("quorral.filters.DropShadowFilter", FragmentFilter::classInfo())
          .constructor<double, double, uint32_t, double, double>()
          .property("distance", &F::distance, &F::setDistance)
          .property("angle", &F::angle, &F::setAngle)
          .property("color", &F::color, &F::setColor)
          .property("alpha", &F::alpha, &F::setAlpha)
          .property("blur", &F::blur, &F::setBlur);
  return info;
}

double DropShadowFilter::padding() const {
  // The distance counts in full whatever the angle, so turning the shadow leaves the size of the
  // textures alone.
  return std::max(blur_, 0.0) * FilterPass::REACH + std::abs(distance_);
}

void DropShadowFilter::draw(Painter& painter, const Texture& picture, const Rectangle& area) {
  // At an angle of 0 the shadow moves along x by the whole distance, after a quarter turn along y.
  const Rectangle shifted = {area.x + std::cos(angle_) * distance_,
                             area.y + std::sin(angle_) * distance_, area.width, area.height};
  // The shadow comes first, so that the picture lies on top of it.
  drawBlurred(painter, picture, shifted, blur_, blur_, silhouette(color_, alpha_));
  painter.drawFiltered(picture, area, {});
}

const runtime::ClassInfo& GlowFilter::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<GlowFilter>("quorral.filters.GlowFilter", DropShadowFilter::classInfo())
          .constructor<uint32_t, double, double>();
  return info;
}

const runtime::ClassInfo& ColorMatrixFilter::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<ColorMatrixFilter>(
      "quorral.filters.ColorMatrixFilter", FragmentFilter::classInfo());
  return info;
}

// The present matrix works first and next on its result, so the order of calls matters. Doubling
// after an offset of 10 gives an offset of 2 * 10 = 20; adding the offset after the doubling
// leaves it at 10. The product is built apart because its entries still need the old values of
// matrix_.
void ColorMatrixFilter::concat(const ColorMatrix& next) {
  ColorMatrix product;
  for (int32_t row = 0; row < 4; ++row) {
    for (int32_t column = 0; column < 5; ++column) {
      double sum = column == 4 ? next[row * 5 + 4] : 0;
      for (int32_t i = 0; i < 4; ++i) sum += next[row * 5 + i] * matrix_[i * 5 + column];
      product[row * 5 + column] = sum;
    }
  }
  setMatrix(product);
}

// At 0 nothing changes; at -1 kept is 0 and each colour row yields the brightness, which is grey.
// The factors of a row add up to 1, so greys stay as they are.
void ColorMatrixFilter::adjustSaturation(double amount) {
  const double kept = amount + 1, red = -amount * RED, green = -amount * GREEN,
               blue = -amount * BLUE;
  concat({red + kept,
          green,
          blue,
          0,
          0,
          red,
          green + kept,
          blue,
          0,
          0,  //
          red,
          green,
          blue + kept,
          0,
          0,
          0,
          0,
          0,
          1,
          0});
}

// The offset holds 128 in place while the rest moves away from it or towards it: with 0.5, 200
// becomes 300 - 64 = 236.
void ColorMatrixFilter::adjustContrast(double amount) {
  const double factor = amount + 1, middle = 128 * -amount;
  concat({factor, 0, 0,      0, middle, 0, factor, 0, 0, middle,  //
          0,      0, factor, 0, middle, 0, 0,      0, 1, 0});
}

// The amount is a share of the full range, so 0.2 adds 51 to each colour channel.
void ColorMatrixFilter::adjustBrightness(double amount) {
  const double more = 255 * amount;
  concat({1, 0, 0, 0, more, 0, 1, 0, 0, more, 0, 0, 1, 0, more, 0, 0, 0, 1, 0});
}

// An amount of 1 is half a turn, and 0 leaves the colours alone, with a cosine of 1 and a sine of
// 0. The factors of each colour row add up to 1 at any angle, which keeps greys unchanged.
void ColorMatrixFilter::adjustHue(double amount) {
  // A turn about the grey axis that keeps the brightness.
  const double cosine = std::cos(amount * std::numbers::pi),
               sine = std::sin(amount * std::numbers::pi);
  concat({RED + cosine * (1 - RED) - sine * RED,
          GREEN - cosine * GREEN - sine * GREEN,
          BLUE - cosine * BLUE + sine * (1 - BLUE),
          0,
          0,
          RED - cosine * RED + sine * 0.143,
          GREEN + cosine * (1 - GREEN) + sine * 0.140,
          BLUE - cosine * BLUE - sine * 0.283,
          0,
          0,
          RED - cosine * RED - sine * (1 - RED),
          GREEN - cosine * GREEN + sine * GREEN,
          BLUE + cosine * (1 - BLUE) + sine * BLUE,
          0,
          0,
          0,
          0,
          0,
          1,
          0});
}

void ColorMatrixFilter::draw(Painter& painter, const Texture& picture, const Rectangle& area) {
  painter.drawFiltered(picture, area, {.colors = matrix_});
}

}  // namespace quorral
