/*
 * Reads which picture the player uses and draws a picture into a layout, using image bytes stored
 * on the device for network pictures.
 */
#include "scene/profile/PlayerPicture.h"

#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

PlayerPicture PlayerPicture::inUse() {
  // Avatar numbers start at 1 here: a stored 0 becomes 1.
  return {std::max(player().getCurrentAvatar(), 1), player().getCurrentExtraAvatar()};
}

void PlayerPicture::showIn(Parts& parts, std::string_view path) const {
  if (snsType == TuvConstants::SNS_NONE) return parts.setPlayer(path, avatar);
  if (const auto bytes = stored()) return parts.setPlayer(path, avatar, *bytes, snsType);
  // Without stored bytes a network picture falls back to this, and its network mark is hidden.
  parts.setPictureOrOwn(path, "");
  parts.setShown("imgSns", false);
}

Ptr<const runtime::Bytes> PlayerPicture::stored() const {
  return DataStorage::getLocalData()->getSnsImageByteArray(snsType);
}

}  // namespace yolkmote
