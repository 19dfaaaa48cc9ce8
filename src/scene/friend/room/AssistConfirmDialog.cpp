#include "scene/friend/room/AssistConfirmDialog.h"

#include "data/compati/ItemParam.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

void AssistConfirmDialog::layoutBuilt(const BuildResult&) {
  const auto item = GameSetting::getUseful(id_);
  const int32_t held = UserDataWrapper::usefulPart().getNumUseful(id_);
  setItem(ItemParam(ItemParam::KIND_USEFUL, id_, held), "icon", "title");
  setText("desc", item->desc);
  setShown("shopButton", item->price != nullptr);
  pose("", item->price ? "num1" : "num0");
  setEnabled("useButton", held > 0);
  setShown("less", held <= 0);
  onTap("useButton", [this] { closeThen(callback_); });
  onTap("shopButton", [] { goTo(STATE_SHOP); });
  closeOnTap("btn_back");
}

}  // namespace yolkmote
