/*
 * Paints boxes, borders, text and pictures onto a bitmap, cut to the clip on top of a stack.
 * Shapes are described by a coverage from 0 to 1 for each pixel, which paint() turns into a mask
 * for the target to colour; square opaque boxes, text and pictures take shorter ways. The scaling
 * of pictures at the end stands apart from the canvas and works with weights, first across and
 * then down.
 */
#include "platform/runtime/WebCanvas.h"

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

// Rectangles that lie apart give a negative size: 0 to 10 and 20 to 30 give left 20 and width -10.
// Callers ask empty() before they draw.
PixelRect intersect(const PixelRect& a, const PixelRect& b) {
  const int32_t left = std::max(a.x, b.x), top = std::max(a.y, b.y);
  return {left, top, std::min(a.x + a.width, b.x + b.width) - left,
          std::min(a.y + a.height, b.y + b.height) - top};
}

/// The pixels that an area touches.
PixelRect around(double left, double top, double right, double bottom) {
  const auto x = static_cast<int32_t>(std::floor(left)), y = static_cast<int32_t>(std::floor(top));
  return {x, y, static_cast<int32_t>(std::ceil(right)) - x,
          static_cast<int32_t>(std::ceil(bottom)) - y};
}

/// What is left of a box inside its borders.
RoundBox shrink(const RoundBox& box, const BoxBorders& borders) {
  const auto& [top, right, bottom, left] = borders.sides;
  // A border takes its width off the radius: 10 inside a border of 4 leaves 6, inside one of 12 a
  // square corner.
  auto corner = [](RoundBox::Radius radius, double x, double y) {
    return RoundBox::Radius{std::max(0.0, radius.x - x), std::max(0.0, radius.y - y)};
  };
  return {box.left + left.width,
          box.top + top.width,
          box.right - right.width,
          box.bottom - bottom.width,
          {corner(box.corners[0], left.width, top.width),
           corner(box.corners[1], right.width, top.width),
           corner(box.corners[2], right.width, bottom.width),
           corner(box.corners[3], left.width, bottom.width)}};
}

/// Which side of the border a pixel belongs to: corners are cut from edge to edge.
size_t sideAt(const RoundBox& box, const BoxBorders& borders, double x, double y) {
  // Each distance is measured in widths of its side, so the cut runs from the outer corner to the
  // inner one even between unequal sides. With a top of 10 and a left of 20, a pixel 4 down and 10
  // in has 0.4 and 0.5, and belongs to the top.
  const std::array distances = {y - box.top, box.right - x, box.bottom - y, x - box.left};
  size_t nearest = 0;
  double least = std::numeric_limits<double>::infinity();
  for (size_t side = 0; side < 4; ++side) {
    const double width = borders.sides[side].width;
    // Sides without width are passed over, which also avoids a division by zero. On a tie the
    // earlier side wins.
    if (width > 0 && distances[side] / width < least) {
      least = distances[side] / width;
      nearest = side;
    }
  }
  return nearest;
}

/// The parts that each old pixel has in a new one, for one direction.
struct Parts {
  // The first old pixel that counts; the weights belong to it and those right behind it, and add
  // up to 1.
  int32_t first;
  std::vector<float> weights;
};

// Weights fall off evenly from the new pixel's centre. From 4 pixels to 2 the step and reach are 2
// and the first centre is 0.5, so old pixels 0, 1 and 2 weigh 0.75, 0.75 and 0.25, which become
// 3/7, 3/7 and 1/7.
std::vector<Parts> partsFor(int32_t from, int32_t to) {
  const double step = static_cast<double>(from) / to;
  // When a picture grows the step is below 1; a reach of 1 still blends the two nearest old
  // pixels.
  const double reach = std::max(1.0, step);
  std::vector<Parts> all;
  for (int32_t i = 0; i < to; ++i) {
    const double center = (i + 0.5) * step - 0.5;
    const int32_t first = std::max(0, static_cast<int32_t>(std::ceil(center - reach)));
    const int32_t last = std::min(from - 1, static_cast<int32_t>(std::floor(center + reach)));
    Parts parts{first, {}};
    float sum = 0;
    for (int32_t j = first; j <= last; ++j) {
      parts.weights.push_back(static_cast<float>(1 - std::abs(j - center) / reach));
      sum += parts.weights.back();
    }
    // At the edges some weights are missing; without this division the picture would darken there.
    for (float& weight : parts.weights) weight /= sum;
    all.push_back(std::move(parts));
  }
  return all;
}

}  // namespace

bool RoundBox::isPlain() const {
  return std::ranges::all_of(corners, [](Radius radius) { return radius.x <= 0 || radius.y <= 0; });
}

// Away from round corners this is the exact area of the pixel inside the box. In a corner it is
// estimated from the distance of the pixel's centre to the ellipse: with a radius of 10 and a
// centre 7.5 and 6.5 away from the ellipse's, hypot gives 0.992, outside is -0.075 and the
// coverage 0.575.
double RoundBox::coverage(int32_t x, int32_t y) const {
  const double centerX = x + 0.5, centerY = y + 0.5;
  const double width = std::min(x + 1.0, right) - std::max<double>(x, left);
  const double height = std::min(y + 1.0, bottom) - std::max<double>(y, top);
  if (width <= 0 || height <= 0) return 0;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Radius radius = corners[i];
    if (radius.x <= 0 || radius.y <= 0) continue;
    const bool isRight = i == 1 || i == 2, isBottom = i >= 2;
    const double dx = isRight ? centerX - (right - radius.x) : left + radius.x - centerX;
    const double dy = isBottom ? centerY - (bottom - radius.y) : top + radius.y - centerY;
    // Only a pixel beyond the ellipse's centre in both directions is shaped by the corner; the
    // others lie along straight edges.
    if (dx <= 0 || dy <= 0) continue;
    const double outside =
        (std::hypot(dx / radius.x, dy / radius.y) - 1) * std::min(radius.x, radius.y);
    return std::clamp(0.5 - outside, 0.0, 1.0);
  }
  return width * height;
}

void WebCanvas::pushClip(const PixelRect& clip) {
  // The stack starts with the target's bounds and each clip is cut by the one below, so the top
  // one alone holds them all. Each popClip() must answer a push, since the first entry has to
  // stay.
  clips_.push_back(intersect(clips_.back(), clip));
}

// Builds one mask byte for each visible pixel, row by row, so coverage() is asked with positions
// on the target and never for what the clip hides.
template <class Shape>
void WebCanvas::paint(const PixelRect& area, uint32_t color, Shape coverage) {
  const PixelRect visible = intersect(area, clips_.back());
  if (visible.empty() || color >> 24 == 0) return;
  std::vector<uint8_t> mask;
  mask.reserve(static_cast<size_t>(visible.width) * visible.height);
  for (int32_t y = visible.y; y < visible.y + visible.height; ++y) {
    for (int32_t x = visible.x; x < visible.x + visible.width; ++x) {
      mask.push_back(static_cast<uint8_t>(std::lround(255 * coverage(x, y))));
    }
  }
  target_.paint({mask.data(), visible.width, visible.height, visible.width}, visible.x, visible.y,
                color);
}

void WebCanvas::fill(const RoundBox& box, uint32_t color) {
  const PixelRect area = around(box.left, box.top, box.right, box.bottom);
  // Needs no mask: the box is filled out to the whole pixels that it touches, so 2.5 to 7.2 fills
  // 2 to 8.
  if (box.isPlain() && color >> 24 == 255) {
    const PixelRect visible = intersect(area, clips_.back());
    if (!visible.empty()) target_.fill(visible, color);
    return;
  }
  paint(area, color, [&](int32_t x, int32_t y) { return box.coverage(x, y); });
}

// Draws a ring: what the outer box covers, less what the inner one covers. Four strips around the
// middle are each gone through once for every side that has a width.
void WebCanvas::frame(const RoundBox& box, const BoxBorders& borders) {
  const RoundBox inner = shrink(box, borders);
  const auto& corners = box.corners;
  // The middle is left out, which is most of a large box.
  const double top = std::max({inner.top, box.top + corners[0].y, box.top + corners[1].y});
  // In a low box the round corners can reach past each other; the middle then gets no height
  // instead of a negative one.
  const double bottom =
      std::max(top, std::min({inner.bottom, box.bottom - corners[2].y, box.bottom - corners[3].y}));
  const std::array areas = {
      around(box.left, box.top, box.right, top), around(inner.right, top, box.right, bottom),
      around(box.left, bottom, box.right, box.bottom), around(box.left, top, inner.left, bottom)};
  for (const PixelRect& area : areas) {
    for (size_t side = 0; side < 4; ++side) {
      const auto& [width, color, dashLength] = borders.sides[side];
      if (width <= 0) continue;
      paint(area, color, [&, dash = dashLength](int32_t x, int32_t y) {
        // Each pixel goes to one side only, so sides of different colours don't mix where they
        // meet.
        if (sideAt(box, borders, x + 0.5, y + 0.5) != side) return 0.0;
        // Top and bottom count dashes from the left edge, the other two from the top. A dash
        // length of 3 draws pixels 0 to 2 and leaves out 3 to 5.
        const double along = side % 2 == 0 ? x - box.left : y - box.top;
        if (dash > 0 && std::fmod(along, 2 * dash) >= dash) return 0.0;
        return box.coverage(x, y) * (1 - inner.coverage(x, y));
      });
    }
  }
}

void WebCanvas::text(double x, double y, const std::string& text, const TextStyle& style) {
  const TextSize size = faces::measure(text, style);
  // Accents and slanted strokes may leave the measured box a little.
  const double margin = style.size / 2;
  const PixelRect area =
      around(x - margin, y - margin, x + size.width + margin, y + size.height + margin);
  const PixelRect visible = intersect(area, clips_.back());
  if (visible.empty()) return;
  // faces::draw() takes no clip. If only the target's own edge cuts the text, it is drawn
  // directly; else it goes onto a bitmap as large as the visible part, moved by that part's
  // origin, and is blended from there.
  if (visible == intersect(area, target_.bounds())) {
    faces::draw(target_, x, y, text, style);
    return;
  }
  Bitmap apart(visible.width, visible.height);
  faces::draw(apart, x - visible.x, y - visible.y, text, style);
  target_.blend(apart, apart.bounds(), visible.x, visible.y);
}

void WebCanvas::picture(const Bitmap& picture, int32_t x, int32_t y) {
  const PixelRect visible = intersect({x, y, picture.width(), picture.height()}, clips_.back());
  if (visible.empty()) return;
  // The part read starts where the clip does: a picture at x -10 under a clip from 0 is read from
  // its column 10.
  target_.blend(picture, {visible.x - x, visible.y - y, visible.width, visible.height}, visible.x,
                visible.y);
}

Ptr<Bitmap> scaled(const Bitmap& picture, int32_t width, int32_t height) {
  auto result = std::make_shared<Bitmap>(width, height, picture.hasAlpha());
  const auto columns = partsFor(picture.width(), width), rows = partsFor(picture.height(), height);
  const size_t oldStride = 4 * static_cast<size_t>(picture.width());
  // First narrow the rows that are needed, then join them downwards.
  std::vector<float> narrow(static_cast<size_t>(picture.height()) * width * 4);
  float* to = narrow.data();
  for (int32_t y = 0; y < picture.height(); ++y) {
    const uint8_t* row = picture.data() + oldStride * y;
    for (const auto& [first, weights] : columns) {
      for (size_t i = 0; i < weights.size(); ++i) {
        for (size_t c = 0; c < 4; ++c) to[c] += weights[i] * row[4 * (first + i) + c];
      }
      to += 4;
    }
  }
  const size_t stride = 4 * static_cast<size_t>(width);
  std::vector<float> sum(stride);
  uint8_t* pixel = result->data();
  for (const auto& [first, weights] : rows) {
    std::ranges::fill(sum, 0.0f);
    for (size_t i = 0; i < weights.size(); ++i) {
      const float* row = &narrow[stride * (first + i)];
      for (size_t x = 0; x < stride; ++x) sum[x] += weights[i] * row[x];
    }
    // Adding a half rounds to the nearest. No weight is negative, so only the upper end needs a
    // limit.
    for (float value : sum) *pixel++ = static_cast<uint8_t>(std::min(255.0f, value + 0.5f));
  }
  return result;
}

}  // namespace runtime
