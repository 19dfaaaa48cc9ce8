#pragma once

#include "scene/kitchen/KitchenUI.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// The ingredients of the slot's dish, around the kitchenware.
class MaterialGroupUI : public KitchenUI {
 public:
  using KitchenUI::KitchenUI;

  /// They stay hidden until show().
  void setup(int32_t kitchenwareType);
  /// With `flying` one after the other, from both sides.
  void show(bool flying);

 private:
  static constexpr size_t MATERIAL_NUM = 4;

  std::vector<std::unique_ptr<Row>> items_;  ///< those beyond `count_` are spare
  size_t count_ = 0;
};

}  // namespace yolkmote
