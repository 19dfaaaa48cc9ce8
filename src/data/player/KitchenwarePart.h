#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The cooking slots, one for each type of kitchenware. Whoever asks for a rest time counts it down
/// to now. The functions that take a slot also serve for those of friends.
class KitchenwarePart : public UserDataPart {
 public:
  using Slot = Ptr<KitchenwareData>;
  using SlotMap = IdMap<Slot>;

  void init(const Ptr<UserData>& data);

  /// Takes the place of the old slot of that type.
  void addKitchenware(const Slot& slot);
  void addKitchenwares(const std::vector<Slot>& slots);
  void updateKitchenwareMap(const SlotMap& slots);

  const SlotMap& getKitchenwareMap() const { return data().kitchenwareMap; }
  Slot getKitchenwareByType(int32_t type) const { return valueAt(getKitchenwareMap(), type); }
  /// `checkEvent`: event kitchenware only counts while one of its events does.
  bool hasKitchenwareByType(int32_t type, bool checkEvent = false) const;
  bool hasKitchenware(int32_t id) const;
  std::vector<int32_t> getKitchenwareTypes() const;
  /// The grades that exist, ascending, one for each kitchenware.
  std::vector<int32_t> getKitchenwareGrades(int32_t type) const;
  /// The slot that holds each kitchenware.
  SlotMap getKitchenwareIdMap() const;
  /// Whether the player can use at least two types, and so page between them.
  bool hasKitchenwareTypes() const;

  /// `isTally`: event kitchenware must belong to an event that still counts; without it, to one
  /// that still runs. Idle slots are asked with it, cooking ones without.
  bool isAvailable(int32_t type, int32_t grade = 0, bool isTally = false) const;
  bool isAvailableByKitchenware(const Slot& slot, int32_t grade, bool isTally) const;
  int32_t getHighestGradeKitchenwareId(int32_t type) const;  ///< 0 for none
  int32_t getHighestGradeKitchenwareIdByKitchenware(const Slot& slot) const;
  /// -1 when nothing of the type is available, 0 without a slot.
  int32_t getKitichenwareHighestGrade(int32_t type) const;

  bool isCooking(int32_t type) const { return isCookingByKitchenware(getKitchenwareByType(type)); }
  bool isCookingByKitchenware(const Slot& slot) const;
  /// Seconds; negative since it was done. 0 when nothing cooks.
  int32_t getRestCookingTime(int32_t type) const;
  int32_t getRestCookingTimeByKitchenware(const Slot& slot) const;
  bool finishedCooking(int32_t type) const {
    return finishedCookingByKitchenware(getKitchenwareByType(type));
  }
  bool finishedCookingByKitchenware(const Slot& slot) const;
  bool isCookingTooMatchTime(int32_t type) const;  ///< done for too long
  int32_t getYolkmoteId(int32_t type) const;

  int32_t getNumCompleted(const SlotMap& slots) const;
  int32_t getNumCooking(const SlotMap& slots) const;
  int32_t getNumEmpty(const SlotMap& slots) const;
  // The lowest type in that state; -1 for none.
  int32_t getMinimumCompletedType() const;
  int32_t getMinimumCookingType() const;
  int32_t getMinimumEmptyType() const;

  /// Kitchenware that the player can use since the last look, the newest first; 0 when there is no
  /// more.
  int32_t popNewlyActivatedKitchenware();
  void addNewlyActivatedKitchenware(int32_t id) { newlyActivated_.push_back(id); }

 private:
  bool isCookingStill(const Slot& slot) const;
  bool isEmpty(const Slot& slot) const;

  std::vector<int32_t> newlyActivated_;
};

}  // namespace yolkmote
