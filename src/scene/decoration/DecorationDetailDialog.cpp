#include "scene/decoration/DecorationDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/DecorationPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

void DecorationDetailDialog::layoutBuilt(const BuildResult&) {
  constexpr int32_t KIND = ItemParam::KIND_DECORATION;
  setText("title", YolkmoteUtil::getItemName(KIND, id_));
  setText("desc", YolkmoteUtil::getItemDesc(KIND, id_));
  setPicture("icon", YolkmoteUtil::getItemImageName(KIND, id_));
  setEnabled("changeButton", UserDataWrapper::decorationPart().hasDecoration(id_));
  onTap("changeButton", [this] { apply(); });
  backOnTap("btn_back");
}

void DecorationDetailDialog::apply() {
  request(PacketUtil::createWithInt(TuvServletConstants::HOME_DECORATION_CHANGE, id_),
          always([id = id_] { UserDataWrapper::decorationPart().setDecorationId(id); }),
          guard(this, [] { goHome(); }));
}

}  // namespace yolkmote
