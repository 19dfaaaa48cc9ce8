#pragma once

#include <cstdint>

#include "engine/BaseScene.h"

namespace yolkmote {

/// The shop's counter, from which all its shelves open.
class ShopScene_Yolkmote : public BaseScene {
 public:
  static constexpr int32_t SHOP_USEFUL = 3;

  explicit ShopScene_Yolkmote(int32_t openSoonType = -1);

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
