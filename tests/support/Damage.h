#pragma once

#include <random>

#include "platform/runtime/ByteStream.h"

/// A copy that is cut off, or has other bytes in some places.
inline runtime::Bytes damaged(const runtime::Bytes& whole, std::mt19937& chance) {
  runtime::Bytes bytes = whole;
  if (whole.empty()) return bytes;
  if (chance() % 4 == 0) bytes.resize(chance() % whole.size());
  for (uint32_t i = chance() % 4; i > 0 && !bytes.empty(); --i) {
    // Another byte of the file is likelier to make sense where it comes to lie.
    bytes[chance() % bytes.size()] =
        chance() % 2 ? whole[chance() % whole.size()] : static_cast<uint8_t>(chance());
  }
  return bytes;
}

/// Hands `rounds` damaged copies of a good file to its reader, always the same ones: each must be
/// read or be refused with a DataError, and never harm. Answers how many were refused.
template <class Read>
int32_t readDamaged(const runtime::Bytes& whole, int32_t rounds, Read read) {
  std::mt19937 chance(1);
  int32_t refused = 0;
  for (int32_t round = 0; round < rounds; ++round) {
    try {
      read(damaged(whole, chance));
    } catch (const runtime::DataError&) {
      ++refused;
    }
  }
  return refused;
}
