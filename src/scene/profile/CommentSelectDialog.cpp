/*
 * Lists the player's comments and applies the one he marks. A tap moves selected_ and redraws the
 * rows; decide then takes the choice over at once in the opening, or otherwise after the server's
 * answer. The caller's callback runs after the comment has been set on the player, so it can
 * already read the new one.
 */
#include "scene/profile/CommentSelectDialog.h"

#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"

namespace yolkmote {

void CommentSelectDialog::show(Later<void(int32_t)> callback, bool isOpening) {
  push<CommentSelectDialog>(std::move(callback), isOpening);
}

CommentSelectDialog::CommentSelectDialog(Later<void(int32_t)> callback, bool isOpening)
    : ModalScene({.layout = "CommentSelectDialog"}),
      callback_(std::move(callback)),
      isOpening_(isOpening),
      selected_(player().getComment()) {
  if (isOpening) options.menu.reset();
}

void CommentSelectDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  onTap("btn_decide", [this] { decide(); });
  comments_.setup(*this, "list", "_CommentItem", {.gap = 0},
                  [this](Row& row, int32_t id) { bind(row, id); });
  // A copy, since the filtering and sorting below must not change the player's own list.
  std::vector<int32_t> owned = UserDataWrapper::data()->commentList;
  // An owned id without a definition has no text to show.
  std::erase_if(owned, [](int32_t id) { return !GameSetting::def().commentMap.contains(id); });
  std::ranges::sort(owned);
  comments_.show(std::move(owned));
}

void CommentSelectDialog::bind(Row& row, int32_t id) {
  const bool isInUse = player().isCurrentComment(id);
  row.setText("comment", GameSetting::getComment(id));
  row.setShown("currentSprite", isInUse);
  row.setShown("selectedSprite", !isInUse && id == selected_);
  row.onTap("button", [this, id, isInUse] {
    if (isInUse) return;
    selected_ = id;
    comments_.refresh();
  });
}

void CommentSelectDialog::decide() {
  // While the comment in use is still the marked one, the button does nothing and the dialog stays
  // open.
  if (player().isCurrentComment(selected_)) return;
  // Holds copies and not the dialog, because the server's answer may come after close.
  const auto take = [callback = callback_, id = selected_] {
    player().setComment(id);
    callback(id);
  };
  if (isOpening_) {
    take();
  } else {
    sendUnderOverlay(PacketUtil::createWithInt(TuvServletConstants::PROFILE_SET_COMMENT, selected_),
                     always(take));
  }
  close();
}

}  // namespace yolkmote
