/*
 * Fills a popup with one item's picture, name with count, and description. A null item opens
 * nothing, and as show() takes no callback and returns nothing, the caller isn't told of it.
 */
#include "ui/items/ItemDetailDialog.h"

#include "common/YolkmoteUtil.h"

namespace yolkmote {

void ItemDetailDialog::show(const Ptr<ItemParam>& item, const std::string& title) {
  if (item) push<ItemDetailDialog>(*item, title);
}

ItemDetailDialog::ItemDetailDialog(const ItemParam& item, std::string title)
    : ModalScene({.layout = "ItemDetailDialog"}), item_(item), title_(std::move(title)) {}

void ItemDetailDialog::layoutBuilt(const BuildResult&) {
  setText("title", title_);
  setPicture("icon", YolkmoteUtil::getItemImageName(item_.kind, item_.id));
  setText("dialogSprite.text", YolkmoteUtil::getItemParamNameAndNum(item_));
  setText("message", YolkmoteUtil::getItemDesc(item_.kind, item_.id));
  closeOnTap("btnClose");
}

}  // namespace yolkmote
