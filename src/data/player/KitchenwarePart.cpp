/*
 * Keeps the cooking slots and answers which can be used, which are cooking and which are done. New
 * slots pass through addKitchenware, which queues newly offered kitchenware for
 * popNewlyActivatedKitchenware and starts the countdown. Reading a rest time writes the elapsed
 * seconds back into the slot, so even const queries about finished cooking change it. The counts
 * and the lowest-type lookups share three tests: finished, still cooking and empty.
 */
#include "data/player/KitchenwarePart.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Clock.h"

namespace yolkmote {

namespace {

constexpr int32_t TYPE_EVENT = KitchenwareDef::TYPE_EVENT;

int64_t nowSecs() {
  return runtime::unixMillis() / 1000;
}

// One event in term is enough; kitchenware without events is never in term.
bool isInTerm(const KitchenwareDef& def, bool isTally) {
  return std::ranges::any_of(orEmpty(def.eventIds), [isTally](int32_t eventId) {
    return UserDataWrapper::eventPart().inTerm(eventId, isTally);
  });
}

/// Calls `visit` with the definition and the state of each kitchenware until it answers true.
template <class Visit>
bool visitKitchenware(const KitchenwareData& slot, Visit visit) {
  return std::ranges::any_of(slot.paramMap, [&](const auto& entry) {
    const auto& [id, param] = entry;
    const auto def = GameSetting::getKitchenware(id);
    return def && param && visit(*def, *param);
  });
}

struct Highest {
  int32_t id = 0;
  int32_t grade = -1;
};

// The visitor answers false each time so that the whole slot is searched. Starting at grade -1
// lets grade 0 win over nothing, and on equal grades the first one found stays.
Highest highestAvailable(const KitchenwareData& slot) {
  Highest highest;
  visitKitchenware(slot, [&](const KitchenwareDef& def, const KitchenwareParam& param) {
    if (param.available && def.grade > highest.grade) highest = {def.id, def.grade};
    return false;
  });
  return highest;
}

// This takes the first fitting slot in map order, so it is the lowest type only while the map
// iterates by ascending key. Null slots reach `fits` too, which must cope with them.
template <class Fits>
int32_t minimumType(const KitchenwarePart::SlotMap& slots, Fits fits) {
  const auto found =
      std::ranges::find_if(slots, [&](const auto& slot) { return fits(slot.second); });
  return found == slots.end() ? -1 : found->first;
}

template <class Fits>
int32_t countSlots(const KitchenwarePart::SlotMap& slots, Fits fits) {
  return static_cast<int32_t>(
      std::ranges::count_if(slots, [&](const auto& slot) { return fits(slot.second); }));
}

}  // namespace

void KitchenwarePart::init(const Ptr<UserData>& data) {
  UserDataPart::init(data);
  for (const auto& [type, slot] : data->kitchenwareMap) {
    // restTimeSecs counts from restBaseSecs, so the base must be set before the first rest time is
    // read; otherwise the elapsed time would be measured from a stale base.
    if (slot) slot->restBaseSecs = nowSecs();
  }
}

void KitchenwarePart::addKitchenware(const Slot& slot) {
  if (!slot) return;
  // The old slot has to be read before the map entry is replaced, since only kitchenware that was
  // not offered before counts as new. Without an old slot, everything offered in the new one is
  // queued.
  const Slot old = getKitchenwareByType(slot->type);
  for (const auto& [id, param] : slot->paramMap) {
    const auto before = old ? valueAt(old->paramMap, id) : nullptr;
    if (isOffered(param) && !isOffered(before)) addNewlyActivatedKitchenware(id);
  }
  slot->restBaseSecs = nowSecs();
  data().kitchenwareMap[slot->type] = slot;
}

void KitchenwarePart::addKitchenwares(const std::vector<Slot>& slots) {
  for (const Slot& slot : slots) addKitchenware(slot);
}

void KitchenwarePart::updateKitchenwareMap(const SlotMap& slots) {
  // The key of the given map is ignored; the slot is stored under its own type.
  for (const auto& [type, slot] : slots) addKitchenware(slot);
}

// ---- what the player has ------------------------------------------------------------------

bool KitchenwarePart::hasKitchenwareByType(int32_t type, bool checkEvent) const {
  const Slot slot = getKitchenwareByType(type);
  // Only event kitchenware with `checkEvent` goes on to the event test; in the other cases having
  // the slot decides.
  if (!slot || !checkEvent || type != TYPE_EVENT) return slot != nullptr;
  return visitKitchenware(*slot, [](const KitchenwareDef& def, const KitchenwareParam&) {
    return isInTerm(def, true);
  });
}

bool KitchenwarePart::hasKitchenware(int32_t id) const {
  const auto def = GameSetting::getKitchenware(id);
  const Slot slot = def ? getKitchenwareByType(def->type) : nullptr;
  // Being listed in the slot is enough, even if the kitchenware is not available.
  return slot && slot->paramMap.contains(id);
}

std::vector<int32_t> KitchenwarePart::getKitchenwareTypes() const {
  std::vector<int32_t> types;
  for (const auto& [type, slot] : getKitchenwareMap()) types.push_back(type);
  return types;
}

std::vector<int32_t> KitchenwarePart::getKitchenwareGrades(int32_t type) const {
  std::vector<int32_t> grades;
  for (const auto& [id, def] : GameSetting::def().kitchenwareMap) {
    // Equal grades are kept, so the result can hold the same number more than once.
    if (def && def->type == type) grades.push_back(def->grade);
  }
  std::ranges::sort(grades);
  return grades;
}

KitchenwarePart::SlotMap KitchenwarePart::getKitchenwareIdMap() const {
  SlotMap slotsById;
  for (const auto& [type, slot] : getKitchenwareMap()) {
    if (!slot) continue;
    for (const auto& [id, param] : slot->paramMap) slotsById[id] = slot;
  }
  return slotsById;
}

bool KitchenwarePart::hasKitchenwareTypes() const {
  // Grade 0 stands for the whole type here. A cooking slot is asked without the tally, an idle one
  // with it.
  return countSlots(getKitchenwareMap(), [this](const Slot& slot) {
           return isAvailableByKitchenware(slot, 0, !isCookingByKitchenware(slot));
         }) >= 2;
}

bool KitchenwarePart::isAvailable(int32_t type, int32_t grade, bool isTally) const {
  return isAvailableByKitchenware(getKitchenwareByType(type), grade, isTally);
}

bool KitchenwarePart::isAvailableByKitchenware(const Slot& slot, int32_t grade,
                                               bool isTally) const {
  if (!slot) return false;
  bool isAvailable = false;
  visitKitchenware(*slot, [&](const KitchenwareDef& def, const KitchenwareParam& param) {
    // Answering false moves on to the next kitchenware, so one of another grade or out of term is
    // skipped. The first that passes settles the answer by its own flag, and if none passes it
    // stays false.
    if (def.grade != grade || (slot->type == TYPE_EVENT && !isInTerm(def, isTally))) return false;
    isAvailable = param.available;
    return true;
  });
  return isAvailable;
}

int32_t KitchenwarePart::getHighestGradeKitchenwareId(int32_t type) const {
  return getHighestGradeKitchenwareIdByKitchenware(getKitchenwareByType(type));
}
int32_t KitchenwarePart::getHighestGradeKitchenwareIdByKitchenware(const Slot& slot) const {
  return slot ? highestAvailable(*slot).id : 0;
}
int32_t KitchenwarePart::getKitichenwareHighestGrade(int32_t type) const {
  const Slot slot = getKitchenwareByType(type);
  return slot ? highestAvailable(*slot).grade : 0;
}

// ---- cooking ------------------------------------------------------------------------------

bool KitchenwarePart::isCookingByKitchenware(const Slot& slot) const {
  return slot && slot->isCooking();
}

int32_t KitchenwarePart::getRestCookingTime(int32_t type) const {
  // An idle slot is not counted down, so its leftover time is neither reported nor changed.
  return isCooking(type) ? getRestCookingTimeByKitchenware(getKitchenwareByType(type)) : 0;
}

int32_t KitchenwarePart::getRestCookingTimeByKitchenware(const Slot& slot) const {
  if (!slot) return 0;
  // A clock that was set back stops the countdown until it passes the same second again.
  const int64_t now = nowSecs(), elapsed = now - slot->restBaseSecs;
  if (elapsed > 0) {
    // The time and its base must move together, or the same seconds would be subtracted again on
    // the next call. With 10 seconds left at base 100, a call at 103 stores 7 and base 103;
    // another call in the same second still gives 7.
    slot->restTimeSecs = static_cast<int32_t>(slot->restTimeSecs - elapsed);
    slot->restBaseSecs = now;
  }
  return slot->restTimeSecs;
}

bool KitchenwarePart::finishedCookingByKitchenware(const Slot& slot) const {
  // A rest of exactly 0 still counts as cooking; the slot is finished once the value is negative.
  return isCookingByKitchenware(slot) && getRestCookingTimeByKitchenware(slot) < 0;
}

bool KitchenwarePart::isCookingTooMatchTime(int32_t type) const {
  // The rest time is negative after the end, so its negation is the time since then. With a rule
  // of 2 hours the limit is 7200, reached at a rest of -7200. Negating in 64 bits avoids overflow
  // at the lowest 32-bit value.
  const int64_t limit = int64_t{GameSetting::getRule().cookingTooMatchTimeHours} * 60 * 60;
  return isCooking(type) && -int64_t{getRestCookingTime(type)} >= limit;
}

int32_t KitchenwarePart::getYolkmoteId(int32_t type) const {
  const Slot slot = getKitchenwareByType(type);
  return slot ? slot->yolkmoteId : 0;
}

bool KitchenwarePart::isCookingStill(const Slot& slot) const {
  return isCookingByKitchenware(slot) && !finishedCookingByKitchenware(slot);
}
// A slot that neither cooks nor has grade 0 available is not empty either, so the three counts
// need not add up to the size of the map.
bool KitchenwarePart::isEmpty(const Slot& slot) const {
  return !isCookingByKitchenware(slot) && isAvailableByKitchenware(slot, 0, true);
}

int32_t KitchenwarePart::getNumCompleted(const SlotMap& slots) const {
  return countSlots(slots, [this](const Slot& slot) { return finishedCookingByKitchenware(slot); });
}
int32_t KitchenwarePart::getNumCooking(const SlotMap& slots) const {
  return countSlots(slots, [this](const Slot& slot) { return isCookingStill(slot); });
}
int32_t KitchenwarePart::getNumEmpty(const SlotMap& slots) const {
  return countSlots(slots, [this](const Slot& slot) { return isEmpty(slot); });
}

int32_t KitchenwarePart::getMinimumCompletedType() const {
  return minimumType(getKitchenwareMap(),
                     [this](const Slot& slot) { return finishedCookingByKitchenware(slot); });
}
int32_t KitchenwarePart::getMinimumCookingType() const {
  return minimumType(getKitchenwareMap(),
                     [this](const Slot& slot) { return isCookingStill(slot); });
}
int32_t KitchenwarePart::getMinimumEmptyType() const {
  return minimumType(getKitchenwareMap(), [this](const Slot& slot) { return isEmpty(slot); });
}

int32_t KitchenwarePart::popNewlyActivatedKitchenware() {
  if (newlyActivated_.empty()) return 0;
  const int32_t id = newlyActivated_.back();
  newlyActivated_.pop_back();
  return id;
}

}  // namespace yolkmote
