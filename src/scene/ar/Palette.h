#pragma once

#include "scene/ar/Capacity.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// The tiles of the player's creatures or stamps. It counts how many of each are left, and how many
/// are placed against the capacity, whose next step its plus button offers.
class Palette : public UIBase {
 public:
  /// `chosen` hears of a tap on a tile that has one left, while there is room.
  Palette(Screen& screen, const std::string& path, Capacity capacity,
          std::function<void(int32_t id)> chosen);

  void notifyAdded(int32_t id) { count(id, 1); }
  void notifyRemoved(int32_t id) { count(id, -1); }
  int32_t getCurrentPlacedNum() const { return placed_; }
  bool hasOneLeft() const;
  /// Tells the player that all were put away.
  void tellReset() const;
  GuidePlace placeOfFirstTile() const;

 private:
  std::vector<int32_t> takeStock();
  void bind(Row& tile, int32_t id);
  void count(int32_t id, int32_t more);
  void showCount();
  void offerExpansion();

  const Capacity capacity_;
  const std::function<void(int32_t)> chosen_;
  std::map<int32_t, int32_t> countMap_;  ///< what is left, by id
  int32_t placed_ = 0;
  Rows<int32_t> tiles_;
};

}  // namespace yolkmote
