#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One mission: how far it has come, and what it brings.
class MissionDetailDialog : public ModalScene {
 public:
  static void show(const Ptr<MissionData>& mission) { push<MissionDetailDialog>(mission); }

  explicit MissionDetailDialog(Ptr<MissionData> mission);

 private:
  void layoutBuilt(const BuildResult&) override;
  void showReward(const ItemParam& reward);

  const Ptr<MissionData> mission_;
};

}  // namespace yolkmote
