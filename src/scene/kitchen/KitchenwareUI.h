#pragma once

#include "scene/kitchen/KitchenUI.h"
#include "scene/kitchen/LoopSound.h"

namespace vorel {
class SpineModel;
}

namespace yolkmote {

/// The kitchenware on the counter: its pictures, its model with its sound, and the pointer that
/// asks for a tap.
class KitchenwareUI : public KitchenUI {
 public:
  enum Animation {
    KITCHENWARE_ANIME_START,
    KITCHENWARE_ANIME_COOKING,
    KITCHENWARE_ANIME_COMPLETED,
    KITCHENWARE_ANIME_FAILED
  };

  using KitchenUI::KitchenUI;

  /// The best that the player has of that type.
  void setup(int32_t type);
  void release();

  /// Takes the pose from which change() leads to the animation.
  void prepareFor(Animation next);
  /// Nothing while that one plays. `fromItsStart`: the egg jumps in first.
  void change(Animation next, bool fromItsStart = false);
  void forgetAnimation() { current_.reset(); }

  LoopSound sound;

 private:
  Ptr<vorel::SpineModel> model() const;
  void loadPicture(const std::string& path, const std::string& name, bool centred);
  void playThenLoop(const std::string& name);
  void simmer();

  int32_t type_ = 0;
  std::optional<Animation> current_;
};

}  // namespace yolkmote
