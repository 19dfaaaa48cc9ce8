/*
 * Lays a texture out over a quad: whole, as nine slices, or as repeated tiles. Columns and rows
 * are worked out apart, as lists of spans along one axis, and layout then makes one quad for each
 * crossing of a row and a column. Changes of texture, size or grid lead to layout, and with a grid
 * so do changes of scale, because slices and tiles are measured on the screen. At most one of the
 * two grids is set at a time.
 */
#include "platform/quorral/display/Image.h"

namespace quorral {

namespace {

/// A stretch of one axis: where it lies in the image, and what it shows of the texture.
struct Span {
  double from, to;
  double texFrom, texTo;
};
using Spans = std::vector<Span>;

/// One axis of a texture: its frame from 0 to `frame`, of which the pixels cover a part.
struct Axis {
  double frame;
  double contentFrom, contentTo;

  /// The part of the frame between two places, laid out between two others, as far as it has
  /// pixels.
  void add(Spans& spans, double frameFrom, double frameTo, double from, double to) const {
    // Clips to the pixels and shrinks the target by the same share. With a frame of 100 and pixels
    // from 10 to 90, laying 0..20 out over 0..40 keeps only 10..20: it lands on 20..40 and shows 0
    // to 0.125 of the pixels. Empty stretches add no span.
    const double first = std::max(frameFrom, contentFrom), last = std::min(frameTo, contentTo);
    if (last <= first || to <= from) return;
    const double stretch = (to - from) / (frameTo - frameFrom), size = contentTo - contentFrom;
    spans.push_back({from + (first - frameFrom) * stretch, from + (last - frameFrom) * stretch,
                     (first - contentFrom) / size, (last - contentFrom) / size});
  }
};

void slice(Spans& spans, const Axis& axis, double gridFrom, double gridTo, double size,
           double scale) {
  gridFrom = std::clamp(gridFrom, 0.0, axis.frame);
  gridTo = std::clamp(gridTo, gridFrom, axis.frame);
  // The ends are divided by the scale that drawing will apply, so they come out at their own size.
  // With a frame of 100, a grid from 20 to 80 and a scale of 2, each end takes 10 units here and
  // 20 after scaling.
  double before = gridFrom / scale, after = (axis.frame - gridTo) / scale;
  // When both ends do not fit, they shrink in proportion and the middle vanishes: ends of 20 and
  // 20 in a size of 30 become 15 each.
  if (const double both = before + after; both > size) {
    before *= size / both;
    after *= size / both;
  }
  axis.add(spans, 0, gridFrom, 0, before);
  axis.add(spans, gridFrom, gridTo, before, size - after);
  axis.add(spans, gridTo, axis.frame, size - after, size);
}

void tile(Spans& spans, const Axis& axis, double start, double tileSize, double size,
          double scale) {
  const double step = (tileSize > 0 ? tileSize : axis.frame) / scale;
  double from = std::fmod(start / scale, step);
  // Starts at or before 0, so that a cut tile fills the gap ahead of the start. With a step of 32,
  // a start of 10 and a size of 80, tiles begin at -22, 10, 42 and 74; the first shows only its
  // last 10 units and the last its first 6.
  if (from > 0) from -= step;
  for (; from < size; from += step) {
    const double first = std::max(from, 0.0), last = std::min(from + step, size);
    axis.add(spans, (first - from) / step * axis.frame, (last - from) / step * axis.frame, first,
             last);
  }
}

}  // namespace

const runtime::ClassInfo& Image::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Image>("quorral.display.Image", Quad::classInfo())
          .needsArguments()
          .constructor<Ptr<Texture>>()
          .property("scale9Grid", &Image::scale9Grid, &Image::setScale9Grid)
          .property("tileGrid", &Image::tileGrid, &Image::setTileGrid);
  return info;
}

Image::Image(Ptr<Texture> texture) : Quad(0, 0) {
  Image::setTexture(std::move(texture));
}

void Image::setTexture(Ptr<Texture> texture) {
  Quad::setTexture(std::move(texture));
  if (width_ == 0 && height_ == 0) return readjustSize();
  layout();
}

void Image::readjustSize() {
  if (texture()) readjustSize(texture()->width(), texture()->height());
}

void Image::setScale9Grid(std::optional<Rectangle> grid) {
  scale9Grid_ = grid;
  // Setting one grid drops the other; clearing one leaves the other alone.
  if (grid) tileGrid_.reset();
  readjustSize(width_, height_);
}

void Image::setTileGrid(std::optional<Rectangle> grid) {
  tileGrid_ = grid;
  if (grid) scale9Grid_.reset();
  readjustSize(width_, height_);
}

void Image::setScaleX(double scale) {
  Quad::setScaleX(scale);
  // Without a grid the vertices do not depend on the scale, so no new layout is needed.
  if (scale9Grid_ || tileGrid_) layout();
}

void Image::setScaleY(double scale) {
  Quad::setScaleY(scale);
  if (scale9Grid_ || tileGrid_) layout();
}

void Image::layout() {
  // Without indices there are no triangles to draw; the vertices stay and keep the colour.
  if (!texture()) return data_.indices.clear();
  // Kept from call to call, since tweens lay images out in every frame.
  static Spans columns, rows;
  columns.clear();
  rows.clear();
  const Rectangle content = texture()->content();
  const Axis horizontal = {texture()->width(), content.left(), content.right()},
             vertical = {texture()->height(), content.top(), content.bottom()};
  // The sign does not matter for sizes, and the lower limit keeps a scale of 0 from dividing by
  // zero.
  const double stretchX = std::max(std::abs(scaleX()), 1e-6),
               stretchY = std::max(std::abs(scaleY()), 1e-6);
  if (scale9Grid_) {
    slice(columns, horizontal, scale9Grid_->left(), scale9Grid_->right(), width_, stretchX);
    slice(rows, vertical, scale9Grid_->top(), scale9Grid_->bottom(), height_, stretchY);
  } else if (tileGrid_) {
    tile(columns, horizontal, tileGrid_->x, tileGrid_->width, width_, stretchX);
    tile(rows, vertical, tileGrid_->y, tileGrid_->height, height_, stretchY);
  } else {
    horizontal.add(columns, 0, texture()->width(), 0, width_);
    vertical.add(rows, 0, texture()->height(), 0, height_);
  }
  const size_t count = columns.size() * rows.size() * 4;
  if (count > 0x10000) throw std::length_error("an image of too many tiles");

  // A new count of vertices takes the first one's colour, alpha included; with an equal count each
  // keeps its own. When nothing is to be laid out the old vertices stay, so the colour outlives an
  // empty layout.
  if (data_.vertices.size() != count && count > 0) {
    const uint32_t color =
        data_.vertices.empty() ? vertexColor(this->color()) : data_.vertices.front().color;
    data_.vertices.assign(count, {.color = color});
  }
  data_.indices.clear();
  size_t next = 0;
  for (const Span& row : rows) {
    for (const Span& column : columns) {
      appendQuadIndices(data_.indices, next);
      for (int32_t corner = 0; corner < 4; ++corner) {
        const bool right = corner & 1, lower = corner >> 1;
        const Point uv = texture()->toGpu(right ? column.texTo : column.texFrom,
                                          lower ? row.texTo : row.texFrom);
        Vertex& vertex = data_.vertices[next++];
        vertex.x = static_cast<float>(right ? column.to : column.from);
        vertex.y = static_cast<float>(lower ? row.to : row.from);
        vertex.u = static_cast<float>(uv.x);
        vertex.v = static_cast<float>(uv.y);
      }
    }
  }
}

}  // namespace quorral
