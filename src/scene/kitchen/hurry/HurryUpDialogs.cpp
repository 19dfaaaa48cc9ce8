/*
 * Runs the dialogs that shorten a cooking: one to choose the means, one to pay with metal in
 * steps, one to use an item. Metal and item both go through send(), which requests the hurry,
 * stores the returned slot and settles what was spent. The slot and the player's holdings change
 * only from the server's answer, not when the button is tapped.
 */
#include "scene/kitchen/hurry/HurryUpDialogs.h"

#include "data/compati/Constants.h"
#include "data/player/UsefulPart.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/shop/LessMetalDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Price.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

using namespace kitchen;
using vorel::ContainerButton;

namespace {

// Two refusals get a message, the second only for an item; another refusal passes without a word,
// and the dialog stays open.
void explain(int32_t refusal, bool byItem) {
  const std::string title = uiText("%hurryUpConfirm.title");
  if (refusal == Words::COOKING_HURRY_UP_WARN_COMPLETED)
    tell(uiText("cooking.cancel.completed.desc"), title);
  if (refusal == Words::COOKING_HURRY_UP_WARN_OUT_OF_TERM && byItem)
    tell(uiText("hurryUpConfirm.useful.outOfTerm"), title, always(Screen::updateScenes));
}

// Leaves out a part that is zero: 125 minutes give 2 hours and 5 minutes, 120 give hours only, 45
// give minutes only. Zero itself is told as 0 minutes, since the hours are tested first.
std::string lengthText(int32_t allMinutes) {
  const int32_t hours = allMinutes / 60, minutes = allMinutes % 60;
  if (hours == 0) return uiText("hurryUpConfirm.time.minute", minutes);
  if (minutes == 0) return uiText("hurryUpConfirm.time.hour", hours);
  return uiText("hurryUpConfirm.time.hourAndMinute", hours, minutes);
}

}  // namespace

// The work is split in two: `shorten` books the answer into the player's data and uses nothing of
// the dialog, while the guarded callback touches the dialog. Because `settle` is a plain function
// pointer it cannot capture the dialog either. A successful answer holds the slot at index 0 and
// what was spent, or is left, at index 1.
void HurryUpDialog::send(int32_t packetType, int32_t choice, void (*settle)(const Value&)) {
  const auto shorten = always([settle](const Value& answer) {
    if (refusalOf(answer)) return;
    slots().addKitchenware(answer.at(0).as<KitchenwareData>());
    settle(answer.at(1));
    ResidentMenuUI_Yolkmote::updateUserInfo();
  });
  request(PacketUtil::createWithInt(packetType, {hurry.kitchenwareType, choice}), shorten,
          guard(this, [this, packetType](const Value& answer) {
            if (const auto refusal = refusalOf(answer))
              return explain(*refusal, packetType == Words::COOKING_HURRY_UP_BY_USEFUL);
            hurry.refreshFunc();
            close();
          }));
}

void HurryUpDialog::bake(std::initializer_list<const char*> buttons) {
  for (const char* button : buttons) part<ContainerButton>(button)->enableDrawCache();
}

void HurryUpSelectDialog::layoutBuilt(const BuildResult&) {
  closeOnTap("closeButton");
  // The hurry is copied into the callback because this dialog is closing when the next one opens.
  onTap("metalButton",
        [this] { closeThen(always([next = hurry] { HurryUpMetalDialog::show(next); })); });
  for (const auto& [button, item] :
       {std::pair{"goldButton", YolkmoteConstants::USEFUL_ID_HURRY_GOLD},
        {"silverButton", YolkmoteConstants::USEFUL_ID_HURRY_SILVER}}) {
    setText(std::string(button) + ".name", known(GameSetting::getUseful(item)).name);
    // The item id is captured by value, as the handler runs long after the loop has ended.
    onTap(button, [this, id = item] {
      closeThen(always([next = hurry, id] { HurryUpItemDialog::show(next, id); }));
    });
  }
  bake({"metalButton", "goldButton", "silverButton"});
}

// The steps are computed from the base's `hurry`, since `chosen` has already been moved from at
// that point.
HurryUpMetalDialog::HurryUpMetalDialog(Hurry chosen)
    : HurryUpDialog("HurryUpMetalDialog", std::move(chosen)),
      steps_(GameSetting::getRule(), slots().getRestCookingTime(hurry.kitchenwareType)) {}

void HurryUpMetalDialog::layoutBuilt(const BuildResult&) {
  closeOnTap("closeButton");
  // The arrows do no range check of their own; showStep() hides the left one at step 0 and the
  // right one at the last step.
  onTap("leftButton", [this] { showStep(step_ - 1); });
  onTap("rightButton", [this] { showStep(step_ + 1); });
  onTap("useButton", [this] { use(); });
  // Shows the same step again on an update, so that the button and the shortage mark follow a
  // changed amount of metal.
  onUpdate([this] { showStep(step_); });
  bake({"leftButton", "rightButton"});
  // Opens at the step that furthestFor() gives for the player's metal.
  showStep(steps_.furthestFor(player().getMetal()));
}

void HurryUpMetalDialog::showStep(int32_t step) {
  step_ = step;
  // `price` belongs to the step on show and rules the use button, while `whole` is the price of
  // the last step and rules the layout and the offer of more metal. A player may thus afford this
  // step and still be offered more.
  const Price price = Price::metal(steps_.price(step)),
              whole = Price::metal(steps_.price(steps_.last));
  setText("metal", std::to_string(price.amount));
  setText("time", lengthText(steps_.minutes(step)));
  setShown("leftButton", step > 0);
  setShown("rightButton", step < steps_.last);
  part<ContainerButton>("useButton")->setEnableWithDrawCache(price.isAffordable());
  setShown("less", !price.isAffordable());
  pose("", whole.isAffordable() ? "pos0" : "pos1");
  pose("chargeGroup", whole.offerMore(*this) ? "both" : "alone");
}

void HurryUpMetalDialog::use() {
  // The metal is checked again at the tap, and a shortage leads to its own dialog instead of a
  // request.
  if (!player().hasMetal(steps_.price(step_))) return LessMetalDialog::show();
  // The step's index is sent, not its price, and the amount paid is the one in the answer.
  send(Words::COOKING_HURRY_UP, step_,
       [](const Value& spent) { Price::metal(spent.at(0).asInt()).pay(); });
}

void HurryUpItemDialog::layoutBuilt(const BuildResult&) {
  const UsefulDef& item = known(GameSetting::getUseful(usefulId_));
  const int32_t held = UserDataWrapper::usefulPart().getNumUseful(usefulId_);
  setText("title", uiText("hurryUpConfirm.item.title", item.name));
  setItem({ItemParam::KIND_USEFUL, usefulId_, held}, "icon", "", "");
  setText("num", std::to_string(held));
  setText("desc", item.desc);
  // With none held the button is disabled, so no request can start from it.
  part<ContainerButton>("useButton")->setEnableWithDrawCache(held > 0);
  pose("", item.price ? "pos1" : "pos0");
  bake({"shopButton"});
  closeOnTap("closeButton");
  onTap("shopButton", [] { goTo(STATE_SHOP); });
  onTap("useButton", [this] {
    // Here the answer carries the item's stock record, which goes into the player's data as it is,
    // with no subtraction on this side.
    send(Words::COOKING_HURRY_UP_BY_USEFUL, usefulId_, [](const Value& stock) {
      UserDataWrapper::usefulPart().updateUseful(stock.as<UsefulData>());
    });
  });
}

}  // namespace yolkmote
