/*
 * Counts down timed abilities in steps. Each restTimeSecs is valid for the moment in
 * updateTimeSecs_, and advanceTime() moves both together; in between, isAlive() makes up the
 * difference with getDt(). kindBitFlag_ caches the kinds present and has to be rebuilt whenever
 * the list changes.
 */
#include "data/player/AbilityPart.h"

#include "data/TimeZoneUtil.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "util/Saturating.h"

namespace yolkmote {

void AbilityPart::init(const Ptr<UserData>& data) {
  UserDataPart::init(data);
  restart();
}

void AbilityPart::updateAbilities(const std::vector<Ptr<UserAbilityData>>& abilities) {
  data().userAbilities = abilities;
  restart();
}

void AbilityPart::restart() {
  auto& abilities = data().userAbilities;
  // Nulls are dropped here because the loops in the other methods dereference each entry
  // unchecked.
  if (abilities) std::erase(*abilities, nullptr);
  updateTimeSecs_ = TimeZoneUtil::epochMillisToOffsetSecs();
  collectKinds();
}

void AbilityPart::collectKinds() {
  kindBitFlag_ = 0;
  for (const auto& ability : orEmpty(data().userAbilities)) {
    // The mask keeps the shift within 32 bits. Kind 33 would share bit 1 with kind 1, so only
    // kinds 0 to 31 can be told apart.
    if (ability->ability) kindBitFlag_ |= 1U << (ability->ability->getKind() & 31);
  }
}

bool AbilityPart::advanceTime() {
  const int32_t elapsed = getDt();
  if (!existsAbility() || elapsed == 0) return false;
  updateTimeSecs_ += elapsed;
  for (const auto& ability : *data().userAbilities)
    ability->restTimeSecs = saturatingSubtract(ability->restTimeSecs, elapsed);
  // An ability with exactly 0 seconds left stays, in line with isAlive(): 10 seconds survive a
  // step of 10 but not one of 11.
  const size_t ended = std::erase_if(*data().userAbilities,
                                     [](const auto& ability) { return ability->restTimeSecs < 0; });
  if (ended > 0) collectKinds();
  return ended > 0;
}

int32_t AbilityPart::getDt() const {
  return TimeZoneUtil::epochMillisToOffsetSecs() - updateTimeSecs_;
}

bool AbilityPart::existsAbility() const {
  return !orEmpty(data().userAbilities).empty();
}
bool AbilityPart::existsKind(int32_t kind) const {
  return (kindBitFlag_ >> (kind & 31) & 1) != 0;
}
bool AbilityPart::isAlive(const UserAbilityData& ability) const {
  return ability.restTimeSecs >= getDt();
}

Ptr<UserAbilityData> AbilityPart::getAlive(int32_t index) const {
  const auto& abilities = orEmpty(data().userAbilities);
  for (size_t i = 0; i < abilities.size(); ++i) {
    // Wraps around the list: with 3 abilities, index 4 tries 1, 2 and 0. The cast keeps a negative
    // index from giving a negative remainder.
    const auto& ability = abilities[(static_cast<uint32_t>(index) + i) % abilities.size()];
    if (isAlive(*ability)) return ability;
  }
  return nullptr;
}

bool AbilityPart::getAliveAtType(int32_t type) const {
  return std::ranges::any_of(orEmpty(data().userAbilities), [&](const auto& ability) {
    return ability->ability && ability->ability->type == type && isAlive(*ability);
  });
}

}  // namespace yolkmote
