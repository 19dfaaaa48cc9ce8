#pragma once

namespace runtime {

/// The value under a key; the other one where there is none.
template <class Map, class Key>
typename Map::mapped_type valueAt(const Map& map, const Key& key,
                                  typename Map::mapped_type otherwise = {}) {
  const auto entry = map.find(key);
  return entry == map.end() ? otherwise : entry->second;
}

/// A field of the record under a key; nothing where there is none.
template <class Map, class Key, class Record, class Field>
Field fieldAt(const Map& map, const Key& key, Field Record::*field) {
  const auto record = valueAt(map, key);
  return record ? (*record).*field : Field();
}

}  // namespace runtime
