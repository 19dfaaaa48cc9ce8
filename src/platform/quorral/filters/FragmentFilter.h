#pragma once

#include "platform/quorral/rendering/Painter.h"
#include "platform/quorral/textures/Texture.h"

namespace quorral {

class DisplayObject;

/// Draws an object into a texture and that texture, changed, on the screen.
class FragmentFilter : public runtime::Object {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// Draws the object through the filter, in the painter's current state.
  void render(DisplayObject& object, Painter& painter);

  /// Pixels of the texture for each pixel of the screen.
  double resolution() const { return resolution_; }
  void setResolution(double resolution) { change(resolution_, resolution); }

 protected:
  /// How far the effect reaches beyond the object's bounds, in points.
  virtual double padding() const { return 0; }
  /// Called in the space where the texture covers `area`.
  virtual void draw(Painter& painter, const Texture& picture, const Rectangle& area) = 0;

  /// Draws the picture blurred on both axes and then with other colours.
  void drawBlurred(Painter& painter, const Texture& picture, const Rectangle& area, double blurX,
                   double blurY, const ColorMatrix& colors = SAME_COLORS);
  /// Sets a field and asks for a new picture.
  template <class T>
  void change(T& field, const T& value) {
    field = value;
    changed();
  }

 private:
  static void changed();
  /// Kept from frame to frame as long as the size stays.
  Texture& target(Ptr<Texture>& kept, const Rectangle& area, double scale);

  double resolution_ = 1;
  Ptr<Texture> picture_, halfBlurred_;
};

class BlurFilter : public FragmentFilter {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  explicit BlurFilter(double blurX = 1, double blurY = 1) : blurX_(blurX), blurY_(blurY) {}

  double blurX() const { return blurX_; }  ///< points over which an edge is spread
  void setBlurX(double blur) { change(blurX_, blur); }
  double blurY() const { return blurY_; }
  void setBlurY(double blur) { change(blurY_, blur); }

 protected:
  double padding() const override;
  void draw(Painter& painter, const Texture& picture, const Rectangle& area) override;

 private:
  double blurX_, blurY_;
};

/// The object's shape in one colour, blurred and perhaps shifted, behind the object.
class DropShadowFilter : public FragmentFilter {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  explicit DropShadowFilter(double distance = 4, double angle = 0.785, uint32_t color = 0,
                            double alpha = 0.5, double blur = 1)
      : distance_(distance), angle_(angle), color_(color), alpha_(alpha), blur_(blur) {}

  double distance() const { return distance_; }
  void setDistance(double distance) { change(distance_, distance); }
  double angle() const { return angle_; }  ///< radians, clockwise from the right
  void setAngle(double angle) { change(angle_, angle); }
  uint32_t color() const { return color_; }
  void setColor(uint32_t color) { change(color_, color); }
  double alpha() const { return alpha_; }
  void setAlpha(double alpha) { change(alpha_, alpha); }
  double blur() const { return blur_; }
  void setBlur(double blur) { change(blur_, blur); }

 protected:
  double padding() const override;
  void draw(Painter& painter, const Texture& picture, const Rectangle& area) override;

 private:
  double distance_, angle_;
  uint32_t color_;
  double alpha_, blur_;
};

class GlowFilter : public DropShadowFilter {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  explicit GlowFilter(uint32_t color = 0xFFFF00, double alpha = 1, double blur = 1)
      : DropShadowFilter(0, 0, color, alpha, blur) {}
};

class ColorMatrixFilter : public FragmentFilter {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  const ColorMatrix& matrix() const { return matrix_; }
  void setMatrix(const ColorMatrix& matrix) { change(matrix_, matrix); }
  void reset() { setMatrix(SAME_COLORS); }
  /// What follows comes after the changes so far.
  void concat(const ColorMatrix& next);
  void adjustSaturation(double amount);  ///< all four from -1 to 1, 0 changes nothing
  void adjustContrast(double amount);
  void adjustBrightness(double amount);
  void adjustHue(double amount);

 protected:
  void draw(Painter& painter, const Texture& picture, const Rectangle& area) override;

 private:
  ColorMatrix matrix_ = SAME_COLORS;
};

}  // namespace quorral
