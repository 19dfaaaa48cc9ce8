#pragma once

#include "localserver/Call.h"

/// What a player can cook with, and what he earns by cooking. All of it is told to his game.
namespace yolkmote::server {

/// A slot for each type with its lock, and the notes and kitchenware that need nothing.
void equipKitchen(Call& call);
/// Offers each note whose premises are met, with its kitchenware of grade 0. A note without a price
/// is owned at once. Opens the added recipes that are earned. The first kitchenware of an event
/// comes to a quiet home, where the guide tells of it.
void openEarnedRecipes(Call& call, bool isQuietHome = false);

bool hasKitchenware(Call& call, int32_t id);
/// Makes it available; answers its slot.
Ptr<KitchenwareData> openKitchenware(Call& call, int32_t id);
/// Makes it bought, with a record for each of its recipes.
Ptr<RecipeNoteData> openRecipeNote(Call& call, int32_t id);

bool hasCooked(Call& call, int32_t creatureId);
void recountRank(Call& call);

}  // namespace yolkmote::server
