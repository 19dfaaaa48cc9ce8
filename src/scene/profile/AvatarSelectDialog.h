#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What a player shows others: an avatar, or in its place his picture on a social network.
struct PlayerPicture {
  int32_t avatar = 0;
  int32_t snsType = -1;

  static PlayerPicture inUse();
  /// A network's picture that this device doesn't have leaves the layout's own.
  void showIn(Parts& parts, std::string_view path) const;
  bool operator==(const PlayerPicture&) const = default;
};

/// Chooses the player's picture.
class AvatarSelectDialog : public ModalScene {
 public:
  /// `changed` runs when the picture in use may be another one: with the server's answer, which can
  /// come after the dialog has gone, or on closing after a network was unlinked.
  static void show(Later<void()> changed) { push<AvatarSelectDialog>(std::move(changed)); }

  explicit AvatarSelectDialog(Later<void()> changed);

 private:
  void layoutBuilt(const BuildResult&) override;
  void closing() override;
  void listPictures();
  void bind(Row& row, const PlayerPicture& picture);
  void decide();

  const Later<void()> changed_;
  const PlayerPicture first_ = PlayerPicture::inUse();
  PlayerPicture selection_ = first_;
  Rows<PlayerPicture> rows_;
};

}  // namespace yolkmote
