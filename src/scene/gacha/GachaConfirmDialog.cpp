#include "scene/gacha/GachaConfirmDialog.h"

#include "data/GameSetting.h"
#include "data/player/GachaPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/gacha/GachaPrices.h"

namespace yolkmote {

void GachaConfirmDialog::show(int32_t id, int32_t index, Confirmed callback) {
  push<GachaConfirmDialog>(GameSetting::getGacha(id), index, std::move(callback));
}

GachaConfirmDialog::GachaConfirmDialog(Ptr<GachaDef> def, int32_t index, Confirmed callback)
    : ModalScene({.layout = gacha::isCompleted(*def) ? "GachaCompletedConfirmDialog"
                                                     : "GachaConfirmDialog"}),
      def_(std::move(def)),
      index_(index),
      callback_(std::move(callback)) {}

void GachaConfirmDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  buttons_.find(*this, [this](int32_t, int32_t, bool playAll) {
    closeThen(always([callback = callback_, playAll] { callback(playAll); }));
  });
  for (int32_t i = 0; i < buttons_.size(); ++i) buttons_[i].disabledBalloon = true;
  const bool isFree = UserDataWrapper::gachaPart().playableAtFree(def_->id);
  buttons_.arrange(isFree ? fillFree() : fillPaid(), part("dialogSprite.frame")->width());
  pose("", "pos0");
}

int32_t GachaConfirmDialog::fillFree() {
  buttons_[0].setupFree(*def_);
  return 1;
}

int32_t GachaConfirmDialog::fillPaid() {
  const ItemParam& price = gacha::getPrice(*def_, index_);
  const GachaPriceDef& tier = gacha::tierOf(*def_, index_);
  setText("title",
          uiText(gacha::isCompleted(*def_) ? "gachaCompletedConfirm.title"
                                           : "gachaConfirm.title." + std::to_string(price.kind)));
  buttons_[0].setup(*def_, index_, true);
  if (!tier.enabledCollect || tier.num != 1) return 1;

  if (price.kind == ItemParam::KIND_MONEY && gacha::playsForAllMoney(*def_, index_) > 1) {
    buttons_[1].setupMoneyAll(*def_, index_);
    return 2;
  }
  if (price.kind != ItemParam::KIND_USEFUL || player().getNumItem(price.kind, price.id) <= 1) {
    return 1;
  }
  gacha::getLastPrice(*def_, index_).kind == ItemParam::KIND_MONEY
      ? buttons_[1].setupMoneyTicketAll(*def_, index_)
      : buttons_[1].setupMetalTicketAll(*def_, index_);
  return 2;
}

}  // namespace yolkmote
