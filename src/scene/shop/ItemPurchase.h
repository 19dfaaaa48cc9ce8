#pragma once

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

class Screen;
struct ItemParam;

/// What the shop says of one of its goods, whatever their kind.
struct Goods {
  std::string name, desc, conditionDesc;
  runtime::Ptr<ItemParam> price;  ///< null for what is not sold
  bool isNew = false;

  static Goods of(const ItemParam& item);
};

/// Buys one of the goods for money or metal. The player is changed in any case; `answered` is the
/// screen's part, and hears false when there was no room for the item.
void buyItem(Screen& screen, const ItemParam& item, runtime::Later<void(bool bought)> answered);

}  // namespace yolkmote
