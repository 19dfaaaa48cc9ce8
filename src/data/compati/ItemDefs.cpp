/*
 * Answers questions about the abilities of useful items and about the term of a set. The queries
 * of UsefulDef go through two local helpers or a loop of their own, and each of them skips null
 * entries and treats a null list as empty.
 */
#include "data/compati/ItemDefs.h"

#include "data/compati/ItemParam.h"
#include "data/compati/ShopDefs.h"

namespace yolkmote {

namespace {

using Abilities = MaybeList<Ptr<AbilityParam>>;

template <class Test>
bool anyOf(const Abilities& abilities, Test test) {
  return std::ranges::any_of(orEmpty(abilities), [&](const Ptr<AbilityParam>& ability) {
    return ability && test(*ability);
  });
}

// Compares the whole type, flags included: 515 (kind 3 with flag 512) is not counted for type 3.
// The total is built in 64 bits and narrowed once at the end.
int32_t sum(const Abilities& abilities, int32_t type) {
  int64_t sum = 0;
  for (const Ptr<AbilityParam>& ability : orEmpty(abilities)) {
    if (ability && ability->type == type) sum += ability->getValue(0);
  }
  return static_cast<int32_t>(sum);
}

}  // namespace

int32_t AbilityParam::getValue(int32_t index) const {
  const auto& list = orEmpty(values);
  // A negative index gives 0 too, as does a null list.
  return index >= 0 && static_cast<size_t>(index) < list.size() ? list[static_cast<size_t>(index)]
                                                                : 0;
}

bool UsefulDef::existsFlags(int32_t flags) const {
  return anyOf(abilities, [&](const AbilityParam& ability) { return ability.existsFlags(flags); });
}

MaybeList<int32_t> UsefulDef::getTypesAtFlags(int32_t flags) const {
  MaybeList<int32_t> types;
  for (const Ptr<AbilityParam>& ability : orEmpty(abilities)) {
    if (!ability || !ability->existsFlags(flags)) continue;
    // Created at the first match only, so a list that is returned is never empty; getUniqueType
    // relies on this when it calls front().
    if (!types) types.emplace();
    types->push_back(ability->type);
  }
  return types;
}

bool UsefulDef::existsAbilityKind(int32_t kind) const {
  // Flags are ignored here, unlike in the sums: type 515 has kind 515 & 0xFF = 3.
  return anyOf(abilities, [&](const AbilityParam& ability) { return ability.equalsKind(kind); });
}

int32_t UsefulDef::getUniqueType() const {
  const MaybeList<int32_t> types = getTypesAtFlags(AbilityParam::FLAGMASK_UNIQUE);
  return types ? types->front() : -1;
}

int32_t UsefulDef::sumAbilities(int32_t type) const {
  return sum(abilities, type);
}

int32_t UsefulDef::sumAssistAbilities(int32_t type) const {
  return sum(assistAbilities, type);
}

bool UsefulDef::hasSuccessInAssistAbilities() const {
  return anyOf(assistAbilities, [](const AbilityParam& ability) {
    return ability.equalsKind(AbilityParam::KIND_SUCCESS_PROB);
  });
}

bool UsefulDef::hasHappeningInAssistAbilities() const {
  return anyOf(assistAbilities, [](const AbilityParam& ability) {
    return ability.equalsKind(AbilityParam::KIND_HAPPENING_PROB);
  });
}

bool SetItemDef::inTerm(int32_t secs) const {
  // With a start of 100 and an end of 200, seconds 100 to 199 are inside; with an end of 0,
  // everything from 100 on.
  return secs >= startTimeSec && (endTimeSec == 0 || secs < endTimeSec);
}

}  // namespace yolkmote
