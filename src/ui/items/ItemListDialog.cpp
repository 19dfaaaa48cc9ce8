/*
 * Shows items as rows of a list, each with its picture, name, count and caption. The lines wait in
 * a member until the layout is built and are then moved into the rows, so lines_ mustn't be read
 * after that.
 */
#include "ui/items/ItemListDialog.h"

namespace yolkmote {

ItemListDialog::ItemListDialog(std::vector<Line> lines, Words words, const Later<void()>& closed)
    : ModalScene({.layout = "PresentAllResultDialog"}, closed),
      lines_(std::move(lines)),
      words_(std::move(words)) {}

void ItemListDialog::layoutBuilt(const BuildResult&) {
  setText("title", words_.title);
  setText("message_field", words_.message);
  closeOnTap("btn_back");
  rows_.setup(*this, "list", "_GetItemListItem", {}, [this](Row& row, const Line& line) {
    row.setItem(line.item, "icon", "lblName", "lblNum");
    // A recipe has the picture and the name of its creature.
    const bool isRecipe = line.item.kind == ItemParam::KIND_RECIPE;
    row.setText("lblGet", uiText(isRecipe ? "item.name.6" : words_.captionKey));
    row.setText("lblToMail", uiText("common.tomail2"));
    // Set either way, since a reused row would keep the note of the record before.
    row.setShown("lblToMail", line.toMail);
  });
  rows_.show(std::move(lines_));
}

}  // namespace yolkmote
