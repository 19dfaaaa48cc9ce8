#pragma once

#include <cstdint>

namespace yolkmote {

/// Tells why the player can't do something with a creature.
class YolkoActUtil {
 public:
  static constexpr int32_t STATE_ENABLED = 0;  ///< nothing is in the way
  static constexpr int32_t STATE_UNCOUNTABLE = 1;
  static constexpr int32_t STATE_LOCKED = 2;
  static constexpr int32_t STATE_NOT_COOKED = 4;
  static constexpr int32_t STATE_DISABLED = 8;
  static constexpr int32_t STATE_NOT_COOKABLE = 16;
  static constexpr int32_t STATE_NEED_AVAILABLE_KITCHENWARE = 32;
  static constexpr int32_t STATE_OUT_OF_TERM = 64;
  static constexpr int32_t STATE_INVISIBLE_RECIPE_NOTE = 128;
  static constexpr int32_t STATE_NEED_AVAILABLE_RECIPE_NOTE = 256;
  static constexpr int32_t STATE_NEED_PURCHASE = 512;
  static constexpr int32_t STATE_NEED_AVAILABLE_RECIPE = 1024;

  // What matters for cooking it, for asking friends for it, for sharing it, for giving it away.
  static int32_t getCookCheckStates();
  static int32_t getWantCheckStates();
  static int32_t getShareCheckStates();
  static int32_t getPresentCheckStates();

  /// Those of `checkStates` that are in the way. `lock` and `enable` are what the caller knows;
  /// `isCook` asks for what only matters for cooking.
  static int32_t checkState(int32_t yolkoId, int32_t checkStates, bool lock, bool enable,
                            bool isCook = false);

 private:
  static int32_t cookingStates(int32_t yolkoId);
};

}  // namespace yolkmote
