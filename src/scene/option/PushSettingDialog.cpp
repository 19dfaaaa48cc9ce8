/*
 * Edits the player's push permissions as a set of bits, one toggle for each kind. Toggles change
 * only the working copy in currentBit_, and the close button compares it with the flags from the
 * start. If they differ, the player is asked, and YES sends the whole set to the server.
 */
#include "scene/option/PushSettingDialog.h"

#include "data/compati/Constants.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "vorel/display/ToggleButton.h"

namespace yolkmote {

// currentBit_ is initialised from orgPushFlags_, which must therefore stay declared before it.
PushSettingDialog::PushSettingDialog()
    : ModalScene({.layout = "PushSettingDialog"}),
      orgPushFlags_(UserDataWrapper::data()->pushFlags),
      currentBit_(orgPushFlags_) {}

void PushSettingDialog::layoutBuilt(const BuildResult&) {
  onTap("btn_close", [this] { confirm(); });
  kinds_.setup(*this, "list", "_PushSettingItem", {.gap = 12, .top = 10, .left = 15, .bottom = 0},
               [this](Row& row, const Kind& kind) { bind(row, kind); });
  kinds_.show({{YolkmoteConstants::PUSH_PERMIT_INFO, "push.setting.info"},
               {YolkmoteConstants::PUSH_PERMIT_COOK, "push.setting.cook"},
               {YolkmoteConstants::PUSH_PERMIT_FRIEND_PRESENT_YOLKO, "push.setting.prs.yolko"},
               {YolkmoteConstants::PUSH_PERMIT_FRIEND_PRESENT_YP, "push.setting.prs.yp"},
               {YolkmoteConstants::PUSH_PERMIT_DELUSION, "push.setting.delusion"}});
}

void PushSettingDialog::bind(Row& row, const Kind& kind) {
  // The bit's number is part of the picture's name, so a new kind needs a picture named after its
  // bit.
  row.setPicture("icon", "setting0@push_" + runtime::toText(kind.bit));
  row.setText("text", uiText(kind.text));
  const auto toggle = row.part<vorel::ToggleButton>("btn");
  // The masked value turns into a bool, so any nonzero result means on.
  toggle->setIsSelected(currentBit_ & kind.bit);
  toggle->setToggleChangeCallback(guard(this, [this, bit = kind.bit](bool on) {
    SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL);
    changePushBit(bit, on);
  }));
}

void PushSettingDialog::changePushBit(int32_t bit, bool on) {
  // Other bits stay untouched: from 5, switching bit 4 off gives 1, and switching bit 2 on gives
  // 7.
  currentBit_ = on ? currentBit_ | bit : currentBit_ & ~bit;
}

void PushSettingDialog::confirm() {
  // Switching a toggle there and back restores the same bits, so nothing is asked or sent.
  if (currentBit_ == orgPushFlags_) return close();
  LocalMessageDialog::show(
      LocalMessageDialog::TYPE_MESSAGE_CONFIRM, uiText("common.confirm.setting"),
      guard(this, [this](int32_t answer) { answer == YES ? send() : close(); }));
}

void PushSettingDialog::send() {
  // The flags kept are those the server answers with, not currentBit_. Storing them needs nothing
  // of the dialog, while closing it does and is guarded.
  request(PacketUtil::createWithInt(TuvServletConstants::GENERAL_PUSH_PERMIT, currentBit_),
          always([](const Value& flags) { UserDataWrapper::data()->pushFlags = flags.asInt(); }),
          guard(this, [this] { close(); }));
}

}  // namespace yolkmote
