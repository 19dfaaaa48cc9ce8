#pragma once

#include <cmath>
#include <numbers>
#include <random>

namespace packer {

constexpr int32_t RATE = 44100;

/// White noise through a band-pass filter whose centre may move.
class Noise {
 public:
  explicit Noise(uint32_t seed) : random_(seed) {}

  /// `width` in octaves. With `grains`, so many clicks a second instead of a steady hiss.
  double next(double centre, double width, double grains = 0) {
    double source = random_() * (2.0 / std::minstd_rand::max()) - 1;
    if (grains > 0) {
      const bool click = random_() * (1.0 / std::minstd_rand::max()) < grains / RATE;
      source = click ? source * 12 : 0;
    }
    const double step = 2 * std::sin(std::numbers::pi * std::min(centre, RATE / 6.5) / RATE);
    low_ += step * band_;
    const double high = source - low_ - width * band_;
    band_ += step * high;
    // Narrow and low bands let less through; bring all to about the same strength.
    return band_ * std::sqrt(width / step) * 0.5;
  }

 private:
  std::minstd_rand random_;
  double low_ = 0, band_ = 0;
};

}  // namespace packer
