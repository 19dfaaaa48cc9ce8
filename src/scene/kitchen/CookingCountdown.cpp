// What the player can do while the slot cooks: hurry it, or call it off.
#include "scene/kitchen/CookingCancelDialog.h"
#include "scene/kitchen/CookingWidgets.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/hurry/HurryUpDialogs.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

using namespace kitchen;

namespace {
void tellAboutCancel(const char* key) {
  tell(uiText(key), uiText("cooking.cancel.title"));
}

void takeRefund(const Value& answer) {
  if (refusalOf(answer)) return;
  const int32_t refund = answer.at(1).at(0).asInt();
  slots().addKitchenware(answer.at(0).as<KitchenwareData>());
  if (refund > 0) ResidentMenuUI_Yolkmote::addFreeMoney(refund);
  ResidentMenuUI_Yolkmote::updateUserInfo();
}
}  // namespace

void CookingScene::wireCountdown() {
  onTap("hurryButton", [this] { offerHurry(); });
  onTap("cancelButton", [this] {
    CookingCancelDialog::show(guard(this, [this](int32_t choice) {
      if (choice == CookingCancelDialog::YES) cancelCooking();
    }));
  });
  for (const char* button : {"hurryButton", "cancelButton"})
    part<vorel::ContainerButton>(button)->enableDrawCache();
}

void CookingScene::offerHurry() {
  const Hurry hurry{kitchenwareType_, guard(this, [this] { refresh(); })};
  const auto items = player().getAllHurryUsefulId(slots().getYolkmoteId(kitchenwareType_));
  orEmpty(items).empty() ? HurryUpMetalDialog::show(hurry) : HurryUpSelectDialog::show(hurry);
}

void CookingScene::cancelCooking() {
  ui_->kitchenware.sound.stop();
  request(PacketUtil::createWithInt(Words::COOKING_CANCEL, kitchenwareType_), always(takeRefund),
          guard(this, [this](const Value& answer) {
            const auto refusal = refusalOf(answer);
            if (!refusal) {
              setupForRecipeNote(-1, STILL, always([] { tellAboutCancel("cooking.cancel.desc"); }));
            } else if (refusal == Words::COOKING_CANCEL_WARN_COMPLETED) {
              tellAboutCancel("cooking.cancel.completed.desc");
            }
          }));
}

}  // namespace yolkmote
