/*
 * Shows a useful item with the number held, and lets the player go to the shop or use one. A use
 * runs from the button through askToUse(), which checks and asks, to use(), which sends the
 * request. The answer goes to two handlers: one updates the player's record and needs only the id,
 * the other needs the dialog and closes it.
 */
#include "ui/items/UsefulDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/AbilityPart.h"
#include "data/player/EventPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {

constexpr int32_t NO_RANKING = -1;

void tellNoRanking() {
  tell(uiText("ranking.use.useful.error"));
}

bool replacesRunningAbility(const UsefulDef& useful) {
  // Only the types flagged for overwriting matter; an item without them replaces nothing.
  const auto types = useful.getTypesAtFlags(AbilityParam::FLAGMASK_OVERWRITE);
  return std::ranges::any_of(orEmpty(types), [](int32_t type) {
    return UserDataWrapper::abilityPart().getAliveAtType(type);
  });
}

}  // namespace

void UsefulDetailDialog::show(int32_t id, Later<void()> callback) {
  const auto useful = GameSetting::getUseful(id);
  // An unknown id opens no dialog and calls back at once.
  if (!useful) return callback();
  push<UsefulDetailDialog>(useful, callback);
}

void UsefulDetailDialog::layoutBuilt(const BuildResult&) {
  const int32_t held = UserDataWrapper::usefulPart().getNumUseful(useful_->id);
  setText("title", useful_->name);
  setPicture("icon", YolkmoteUtil::getItemIconName(ItemParam::KIND_USEFUL, useful_->id));
  setText("num", withCommas(held));
  setText("desc", useful_->desc);

  const bool sold = useful_->price != nullptr, usable = useful_->isUsable(UsefulDef::USABLE_HOME);
  setShown("shopButton", sold);
  setShown("useButton", usable);
  // With none held the button still shows, but is disabled.
  part<vorel::ContainerButton>("useButton")->setEnableWithDrawCache(held > 0);
  // The first pose tells whether there is a button at all, the second whether there are both: an
  // item that is sold but not usable gets pos1 and num0.
  pose("", sold || usable ? "pos1" : "pos0");
  pose("", sold && usable ? "num1" : "num0");
  onTap("shopButton", [] { goTo(STATE_SHOP); });
  onTap("useButton", [this] { askToUse(); });
  backOnTap("btn_back");
}

void UsefulDetailDialog::askToUse() {
  // When there are no ranking ids, an item with this ability is turned down here, before a
  // question or a request.
  if (useful_->existsAbilityKind(AbilityParam::KIND_GET_PTS_COOK) &&
      UserDataWrapper::eventPart().getRankingIds(true).empty())
    return tellNoRanking();
  std::string question = uiText("inventory.useful.confirm.desc");
  if (replacesRunningAbility(*useful_))
    question += "\n" + uiText("inventory.useful.confirm.overwrite");
  // The name is filled in after the warning was joined on, so a placeholder in either text gets
  // it.
  confirm(StringUtil::format(question, useful_->name), uiText("inventory.useful.confirm.title"),
          guard(this, [this] { use(); }));
}

void UsefulDetailDialog::use() {
  const auto consume = always([id = useful_->id](const Value& answer) {
    // An integer is an error code, and the item must stay in the record.
    if (answer.isInt()) return;
    UserDataWrapper::usefulPart().consumeUseful(id, 1);
    updateScenes();
  });
  request(PacketUtil::createWithInt(TuvServletConstants::GENERAL_USE_USEFUL, useful_->id), consume,
          guard(this, [this](const Value& answer) {
            // Closes with an empty follow-up, as the callback of show() isn't meant to come after
            // a use.
            if (!answer.isInt()) return closeThen({});
            if (answer.asInt() == NO_RANKING) tellNoRanking();
          }));
}

}  // namespace yolkmote
