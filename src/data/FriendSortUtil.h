#pragma once

#include <span>
#include <string>
#include <vector>

#include "data/compati/Record.h"

namespace yolkmote {

/// Orders players by one key and, where that ties, by the others. Descending means the highest
/// friendliness and level first, names from A on, and whoever was away longest first.
class FriendSortUtil {
 public:
  static constexpr int32_t SORTTYPE_FRIENDLY = 0;
  static constexpr int32_t SORTTYPE_LEVEL = 1;
  static constexpr int32_t SORTTYPE_NAME = 2;
  static constexpr int32_t SORTTYPE_LAST_ACTIVE = 3;
  static constexpr int32_t SORTTYPE_MAX = 4;
  static constexpr int32_t ORDER_ASCENDING = 1;
  static constexpr int32_t ORDER_DESCENDING = 2;

  using Profiles = std::vector<Ptr<UserProfileData>>;

  /// Sorts a list of whatever has a member `profile`, and answers the list.
  template <class Item>
  static std::vector<Item>& processSort(std::vector<Item>& items, bool descending,
                                        int32_t sortType) {
    Profiles profiles;
    for (const Item& item : items) profiles.push_back(item->profile);
    std::vector<Item> sorted;
    for (const CompareData& key : sort(profiles, descending, sortType))
      sorted.push_back(items[key.source]);
    return items = std::move(sorted);
  }
  static Profiles processCopyAndSort(const Profiles& profiles, bool descending, int32_t sortType);
  /// Lets go of the memory that the sorts share.
  static void dispose();

 private:
  struct CompareData {
    size_t source;  ///< index of the item
    int32_t friendly, level;
    std::u16string name;
    int32_t lastActiveSec;
  };
  static int32_t compare(const CompareData& a, const CompareData& b, int32_t sortType);
  static std::vector<CompareData>& pool();
  /// The keys of the profiles in their new order; they stand until the next sort.
  static std::span<const CompareData> sort(const Profiles& profiles, bool descending,
                                           int32_t sortType);
};

}  // namespace yolkmote
