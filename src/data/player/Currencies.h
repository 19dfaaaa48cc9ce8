#pragma once

#include "data/compati/ItemParam.h"

/// Each currency is two kinds of item: the free one and the bought one.
namespace yolkmote {

inline bool isMoney(const ItemParam& item) {
  return item.kind == ItemParam::KIND_MONEY || item.kind == ItemParam::KIND_CHARGE_MONEY;
}

inline bool isMetal(const ItemParam& item) {
  return item.kind == ItemParam::KIND_FREE_METAL || item.kind == ItemParam::KIND_CHARGE_METAL;
}

}  // namespace yolkmote
