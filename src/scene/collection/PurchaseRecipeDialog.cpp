/*
 * Sells one recipe note for metal and files everything that comes with it. The trade button sends
 * the request, takePurchase stores the answer and pays, and then the dialog closes and runs
 * `bought_`. A player who is short of metal can go to the shop or the offerwall, and updateScene
 * adjusts the trade button on each update.
 */
#include "scene/collection/PurchaseRecipeDialog.h"

#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "ui/kit/Price.h"

namespace yolkmote {

namespace {
/// Reads the whole answer before it changes anything.
void takePurchase(const Value& answer, const Price& price) {
  // The answer has four parts in fixed order: the bought note, kitchenware, further notes and
  // recipes.
  const Value::List& parts = answer.asList();
  const auto note = parts.at(0).as<RecipeNoteData>();
  const auto slots = toRecords<KitchenwareData>(parts.at(1));
  const auto notes = toRecords<RecipeNoteData>(parts.at(2));
  const auto recipes = toRecords<YolkmoteData>(parts.at(3));
  UserDataWrapper::recipeNotePart().addRecipeNote(note);
  UserDataWrapper::kitchenwarePart().addKitchenwares(slots);
  UserDataWrapper::recipeNotePart().addRecipeNotes(notes);
  player().addRecipes(recipes);
  // Payment is booked locally only after all the records have been added.
  price.pay();
}
}  // namespace

PurchaseRecipeDialog::PurchaseRecipeDialog(int32_t id, Later<void()> bought)
    : ModalScene({.layout = "PurchaseRecipeDialog"}),
      note_(GameSetting::getRecipeNote(id)),
      bought_(std::move(bought)) {}

void PurchaseRecipeDialog::layoutBuilt(const BuildResult&) {
  setText("title", StringUtil::removeAll(note_->name, "\n"));
  setText("price", std::to_string(note_->price));
  setText("desc", note_->desc);
  if (const auto kitchenware = GameSetting::getKitchenware(note_->kitchenwareId))
    setPicture("book", "recipe0@recipe" + std::to_string(kitchenware->type));
  pose("", Price::hasOfferwall() ? "offerwall" : "noOfferwall");
  onTap("tradeButton", [this] { buy(); });
  onTap("purchaseButton", [this] { Price::metal(note_->price).openShop(); });
  onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  backOnTap("btn_back");
  onUpdate([this] { updateScene(); });
  updateScene();
}

void PurchaseRecipeDialog::updateScene() {
  // Runs once on building and again on every update, so metal gained while the dialog is open
  // enables the trade button without reopening it.
  const bool affordable = Price::metal(note_->price).isAffordable();
  setShown("less", !affordable);
  setEnabled("tradeButton", affordable);
}

void PurchaseRecipeDialog::buy() {
  // The answer handler carries its own copy of the price and uses nothing of the dialog, so
  // storing the purchase does not hang on it. Only closing the dialog is bound to it by guard.
  request(PacketUtil::createWithInt(TuvServletConstants::COOKING_PURCHASE_RECIPE, note_->id),
          always([price = Price::metal(note_->price)](const Value& answer) {
            takePurchase(answer, price);
          }),
          guard(this, [this] { closeThen(bought_); }));
}

}  // namespace yolkmote
