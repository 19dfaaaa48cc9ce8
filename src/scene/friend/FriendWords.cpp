/*
 * Turns profiles, areas and friendliness values into the text that the friends' screens display,
 * drawing on the ui texts, the master data and the player's own record.
 */
#include "scene/friend/FriendWords.h"

#include "data/compati/Constants.h"
#include "engine/Engine.h"

namespace yolkmote {

void showProfile(Parts& parts, const UserProfileData& profile) {
  parts.setPlayer("icon", profile);
  parts.setText("level", std::to_string(profile.playerRank));
  parts.setText("name", profile.playerName);
}

// Both keys end in the same number: area 3 reads profile.area.3 and, outside Japanese, also
// profile.area.yolkmote.3.
std::string areaName(int32_t area, const std::string& separator) {
  const std::string number = std::to_string(area), name = uiText("profile.area." + number);
  if (Engine::getLocale() == CommonConstants::LOCALE_JA) return name;
  return name + separator + uiText("profile.area.yolkmote." + number);
}

std::string areaLine(int32_t area) {
  return uiText("profile.area", areaName(area, uiText("profile.area.slash")));
}

// The second figure is the last heart border, the value that fills the last heart, or 0 without
// borders.
std::string friendlinessText(int32_t encodedUid) {
  const auto& borders = orEmpty(GameSetting::getFriendly().heartBorders);
  return uiText("friendDetail.friendly", player().getFriendly(encodedUid),
                borders.empty() ? 0 : borders.back());
}

// Rank 12 at 50 per rank gives 600.
int32_t defaultMoneyCap(const UserProfileData& profile) {
  return profile.playerRank * GameSetting::getRule().maxFriendPresentMoneyPerRank;
}

void tellNoLongerFriends(Later<void()> then) {
  tell(uiText("friendDetail.warning.1"), uiText("friendDetail.present.title"), std::move(then));
}

}  // namespace yolkmote
