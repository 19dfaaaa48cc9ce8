/*
 * Keeps a metal offer in step with what the player can pay. wire() connects the two answers and
 * sets up the affordability display, and the retry offer adds a spine animation that starts once
 * the dialog is shown.
 */
#include "scene/kitchen/roulette/MetalOffers.h"

#include "vorel/display/SpineModel.h"

namespace yolkmote {

void MetalOffer::wire(const std::string& accept, const std::string& decline) {
  price.show(*this, "cost");
  closeOnTap(accept, YES);
  closeOnTap(decline, NO);
  // `accept` is captured by value because the update outlives this call.
  const auto update = [this, accept] {
    const bool enough = price.isAffordable();
    pose("", enough ? "pos0" : "pos1");
    setEnabled(accept, enough);
    setShown("shortage", !enough);
    pose("chargeGroup", price.offerMore(*this) ? "both" : "alone");
  };
  onUpdate(update);
  // Run once by hand, so the first display does not wait for an update.
  update();
}

void CookingRetryDialog::layoutBuilt(const BuildResult&) {
  setText("message", uiText("cookingRetry.desc", price.amount));
  // Hidden until shown() starts its animation.
  part<vorel::SpineModel>("spineModel")->hide();
  wire("btn_ok", "btn_cancel");
}

void CookingRetryDialog::shown() {
  const auto model = part<vorel::SpineModel>("spineModel");
  model->show();
  model->changeAnimation("retry_chance_start", true);
  model->appendAnimation("finish_loop");
}

}  // namespace yolkmote
