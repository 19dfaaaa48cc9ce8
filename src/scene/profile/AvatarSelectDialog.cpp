/*
 * Lists the pictures that the player may use, lets him mark one and sends it to the server. Rows
 * compare their picture with the one in use and with selection_, so a tap only changes selection_
 * and refreshes the list. The picture in use changes later, in the handler of the server's answer.
 * Coming back from the friend list dialog builds the choices anew, as links may have changed
 * there.
 */
#include "scene/profile/AvatarSelectDialog.h"

#include "data/GameSetting.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/FeaturePart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "scene/friend/SnsFriendListDialog.h"

namespace yolkmote {

namespace {

using Player = UserDataWrapper;

// Network pictures come first, then the acquired avatars in the map's order.
std::vector<PlayerPicture> choices() {
  UserData& data = *Player::data();
  std::vector<PlayerPicture> pictures;
  const auto addNetwork = [&](int32_t type) {
    // A network picture carries the avatar number in use, so choosing it changes the network type
    // and leaves the number as it was.
    const PlayerPicture picture = {PlayerPicture::inUse().avatar, type};
    // Being linked is not enough: without an image stored on the device there is nothing to show
    // or send.
    if (!data.linkedId(type).empty() && picture.stored()) pictures.push_back(picture);
  };
  if (hasFeature(FeatureDef::TYPE_SNS_ICON)) {
    addNetwork(TuvConstants::SNS_TWITTER);
    addNetwork(TuvConstants::SNS_FACEBOOK);
  }
  for (const auto& [id, avatar] : data.avatarMap) {
    // An avatar that the game's definitions do not contain is left out even if the player has
    // acquired it.
    if (avatar->acquired && GameSetting::def().avatarMap.contains(id)) pictures.push_back({id});
  }
  return pictures;
}

}  // namespace

AvatarSelectDialog::AvatarSelectDialog(Later<void()> changed)
    : ModalScene({.layout = "AvatarDialog"}), changed_(std::move(changed)) {}

void AvatarSelectDialog::layoutBuilt(const BuildResult&) {
  rows_.setup(*this, "list", "_AvatarItem", {},
              [this](Row& row, const PlayerPicture& picture) { bind(row, picture); });
  listPictures();
  backOnTap("btn_back");
  onTap("btn_decide", [this] { decide(); });
  onTap("btnLinkSns",
        [this] { SnsFriendListDialog::show(nullptr, guard(this, [this] { listPictures(); })); });
  setShown("btnLinkSns", Player::useSnsLinkBanner());
  if (!Player::useSnsLinkBanner()) pose("", "nolink");
}

void AvatarSelectDialog::listPictures() {
  rows_.show(choices());
  // A marked picture may have dropped out of the new list. The mark then returns to the picture in
  // use, so decide cannot send one that is no longer offered.
  if (std::ranges::count(rows_.records(), selection_) == 0) selection_ = PlayerPicture::inUse();
}

void AvatarSelectDialog::bind(Row& row, const PlayerPicture& picture) {
  const bool isInUse = picture == PlayerPicture::inUse();
  picture.showIn(row, "icon");
  row.setShown("currentAvatarSprite", isInUse);
  row.setShown("selectedAvatarSprite", !isInUse && picture == selection_);
  row.onTap("button", [this, picture, isInUse] {
    if (isInUse) return;
    selection_ = picture;
    rows_.refresh();
  });
}

void AvatarSelectDialog::decide() {
  if (selection_ != PlayerPicture::inUse()) {
    const auto [avatar, snsType] = selection_;
    const auto bytes = selection_.stored();
    // The dialog closes without waiting for the answer, so the handler holds its own copies of the
    // choice and the callback.
    sendUnderOverlay(
        PacketUtil::createWithIntAndObject(TuvServletConstants::PROFILE_SET_AVATAR,
                                           {avatar, snsType}, bytes ? Value(bytes) : Value()),
        always([chosen = selection_, changed = changed_](const Value&) {
          player().setAvatar(chosen.avatar, chosen.snsType);
          changed();
        }));
  }
  close();
}

void AvatarSelectDialog::closing() {
  // first_ was taken when the dialog was built, so a difference means that the picture changed
  // while it was open.
  if (first_ != PlayerPicture::inUse()) changed_();
}

}  // namespace yolkmote
