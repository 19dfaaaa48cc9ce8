/*
 * Orders players by sorting small keys instead of the profiles; the source of a key leads back to
 * its item. The keys lie in one pool that is reused from call to call, so the span that sort()
 * returns is overwritten by the next sort and has to be used up before it.
 */
#include "data/FriendSortUtil.h"

#include <algorithm>

#include "data/compati/Friends.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {
template <class T>
int32_t threeWay(const T& a, const T& b) {
  return a < b ? -1 : b < a ? 1 : 0;
}
}  // namespace

std::vector<FriendSortUtil::CompareData>& FriendSortUtil::pool() {
  static std::vector<CompareData> keys;
  return keys;
}
void FriendSortUtil::dispose() {
  pool() = {};
}

int32_t FriendSortUtil::compare(const CompareData& a, const CompareData& b, int32_t sortType) {
  switch (sortType) {
    case SORTTYPE_FRIENDLY:
      return threeWay(a.friendly, b.friendly);
    case SORTTYPE_LEVEL:
      return threeWay(a.level, b.level);
    case SORTTYPE_NAME:
      // Here and for the last activity the operands are swapped, so that descending puts A and the
      // smallest time first.
      return threeWay(b.name, a.name);
    case SORTTYPE_LAST_ACTIVE:
      return threeWay(b.lastActiveSec, a.lastActiveSec);
    default:
      return 0;
  }
}

std::span<const FriendSortUtil::CompareData> FriendSortUtil::sort(const Profiles& profiles,
                                                                  bool descending,
                                                                  int32_t sortType) {
  std::vector<CompareData>& keys = pool();
  // Grows but doesn't shrink, so entries behind profiles.size() can be left from a longer list;
  // the span below cuts them off.
  if (keys.size() < profiles.size()) keys.resize(profiles.size());
  for (size_t i = 0; i < profiles.size(); ++i) {
    const UserProfileData& profile = *profiles[i];
    // Names compare by UTF-16 code units, so "Z" comes before "a".
    keys[i] = {i, player().getFriendly(profile.encodedUid), profile.playerRank,
               runtime::toUtf16(profile.playerName), profile.lastActiveSec};
  }
  const std::span sorted(keys.data(), profiles.size());
  std::ranges::sort(sorted, [&](const CompareData& a, const CompareData& b) {
    int32_t order = compare(a, b, sortType);
    // An unknown sortType compares as 0 and so falls through to friendliness, level, name and last
    // activity.
    for (int32_t next = 0; order == 0 && next < SORTTYPE_MAX; ++next) order = compare(a, b, next);
    // Both comparisons are strict, as the sort demands: players with equal keys are in neither
    // order, and which of them comes first is unspecified.
    return descending ? order > 0 : order < 0;
  });
  return sorted;
}

FriendSortUtil::Profiles FriendSortUtil::processCopyAndSort(const Profiles& profiles,
                                                            bool descending, int32_t sortType) {
  Profiles sorted;
  for (const CompareData& key : sort(profiles, descending, sortType))
    sorted.push_back(profiles[key.source]);
  return sorted;
}

}  // namespace yolkmote
