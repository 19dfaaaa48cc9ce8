#pragma once

#include "ui/items/ConvertDialog.h"

namespace yolkmote {

/// What several presents have brought, with the like summed up, in the order of their first coming.
/// It works on copies: the answer's records may have become the player's.
class MailDataWrapper {
 public:
  /// `conversion` is the item's acquired record, where that is a ConvertParam.
  void addItemParam(ItemParam item, const Ptr<ConvertParam>& conversion = nullptr);
  void reset() { entries_.clear(); }

  std::vector<ItemParam> getItemList() const;
  ConvertDialog::Params getConversions() const;

 private:
  struct Entry {
    ItemParam item;
    Ptr<ConvertParam> conversion;
  };
  std::vector<Entry> entries_;
};

}  // namespace yolkmote
