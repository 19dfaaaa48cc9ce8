#pragma once

#include "scene/profile/PlayerPicture.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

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
