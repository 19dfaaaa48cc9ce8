#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The abilities that work for a time. Between two calls of advanceTime() their restTimeSecs stand
/// still, and getDt() tells by how much they are behind.
class AbilityPart : public UserDataPart {
 public:
  void init(const Ptr<UserData>& data);
  void updateAbilities(const std::vector<Ptr<UserAbilityData>>& abilities);
  /// True when an ability has run out.
  bool advanceTime();
  int32_t getDt() const;

  bool existsAbility() const;
  /// A kind of AbilityParam.
  bool existsKind(int32_t kind) const;
  /// The first living ability from this index on, which may be any number; null for none.
  Ptr<UserAbilityData> getAlive(int32_t index) const;
  bool getAliveAtType(int32_t type) const;

 private:
  void restart();
  void collectKinds();
  bool isAlive(const UserAbilityData& ability) const;

  int32_t updateTimeSecs_ = 0;
  uint32_t kindBitFlag_ = 0;
};

}  // namespace yolkmote
