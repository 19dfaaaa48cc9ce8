// The camera.
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"

namespace yolkmote::server {

namespace {

Value expandPlace(Call& call) {
  using Goods = ARExpansionGoodsDef;
  const bool isStamps = call.number(0) == Goods::TYPE_PLACE_STAMP;
  int16_t& steps =
      isStamps ? call.data().placeStampExpansionCount : call.data().placeYolkmoteExpansionCount;
  const int32_t next = (isStamps ? Goods::STAMP_OFFSET : Goods::YOLKMOTE_OFFSET) + steps;
  const auto goods = valueAt(call.master.arExpansionGoodsMap, next);
  if (!goods || call.number(1) != next || !canPay(call, *goods->price)) return Value::List{0};
  pay(call, *goods->price);
  return Value::List{int32_t{++steps}};
}

}  // namespace

void cameraTopic(Topic& topic) {
  topic.answer(Words::AR_CAPTURE, nothing);
  topic.answer(Words::PACKET_AR_EXTENSION_PLACE, expandPlace);
}

}  // namespace yolkmote::server
