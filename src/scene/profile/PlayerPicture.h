#pragma once

#include "ui/kit/Parts.h"

namespace yolkmote {

/// What a player shows others: an avatar, or in its place his picture on a social network.
struct PlayerPicture {
  int32_t avatar = 0;
  int32_t snsType = -1;

  static PlayerPicture inUse();
  /// A network's picture that this device doesn't have leaves the layout's own.
  void showIn(Parts& parts, std::string_view path) const;
  /// What this device keeps of the network's picture; null for none.
  Ptr<const runtime::Bytes> stored() const;
  bool operator==(const PlayerPicture&) const = default;
};

}  // namespace yolkmote
