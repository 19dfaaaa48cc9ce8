#include "scene/ar/ARExpansionDialog.h"

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "scene/ar/Capacity.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

using Menu = ResidentMenuUI_Yolkmote;

std::string iconOf(const ItemParam& price) {
  if (isMetal(price)) return "ar0@gold_s";
  return isMoney(price) ? "ar0@yp" : "";
}

void pay(const ItemParam& price) {
  if (isMetal(price)) Menu::consumeMetal(price.num);
  if (price.kind == ItemParam::KIND_MONEY) Menu::consumeMoney(price.num);
  if (price.kind == ItemParam::KIND_CHARGE_MONEY) Menu::consumeChargeMoney(price.num);
}

}  // namespace

void ARExpansionDialog::show(int32_t type, Later<void(bool)> callback) {
  const auto goods = GameSetting::getARExpansionGoodsAtCount(type, Capacity{type}.steps());
  if (!goods || !goods->price) return callback(false);
  Engine::pushScene(std::make_shared<ARExpansionDialog>(
      goods, always([callback](int32_t answer) { callback(answer == YES); })));
}

ARExpansionDialog::ARExpansionDialog(Ptr<ARExpansionGoodsDef> goods, Later<void(int32_t)> answer)
    : ModalScene({.layout = "ARPlaceExpansionDialogLayout",
                  .menu = 0,
                  .type = TYPE_CAPTURED_COVER,
                  .answering = BEFORE_HIDE},
                 std::move(answer)),
      goods_(std::move(goods)) {}

void ARExpansionDialog::layoutBuilt(const BuildResult&) {
  const Capacity capacity{goods_->type};
  const ItemParam& price = *goods_->price;
  setText("title", capacity.text("expansion.title"));
  setText("message", capacity.text("expansion.msg"));
  setPicture("before.icon", "ar0@" + capacity.word());
  setPicture("after.icon", "ar0@" + capacity.word());
  setText("before.num", std::to_string(capacity.maximum()));
  setText("after.num", std::to_string(capacity.after(capacity.steps() + 1)));
  setPicture("required.icon", iconOf(price));
  setText("required.num", price.hasNumber() ? withCommas(price.num) : std::to_string(price.id));
  showMeans();
  onTap("exchangeBtn", [this] { exchange(); });
  onTap("purchaseBtn", [this] { Menu::showMetalShop(guard(this, [this] { showMeans(); })); });
  backOnTap("closeBtn");
}

void ARExpansionDialog::showMeans() {
  const bool isEnough = player().hasItem(*goods_->price);
  setShown("purchaseBtn", !isEnough);
  setShown("notEnoughImage", !isEnough);
  setEnabled("exchangeBtn", isEnough);
  pose("", isEnough ? "enough" : "notEnough");
}

void ARExpansionDialog::exchange() {
  const auto expand = always([goods = goods_](const Value& answer) {
    const int32_t steps = answer.at(0).toInt();
    if (steps <= 0) return;
    Capacity{goods->type}.steps() = static_cast<int16_t>(steps);
    pay(*goods->price);
  });
  request(PacketUtil::createWithInt(TuvServletConstants::PACKET_AR_EXTENSION_PLACE,
                                    {goods_->type, goods_->id}),
          expand, guard(this, [this](const Value& answer) {
            if (answer.at(0).toInt() > 0) close(YES);
          }));
}

}  // namespace yolkmote
