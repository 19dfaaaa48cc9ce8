#include "scene/shop/ItemPurchase.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "ui/kit/Screen.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

template <class Def, class... Others>
Goods goodsOf(const Record* record) {
  if (const auto* def = dynamic_cast<const Def*>(record))
    return {def->name, def->desc, def->conditionDesc, def->price, def->isNew};
  if constexpr (sizeof...(Others) > 0) return goodsOf<Others...>(record);
  return {};
}

/// [price paid, acquired record], or [count held] after a refusal.
void applyPurchase(const ItemParam& item, const Value& answer) {
  const auto paid = answer.at(0).maybe<ItemParam>();
  if (!paid) return player().setItemNumAtParam(item.id, item.kind, answer.at(0).asInt());
  player().addItem(item, answer.at(1));
  if (paid->num > 0) player().useItem(*paid);
  ResidentMenuUI_Yolkmote::updateUserInfo();
  SoundManager::playEffect(SoundEffectConstants::SHOP_BUY_ITEM);
}

}  // namespace

Goods Goods::of(const ItemParam& item) {
  return goodsOf<UsefulDef, UtensilDef, DecorationDef, AvatarDef, StampDef>(
      YolkmoteUtil::getItemDef(item).get());
}

void buyItem(Screen& screen, const ItemParam& item, Later<void(bool)> answered) {
  screen.request(
      PacketUtil::createWithInt(TuvServletConstants::PURCHASE_ITEM, {item.id, item.kind, 1}),
      always([item](const Value& answer) { applyPurchase(item, answer); }),
      always([answered](const Value& answer) { answered(!answer.at(0).isInt()); }));
}

}  // namespace yolkmote
