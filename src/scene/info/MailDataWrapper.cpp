/*
 * Merges items of the same kind and id into one entry, together with their conversions. Each entry
 * holds both, so getItemList and getConversions return lists that match index by index, with null
 * where nothing was converted.
 */
#include "scene/info/MailDataWrapper.h"

#include "util/Saturating.h"

namespace yolkmote {

namespace {

// Copies the two items as well, since grow later changes their numbers. Both must be set.
Ptr<ConvertParam> copyOf(const ConvertParam& conversion) {
  const auto copy = std::make_shared<ConvertParam>();
  copy->originalItem = std::make_shared<ItemParam>(*conversion.originalItem);
  copy->convertedItem = std::make_shared<ItemParam>(*conversion.convertedItem);
  return copy;
}

void grow(ItemParam& sum, const ItemParam& more) {
  sum.num = saturatingAdd(sum.num, more.num);
}

}  // namespace

void MailDataWrapper::addItemParam(ItemParam item, const Ptr<ConvertParam>& conversion) {
  // The conversion's own record replaces the item before the kinds are folded, so charged and
  // plain money meet in one sum: 100 and 50 give 150.
  if (conversion) item = {conversion->kind, conversion->id, conversion->num};
  if (item.kind == ItemParam::KIND_CHARGE_MONEY) item.kind = ItemParam::KIND_MONEY;
  if (item.kind == ItemParam::KIND_CHARGE_METAL) item.kind = ItemParam::KIND_FREE_METAL;
  const auto converted = ConvertDialog::isConversion(conversion) ? copyOf(*conversion) : nullptr;
  const auto like = std::ranges::find_if(entries_, [&](const Entry& entry) {
    return entry.item.kind == item.kind && entry.item.id == item.id;
  });
  if (like == entries_.end()) return entries_.push_back({item, converted});
  grow(like->item, item);
  if (!converted) return;
  if (like->conversion) {
    grow(*like->conversion->originalItem, *converted->originalItem);
    grow(*like->conversion->convertedItem, *converted->convertedItem);
  } else {
    like->conversion = converted;
    // An entry that gains its first conversion moves to the end: [A, B, C] becomes [B, C, A].
    std::rotate(like, like + 1, entries_.end());
  }
}

std::vector<ItemParam> MailDataWrapper::getItemList() const {
  std::vector<ItemParam> items;
  for (const Entry& entry : entries_) items.push_back(entry.item);
  return items;
}

ConvertDialog::Params MailDataWrapper::getConversions() const {
  ConvertDialog::Params conversions;
  for (const Entry& entry : entries_) conversions.push_back(entry.conversion);
  return conversions;
}

}  // namespace yolkmote
