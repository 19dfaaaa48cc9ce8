#pragma once

#include "platform/quorral/events/SwipeRecognizer.h"
#include "scene/kitchen/CookingTimeUI.h"
#include "scene/kitchen/KitchenwareUI.h"
#include "scene/kitchen/MaterialGroupUI.h"
#include "scene/kitchen/book/ConfirmUI.h"
#include "scene/kitchen/book/RecipeNoteUI.h"
#include "scene/kitchen/book/RecipeUI.h"
#include "scene/kitchen/book/UnlockUI.h"
#include "scene/kitchen/hurry/HurryBalloon.h"

namespace yolkmote {

/// The parts of the kitchen, for the scene's own source files.
struct CookingScene::Widgets {
  explicit Widgets(CookingScene& scene)
      : kitchenware(scene, "kitchenwareGroup"),
        materials(scene, "kitchenwareGroup"),
        countdown(scene, "cookingSprite"),
        balloon(scene, "usefulGroup"),
        notes(scene, "recipeNote"),
        recipes(scene, "recipeGroup.recipe"),
        confirm(scene, "recipeGroup.confirm"),
        unlock(scene, "recipeGroup.unlock"),
        swipe(scene.part("dialog")) {}

  KitchenwareUI kitchenware;
  MaterialGroupUI materials;
  CookingTimeUI countdown;
  HurryBalloon balloon;
  RecipeNoteUI notes;
  RecipeUI recipes;
  ConfirmUI confirm;
  UnlockUI unlock;
  quorral::SwipeRecognizer swipe;
};

}  // namespace yolkmote
