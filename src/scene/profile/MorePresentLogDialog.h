/*
 * Shows the whole list from presentsFromFriends, each row drawn by showOwnPresent, whose button
 * leads on to the giver.
 */
#pragma once

#include "scene/profile/OwnPresentLog.h"
#include "scene/profile/PresentLogRow.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// All the presents that the player got from his friends.
class MorePresentLogDialog : public ModalScene {
 public:
  static void show() { push<MorePresentLogDialog>(); }

  MorePresentLogDialog()
      : ModalScene({.layout = "MorePresentLogDialog", .type = TYPE_CAPTURED_COVER}) {}

 private:
  void layoutBuilt(const BuildResult&) override {
    rows_.setup(*this, "list", PRESENT_LOG_ROW, {.empty = "empty"}, showOwnPresent);
    // Taken once when the layout is built: a present logged later appears only when the dialog is
    // opened again.
    rows_.show(presentsFromFriends());
    backOnTap("closeButton");
  }

  Rows<Ptr<PresentLogData>> rows_;
};

}  // namespace yolkmote
