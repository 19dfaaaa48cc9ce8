/*
 * Arranges items in a grid of equal tiles, filled row by row or column by column. The largest
 * width and the largest height among the items make the tile, then the count per line follows from
 * the request or from the room, and the number of lines from that. The alignments of the layout
 * move the grid as a whole, while those of the tile move each item within its own.
 */
#include "platform/tolvane/layout/TiledLayout.h"

namespace tolvane {

const runtime::ClassInfo& TiledLayout::classInfo() {
  using L = TiledLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.TiledLayout", GridLayout::classInfo())
          .property("useSquareTiles", &L::useSquareTiles, &L::setUseSquareTiles)
          .property("tileHorizontalAlign", &L::tileHorizontalAlign, &L::setTileHorizontalAlign)
          .property("tileVerticalAlign", &L::tileVerticalAlign, &L::setTileVerticalAlign);
  return info;
}

// An item 60 wide in a tile of 100 starts 20 in when centered. With "justify" the item takes the
// size of the tile, which leaves no offset.
Rectangle TiledLayout::inTile(const Rectangle& tile, const Size& item) const {
  const double width = tileHorizontalAlign_ == "justify" ? tile.width : item.width,
               height = tileVerticalAlign_ == "justify" ? tile.height : item.height;
  return {tile.x + (tile.width - width) * share(tileHorizontalAlign_),
          tile.y + (tile.height - height) * share(tileVerticalAlign_), width, height};
}

Layout::Arrangement TiledLayout::arrange(const std::vector<Size>& items, const Box& box) const {
  Size tile;
  for (const Size& item : items) {
    tile = {std::max(tile.width, item.width), std::max(tile.height, item.height)};
  }
  if (useSquareTiles_) tile.width = tile.height = std::max(tile.width, tile.height);
  const double stepX = tile.width + horizontalGap_, stepY = tile.height + verticalGap_;

  const auto count = static_cast<int32_t>(items.size());
  const std::optional<double> room = rows_ ? box.width : box.height;
  const double step = rows_ ? stepX : stepY;
  int32_t perLine = perLine_;
  if (perLine <= 0 && room && step > 0) {
    // The last tile in a line has no gap after it, so one gap is added to the room: for tiles of
    // 100 with gaps of 10, a room of 320 gives 330 / 110 = 3. The tiny addend below keeps a whole
    // quotient from falling just short.
    const double used = rows_ ? paddingLeft_ + paddingRight_ - horizontalGap_
                              : paddingTop_ + paddingBottom_ - verticalGap_;
    perLine = runtime::toInt((*room - used + 1e-6) / step);
  }
  // At least one per line, even where no tile fits. Without a room everything goes on one line,
  // and the lower bound of 1 keeps the division below from dividing by zero when there are no
  // items.
  perLine = perLine > 0 ? perLine : room ? 1 : std::max(count, 1);
  // Rounds up: 7 items at 3 per line need (7 + 2) / 3 = 3 lines. No items need none, and then no
  // gap is taken off below.
  const int32_t lines = (count + perLine - 1) / perLine;
  const int32_t columns = rows_ ? perLine : lines, rows = rows_ ? lines : perLine;

  const double width =
                   paddingLeft_ + paddingRight_ + stepX * columns - (columns ? horizontalGap_ : 0),
               height = paddingTop_ + paddingBottom_ + stepY * rows - (rows ? verticalGap_ : 0);
  Arrangement result;
  result.size = {std::max(width, box.width.value_or(0)), std::max(height, box.height.value_or(0))};
  // The grid counts its empty tiles too, so a single item in a centered row of three lies in the
  // first tile and not in the middle.
  const double left = paddingLeft_ + (result.size.width - width) * share(horizontalAlign_),
               top = paddingTop_ + (result.size.height - height) * share(verticalAlign_);
  for (int32_t i = 0; i < count; ++i) {
    const int32_t column = rows_ ? i % perLine : i / perLine,
                  row = rows_ ? i / perLine : i % perLine;
    result.places.push_back(
        inTile({left + stepX * column, top + stepY * row, tile.width, tile.height}, items[i]));
  }
  return result;
}

}  // namespace tolvane
