#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

struct KitchenwareDef : RecordOf<KitchenwareDef, 54> {
  static constexpr int32_t TYPE_BOARD = 0;
  static constexpr int32_t TYPE_PAN = 1;
  static constexpr int32_t TYPE_POT = 2;
  static constexpr int32_t TYPE_OVEN = 3;
  static constexpr int32_t TYPE_EVENT = 4;
  static constexpr int32_t TYPE_NUM = 5;
  static constexpr int32_t LAYER_BACK = 0;
  static constexpr int32_t LAYER_FRONT = 1;

  int32_t id = 0;
  int32_t rsrc = 0;
  int32_t type = TYPE_BOARD;
  int32_t grade = 0;
  std::string name;
  std::string desc;
  MaybeList<int32_t> recipeNoteIds;  ///< in the order they are shown
  std::string conditionDesc;
  bool existsImage = false;
  // These two count for every grade of the type, and are read from grade 0:
  MaybeList<int32_t> bgPos;            ///< [x, y]
  int32_t materialLayer = LAYER_BACK;  ///< where the ingredients are drawn

  MaybeList<int32_t> eventIds;  ///< events in which event kitchenware can be used; null: never
  RECORD_FIELDS(id, rsrc, type, grade, name, desc, recipeNoteIds, conditionDesc, existsImage, bgPos,
                materialLayer, eventIds)
};

/// A page of recipes for one kitchenware.
struct RecipeNoteDef : RecordOf<RecipeNoteDef, 58> {
  int32_t id = 0;
  int32_t rsrc = 0;
  int32_t kitchenwareId = 0;  ///< 0 or less: none
  std::string name;
  std::string desc;
  int32_t minutes = 0;
  MaybeList<int32_t> premises;  ///< recipe notes that lead to this one
  std::string conditionDesc;
  int32_t eventId = 0;  ///< 0 or less: a regular note
  int32_t price = 0;    ///< metal
  // Creatures:
  MaybeList<int32_t> defaults;
  MaybeList<int32_t> appends;
  MaybeList<int32_t> happeningIds;
  MaybeList<int32_t> failureIds;
  RECORD_FIELDS(id, rsrc, kitchenwareId, name, desc, minutes, premises, conditionDesc, eventId,
                price, defaults, appends, happeningIds, failureIds)

  /// Whether the creature is one of the regular or the added recipes.
  bool existsInRecipe(int32_t yolkmoteId) const;
};

}  // namespace yolkmote
