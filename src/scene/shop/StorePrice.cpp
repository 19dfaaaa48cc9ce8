#include "scene/shop/StorePrice.h"

#include "data/GameSetting.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

constexpr const char* DIGITS = "0123456789";

/// The first number of the text, without its commas; empty when there is none.
std::string firstNumber(const std::string& text) {
  std::string number;
  size_t at = text.find_first_of(DIGITS);
  while (at != std::string::npos) {
    const size_t end = std::min(text.find_first_not_of(DIGITS, at), text.size());
    number += text.substr(at, end - at);
    const bool goesOn = text.find_first_of(DIGITS, end) == end + 1 &&
                        (text[end] == ',' || text[end] == '.') &&
                        number.find('.') == std::string::npos;
    if (goesOn && text[end] == '.') number += '.';
    at = goesOn ? end + 1 : std::string::npos;
  }
  return number;
}

}  // namespace

StorePrice StorePrice::read(const MetalShopItemDef& product, const std::string& storeText) {
  const std::string digits = firstNumber(storeText);
  if (digits.empty()) return {static_cast<double>(product.price)};
  StorePrice price{runtime::toNumber(digits), storeText};
  const size_t place = storeText.find(digits);
  const std::string written = StringUtil::getNumStringCommas(price.number);
  if (place != std::string::npos && StringUtil::removeAll(written, ",") == digits)
    price.mark.replace(place, digits.size(), "%1");
  if (const size_t dollar = price.mark.find("US$"); dollar != std::string::npos)
    price.mark.erase(dollar, 2);
  if (price.mark == "%1") price.mark.clear();
  return price;
}

std::string StorePrice::text() const {
  return StringUtil::format(mark.empty() ? GameSetting::getUIText("realmoney.mark") : mark,
                            StringUtil::getNumStringCommas(number));
}

}  // namespace yolkmote
