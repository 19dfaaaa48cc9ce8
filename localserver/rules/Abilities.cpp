/*
 * Keeps the player's list of timed abilities, one entry for each type. Starting one adds an entry
 * or extends the one that runs, passing time shortens them all, and rules that depend on an
 * ability ask for the summed percentage of its kind.
 */
#include "localserver/rules/Abilities.h"

#include "data/compati/OwnedData.h"
#include "localserver/rules/Changes.h"

namespace yolkmote::server {

int32_t abilityPercent(Call& call, int32_t kind) {
  int32_t percent = 0;
  // Only the first value of an ability counts. Two of the same kind with 10 and 20 give 30.
  for (const auto& running : orEmpty(call.data().userAbilities)) {
    const auto& values = orEmpty(running->ability->values);
    if (running->ability->equalsKind(kind) && !values.empty()) percent += values[0];
  }
  return percent;
}

void startAbility(Call& call, const Ptr<AbilityParam>& ability) {
  auto& all = call.data().userAbilities;
  if (!all) all.emplace();
  // Looked up by type, while abilityPercent goes by kind: two types of one kind run side by side
  // and add up.
  const auto same = std::ranges::find(*all, ability->type,
                                      [](const auto& running) { return running->ability->type; });
  UserAbilityData& running =
      same != all->end() ? **same : *all->emplace_back(std::make_shared<UserAbilityData>());
  // With 20 seconds left and 60 new ones, an overwriting ability runs 60 seconds, any other 80.
  if (ability->existsFlags(AbilityParam::FLAGMASK_OVERWRITE)) running.restTimeSecs = 0;
  running.ability = ability;
  running.restTimeSecs += ability->secs;
  changed(call, Part::ABILITIES);
}

void wearOffAbilities(Call& call, int32_t passedSecs) {
  auto& abilities = call.data().userAbilities;
  if (!abilities) return;
  for (const auto& ability : *abilities) ability->restTimeSecs -= passedSecs;
  std::erase_if(*abilities, [](const auto& ability) { return ability->restTimeSecs <= 0; });
}

}  // namespace yolkmote::server
