#pragma once

#include <algorithm>
#include <stdexcept>

#include "data/compati/UserData.h"

namespace yolkmote {

/// What the slices of the player's record share.
class UserDataPart {
 public:
  void init(Ptr<UserData> data) { data_ = std::move(data); }

 protected:
  /// Throws std::logic_error before the first login.
  UserData& data() const;

  template <class T>
  static void put(IdMap<Ptr<T>>& map, const Ptr<T>& record) {
    if (record) map[record->id] = record;
  }
  /// What is both put and removed ends up removed.
  template <class T>
  static void update(IdMap<Ptr<T>>& map, const MaybeList<Ptr<T>>& records,
                     const MaybeList<int32_t>& removedIds) {
    for (const Ptr<T>& record : orEmpty(records)) put(map, record);
    for (const int32_t id : orEmpty(removedIds)) map.erase(id);
  }

  // Things that are held in numbers.
  template <class T>
  static Ptr<T> findOrMake(IdMap<Ptr<T>>& map, int32_t id) {
    Ptr<T>& stock = map[id];
    if (!stock) stock = std::make_shared<T>(id);
    return stock;
  }
  template <class T>
  static void add(T& stock, int32_t num, int32_t max) {
    stock.num = static_cast<int32_t>(std::min<int64_t>(int64_t{stock.num} + num, max));
  }
  template <class T>
  static void consume(T& stock, int32_t num) {
    if (num < 0 || num > stock.num) throw std::runtime_error("more items used than are held");
    stock.num -= num;
  }

  // Things that are owned or not.
  template <class T>
  static bool isAcquired(const Ptr<T>& thing) {
    return thing && thing->acquired;
  }
  template <class T>
  static bool isOffered(const Ptr<T>& thing) {
    return thing && thing->available;
  }

 private:
  Ptr<UserData> data_;
};

}  // namespace yolkmote
