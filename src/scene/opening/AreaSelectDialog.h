#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Where the player lives, with the creature of each area's team.
class AreaSelectDialog : public ModalScene {
 public:
  /// `areaIds` is a list, or null for all areas. The callback runs before the dialog closes.
  static void show(const Value& areaIds, Later<void(int32_t)> callback);

  static std::string nameOf(int32_t area);
  static std::string creatureNameOf(int32_t area);

  AreaSelectDialog(std::vector<int32_t> areaIds, Later<void(int32_t)> callback);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  const std::vector<int32_t> areaIds_;
  const Later<void(int32_t)> callback_;
  Rows<int32_t> areas_;
};

}  // namespace yolkmote
