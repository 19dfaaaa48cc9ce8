#pragma once

#include <array>

#include "platform/quorral/textures/Texture.h"

namespace quorral {

class DisplayObject;
class Painter;

/// Draws an object into a texture and that texture, changed, on the screen.
class FragmentFilter : public runtime::Object {
 public:
  /// How far the effect reaches beyond the object's bounds, in points.
  virtual double padding() const { return 0; }
  /// Draws the object through the filter, in the painter's current state.
  void render(DisplayObject& object, Painter& painter);
  double resolution = 1;

 protected:
  /// Called in the space where the texture covers `area`.
  virtual void draw(Painter& painter, Ptr<Texture> picture, const Rectangle& area) = 0;
};

class BlurFilter : public FragmentFilter {
 public:
  explicit BlurFilter(double blurX = 1, double blurY = 1) : blurX(blurX), blurY(blurY) {}
  double padding() const override;
  double blurX, blurY;

 protected:
  void draw(Painter& painter, Ptr<Texture> picture, const Rectangle& area) override;
};

class GlowFilter : public FragmentFilter {
 public:
  explicit GlowFilter(uint32_t color = 0xFFFF00, double alpha = 1, double blur = 1)
      : color(color), alpha(alpha), blur(blur) {}
  double padding() const override;
  uint32_t color;
  double alpha, blur;

 protected:
  void draw(Painter& painter, Ptr<Texture> picture, const Rectangle& area) override;
};

class DropShadowFilter : public FragmentFilter {
 public:
  explicit DropShadowFilter(double distance = 4, double angle = 0.785, uint32_t color = 0,
                            double alpha = 0.5, double blur = 1)
      : distance(distance), angle(angle), color(color), alpha(alpha), blur(blur) {}
  double padding() const override;
  double distance, angle;
  uint32_t color;
  double alpha, blur;

 protected:
  void draw(Painter& painter, Ptr<Texture> picture, const Rectangle& area) override;
};

/// Four rows of five: each channel from red, green, blue, alpha and a constant in 0..255.
class ColorMatrixFilter : public FragmentFilter {
 public:
  std::array<double, 20> matrix = IDENTITY;

  void reset() { matrix = IDENTITY; }
  void concat(const std::array<double, 20>& next);
  void invert();
  void adjustSaturation(double amount);  ///< all four from -1 to 1, 0 changes nothing
  void adjustContrast(double amount);
  void adjustBrightness(double amount);
  void adjustHue(double amount);
  void tint(uint32_t color, double amount = 1);

  static constexpr std::array<double, 20> IDENTITY = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0,
                                                      0, 0, 1, 0, 0, 0, 0, 0, 1, 0};

 protected:
  void draw(Painter& painter, Ptr<Texture> picture, const Rectangle& area) override;
};

}  // namespace quorral
