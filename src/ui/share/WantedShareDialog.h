#pragma once

#include "ui/share/ShareCard.h"

namespace yolkmote {

/// A card to share, of the creatures that the player wishes for.
class WantedShareDialog : public ShareCard {
 public:
  /// One to three ids, in the order of their slots.
  static void show(const std::vector<int32_t>& yolkmoteIds);

  explicit WantedShareDialog(std::vector<int32_t> ids);

 private:
  void layoutBuilt(const BuildResult&) override;

  const std::vector<int32_t> ids_;
};

}  // namespace yolkmote
