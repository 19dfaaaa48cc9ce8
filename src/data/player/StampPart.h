#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The stock of stamps for pictures.
class StampPart : public UserDataPart {
 public:
  void updateStamps(const Ptr<StampInfo>& info);
  void updateStamp(const Ptr<StampData>& stamp);
  Ptr<StampData> createAndGetStampData(int32_t id) const;
  Ptr<StampData> getStamp(int32_t id) const;  ///< null when there is no record
  void removeStamp(int32_t id) { data().stampMap.erase(id); }
  const IdMap<Ptr<StampData>>& getStampMap() const { return data().stampMap; }

  void addStamp(const ItemParam& item);  ///< up to the most that can be held
  bool isStampAddable(const ItemParam& item) const;
  /// Throws for a negative number, and for more than is held.
  void consumeStamp(int32_t id, int32_t num);
  void consumeStampItem(const ItemParam& item);
  int32_t getNumStamp(int32_t id) const;
  bool hasStamp(int32_t id) const { return getNumStamp(id) > 0; }
  bool hasStampItem(const ItemParam& item) const;
  bool isAvailable(int32_t id) const;
};

}  // namespace yolkmote
