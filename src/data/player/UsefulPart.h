#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The stock of useful items. Asking for one makes a record for it.
class UsefulPart : public UserDataPart {
 public:
  void updateUsefuls(const Ptr<UsefulInfo>& info);
  void updateUseful(const Ptr<UsefulData>& useful);
  Ptr<UsefulData> createAndGetUsefulData(int32_t id) const;
  Ptr<UsefulData> getUseful(int32_t id) const { return createAndGetUsefulData(id); }
  void removeUseful(int32_t id) { data().usefulMap.erase(id); }
  const IdMap<Ptr<UsefulData>>& getUsefulMap() const { return data().usefulMap; }

  void addUseful(const ItemParam& item);  ///< up to the most that can be held
  bool isUsefulAddable(const ItemParam& item) const;
  /// Throws for a negative number, and for more than is held.
  void consumeUseful(int32_t id, int32_t num);
  void consumeUsefulItem(const ItemParam& item);
  int32_t getNumUseful(int32_t id) const;
  bool hasUseful(int32_t id) const { return getNumUseful(id) > 0; }
  bool hasUsefulItem(const ItemParam& item) const;
  bool isAvailable(int32_t id) const;

  // Items that shorten the cooking, by ascending id.
  std::vector<int32_t> getHurryUsefulIds() const;  ///< held
  std::vector<int32_t> getAllHurryUsefulIds() const;
};

}  // namespace yolkmote
