#pragma once

#include "ui/share/ShareCard.h"

namespace yolkmote {

/// A card to share, of a creature or of a gacha prize.
class YolkmoteShareDialog : public ShareCard {
 public:
  /// Of the first of them.
  static void show(const std::vector<int32_t>& yolkmoteIds);
  static void showFromGacha(int32_t itemId, int32_t itemKind);

  /// A recipe stands for its creature.
  YolkmoteShareDialog(int32_t id, int32_t kind, bool fromGacha);

 private:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  std::string chooseBackground();

  const int32_t id_, kind_;
  const bool fromGacha_;
};

}  // namespace yolkmote
