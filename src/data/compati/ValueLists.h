#pragma once

#include "data/compati/Record.h"

/// Lists inside of answers. A null is an empty list, and a null among records is skipped; an
/// element of another kind throws ValueError.
namespace yolkmote {

template <class T>
std::vector<Ptr<T>> toRecords(const Value& list) {
  std::vector<Ptr<T>> records;
  if (list.isNull()) return records;
  for (const Value& element : list.asList()) {
    if (!element.isNull()) records.push_back(element.as<T>());
  }
  return records;
}

inline std::vector<int32_t> toInts(const Value& list) {
  std::vector<int32_t> numbers;
  if (list.isNull()) return numbers;
  for (const Value& element : list.asList()) numbers.push_back(element.asInt());
  return numbers;
}

}  // namespace yolkmote
