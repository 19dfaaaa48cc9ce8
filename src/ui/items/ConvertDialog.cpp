/*
 * Pages through the prizes that were converted into other items, and calls straight back when
 * there are none. Lists may come with null entries, so show() looks for one real conversion before
 * it opens the dialog, and the constructor drops the rest. The first page is filled when the
 * layout is built, the later ones by the back button.
 */
#include "ui/items/ConvertDialog.h"

#include "common/YolkmoteUtil.h"

namespace yolkmote {

void ConvertDialog::show(const Params& params, Later<void()> callback) {
  if (!existsConvertedItem(params)) return callback();
  push<ConvertDialog>(params, callback);
}

bool ConvertDialog::isConversion(const Ptr<ConvertParam>& param) {
  // An entry that lacks either item counts as no conversion, since describe() dereferences both.
  return param && param->originalItem && param->convertedItem;
}

bool ConvertDialog::existsConvertedItem(const Params& params) {
  return std::ranges::any_of(params, isConversion);
}

ConvertDialog::Params ConvertDialog::among(const std::vector<Value>& acquired) {
  Params params;
  for (const Value& record : acquired) params.push_back(record.maybe<ConvertParam>());
  return params;
}

void ConvertDialog::describe(Parts& parts, const std::string& card,
                             const ConvertParam& conversion) {
  using Util = YolkmoteUtil;
  const ItemParam &from = *conversion.originalItem, &to = *conversion.convertedItem;
  parts.setText(card + ".title", uiText("convert.title", Util::getItemParamName(from)));
  parts.setText(card + ".desc",
                uiText("convert.desc", Util::getItemParamName(from), Util::getItemParamNum(from),
                       Util::getItemParamName(to), Util::getItemParamNum(to)));
  parts.setPicture(card + ".from", Util::getItemImageName(from.kind, from.id));
  parts.setPicture(card + ".to", Util::getItemImageName(to.kind, to.id));
}

ConvertDialog::ConvertDialog(Params params, const Later<void()>& callback)
    : ModalScene({.layout = "ConvertDialog"}, callback), conversions_(std::move(params)) {
  // layoutBuilt() takes front() unchecked and the pages go by index, so only whole conversions may
  // stay; show() has made sure that there is one.
  std::erase_if(conversions_, std::not_fn(isConversion));
}

void ConvertDialog::layoutBuilt(const BuildResult&) {
  describe(*this, "dialogSprite", *conversions_.front());
  turn("rotate");
  backOnTap("btn_back");
}

void ConvertDialog::backButtonCallback() {
  nextPageOrClose(conversions_.size(),
                  [this] { describe(*this, "dialogSprite", *conversions_[currentPage()]); });
}

}  // namespace yolkmote
