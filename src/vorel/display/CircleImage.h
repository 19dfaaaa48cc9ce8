#pragma once

#include "platform/quorral/display/Canvas.h"
#include "platform/quorral/display/Image.h"

namespace vorel {

using quorral::Texture;
using runtime::Ptr;

/// A picture that shows only slices of a circle.
class CircleImage : public quorral::Image {
 public:
  /// A slice as fractions of the full turn, clockwise from the top.
  struct Slice {
    double start, finish;
  };

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit CircleImage(Ptr<Texture> texture = nullptr);

  /// Takes the middle of the image for the middle of the circle; before the first setup().
  void init() { center_ = {quadWidth() / 2, quadHeight() / 2}; }
  /// Replaces what is shown; no slices hide the whole image.
  void setup(const std::vector<Slice>& slices);
  double sides() const { return sides_; }  ///< corners of the polygon around the circle
  void setSides(double sides) { sides_ = sides; }

 private:
  Ptr<quorral::Canvas> slices_;
  quorral::Point center_;
  double sides_ = 8;
};

}  // namespace vorel
