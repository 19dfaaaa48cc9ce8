#pragma once

#include "scene/kitchen/KitchenUI.h"

namespace yolkmote {

/// The last page of the recipe book: one creature, and the button that cooks it or, while its
/// recipe is locked, the creatures that it takes to unlock it.
class ConfirmUI : public KitchenUI {
 public:
  ConfirmUI(CookingScene& owner, std::string_view path);

  void setup(int32_t yolkmoteId, int32_t recipeNoteId);
  /// What follows the player's money, creatures and wishes.
  void update();

 private:
  void setupCooking();
  void setupUnlocking();
  void setupRequired(const std::string& row, const ItemParam& needed);
  void aimAt(int32_t target);
  void showFeature(const std::string& button, bool enabled, bool locked);
  bool canBeWanted() const;
  void want();
  void present();
  void start();
  void unlock();

  Ptr<YolkmoteDef> creature_;  ///< null until the first setup
  int32_t noteId_ = 0, target_ = 0;
};

}  // namespace yolkmote
