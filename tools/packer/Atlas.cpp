#include "Atlas.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

namespace packer {

namespace {

constexpr int32_t LARGEST_PAGE = 2048;
constexpr int32_t GAP = 2;
/// Pixels around each frame that belong to it.
constexpr int32_t BLEED = 1;

void keepWhole(Frame& frame) {
  frame.width = frame.picture.width;
  frame.height = frame.picture.height;
}

void trim(Frame& frame) {
  const Picture& picture = frame.picture;
  int32_t left = picture.width, right = -1, top = picture.height, bottom = -1;
  for (int32_t y = 0; y < picture.height; y++) {
    for (int32_t x = 0; x < picture.width; x++) {
      if (picture.at(x, y) >> 24 == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = y;
    }
  }
  // A frame without a visible pixel keeps one, since a texture can't be empty.
  if (right < 0) left = right = top = bottom = 0;
  frame.trimX = left;
  frame.trimY = top;
  frame.width = right - left + 1;
  frame.height = bottom - top + 1;
}

/// The upper outline of what is placed already, from left to right.
class Skyline {
 public:
  explicit Skyline(int32_t width) : width_(width), steps_{{0, 0}} {}

  /// Places a box where its lower edge ends highest; false when the page is too narrow.
  bool place(int32_t width, int32_t height, int32_t& x, int32_t& y) {
    int32_t best = -1;
    y = std::numeric_limits<int32_t>::max();
    for (size_t i = 0; i < steps_.size(); i++) {
      const int32_t top = topAt(i, width);
      if (top < 0 || top >= y) continue;
      best = static_cast<int32_t>(i);
      y = top;
    }
    if (best < 0) return false;
    x = steps_[best].x;
    cover(x, width, y + height);
    return true;
  }

 private:
  struct Step {
    int32_t x, y;
  };

  int32_t endOf(size_t i) const { return i + 1 < steps_.size() ? steps_[i + 1].x : width_; }

  /// The highest place for a box that begins at a step, or -1 when it doesn't fit.
  int32_t topAt(size_t first, int32_t width) const {
    const int32_t end = steps_[first].x + width;
    if (end > width_) return -1;
    int32_t top = 0;
    for (size_t i = first; i < steps_.size() && steps_[i].x < end; i++) {
      top = std::max(top, steps_[i].y);
    }
    return top;
  }

  void cover(int32_t x, int32_t width, int32_t y) {
    const int32_t end = x + width;
    std::vector<Step> steps;
    for (size_t i = 0; i < steps_.size(); i++) {
      if (steps_[i].x == x) steps.push_back({x, y});
      if (steps_[i].x < x || steps_[i].x >= end) {
        steps.push_back(steps_[i]);
      } else if (endOf(i) > end) {
        steps.push_back({end, steps_[i].y});
      }
    }
    steps_ = std::move(steps);
  }

  int32_t width_;
  std::vector<Step> steps_;
};

/// Gives every frame its place on a page of that width; answers the height of the page.
int32_t place(const std::vector<Frame*>& frames, int32_t pageWidth) {
  // Each box carries the gap on its right and below, so the page ends one gap earlier.
  Skyline skyline(pageWidth - 2 * BLEED + GAP);
  int32_t height = 0;
  for (Frame* frame : frames) {
    if (!skyline.place(frame->width + GAP, frame->height + GAP, frame->x, frame->y)) {
      return LARGEST_PAGE + 1;
    }
    frame->x += BLEED;
    frame->y += BLEED;
    height = std::max(height, frame->y + frame->height + BLEED);
  }
  return height;
}

/// Tries pages of several widths and keeps the smallest.
Picture placeAll(std::vector<Frame>& frames) {
  std::vector<Frame*> highestFirst;
  for (Frame& frame : frames) highestFirst.push_back(&frame);
  std::stable_sort(highestFirst.begin(), highestFirst.end(), [](const Frame* a, const Frame* b) {
    return std::pair(a->height, a->width) > std::pair(b->height, b->width);
  });

  int64_t smallest = std::numeric_limits<int64_t>::max();
  int32_t bestWidth = 0;
  for (int32_t width = 16; width <= LARGEST_PAGE; width += 16) {
    const int32_t height = place(highestFirst, width);
    const int64_t area = static_cast<int64_t>(width) * height;
    // Long strips waste nothing but exceed what some graphics chips take first.
    if (height > LARGEST_PAGE || area >= smallest) continue;
    smallest = area;
    bestWidth = width;
  }
  if (bestWidth == 0) throw std::runtime_error("the frames don't fit on a page of 2048 x 2048");
  return Picture(bestWidth, place(highestFirst, bestWidth));
}

/// Copies the frame with one pixel around it: what the trimming cut off there, or else its edge.
void copy(const Frame& frame, Picture& page) {
  const Picture& picture = frame.picture;
  for (int32_t y = -BLEED; y < frame.height + BLEED; y++) {
    for (int32_t x = -BLEED; x < frame.width + BLEED; x++) {
      page.at(frame.x + x, frame.y + y) =
          picture.at(std::clamp(frame.trimX + x, 0, picture.width - 1),
                     std::clamp(frame.trimY + y, 0, picture.height - 1));
    }
  }
}

}  // namespace

Picture makePage(std::vector<Frame>& frames, bool whole) {
  if (frames.empty()) throw std::runtime_error("the atlas has no frames");
  for (Frame& frame : frames) whole ? keepWhole(frame) : trim(frame);
  Picture page = placeAll(frames);
  for (const Frame& frame : frames) copy(frame, page);
  return page;
}

std::string atlasXml(const std::string& imagePath, const std::vector<Frame>& frames) {
  pugi::xml_document document;
  pugi::xml_node atlas = document.append_child("TextureAtlas");
  atlas.append_attribute("imagePath") = imagePath.c_str();
  for (const Frame& frame : frames) {
    pugi::xml_node node = atlas.append_child("SubTexture");
    node.append_attribute("name") = frame.name.c_str();
    node.append_attribute("x") = frame.x;
    node.append_attribute("y") = frame.y;
    node.append_attribute("width") = frame.width;
    node.append_attribute("height") = frame.height;
    if (frame.width == frame.picture.width && frame.height == frame.picture.height) continue;
    node.append_attribute("frameX") = -frame.trimX;
    node.append_attribute("frameY") = -frame.trimY;
    node.append_attribute("frameWidth") = frame.picture.width;
    node.append_attribute("frameHeight") = frame.picture.height;
  }
  std::ostringstream text;
  document.save(text, "  ");
  return text.str();
}

std::string atlasText(const std::string& imagePath, const Picture& page,
                      const std::vector<Frame>& frames) {
  const auto pair = [](int32_t a, int32_t b) {
    return std::to_string(a) + ", " + std::to_string(b);
  };
  std::string text = "\n" + imagePath + "\nsize: " + pair(page.width, page.height) +
                     "\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n";
  for (const Frame& frame : frames) {
    const Picture& picture = frame.picture;
    const int32_t below = picture.height - frame.trimY - frame.height;
    text += frame.name + "\n  rotate: false\n  xy: " + pair(frame.x, frame.y) +
            "\n  size: " + pair(frame.width, frame.height) +
            "\n  orig: " + pair(picture.width, picture.height) +
            "\n  offset: " + pair(frame.trimX, below) + "\n  index: -1\n";
  }
  return text;
}

}  // namespace packer
