#pragma once

#include "platform/tolvane/layout/GridLayout.h"

namespace tolvane {

/// Tiles that are all as large as the largest item, in lines of equal count.
class TiledLayout : public GridLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  bool useSquareTiles() const { return useSquareTiles_; }
  void setUseSquareTiles(bool square) { change(useSquareTiles_, square); }
  /// Where an item lies in its tile; "justify" makes it fill the tile.
  const std::string& tileHorizontalAlign() const { return tileHorizontalAlign_; }
  void setTileHorizontalAlign(const std::string& align) { change(tileHorizontalAlign_, align); }
  const std::string& tileVerticalAlign() const { return tileVerticalAlign_; }
  void setTileVerticalAlign(const std::string& align) { change(tileVerticalAlign_, align); }

  Arrangement arrange(const std::vector<Size>& items, const Box& box) const override;

 protected:
  explicit TiledLayout(bool rows) : rows_(rows) {}

  int32_t perLine_ = 0;  ///< 0 takes as many as there is room for

 private:
  Rectangle inTile(const Rectangle& tile, const Size& item) const;

  const bool rows_;
  bool useSquareTiles_ = false;
  std::string tileHorizontalAlign_ = "center", tileVerticalAlign_ = "middle";
};

}  // namespace tolvane
