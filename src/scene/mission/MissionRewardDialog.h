#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The rewards of cleared missions, a page each. They lie in the present box already.
class MissionRewardDialog : public ModalScene {
 public:
  /// At least one mission. `callback` runs after the last page, unless the guide leads home before.
  static void show(const std::vector<Ptr<MissionData>>& missions, Later<void()> callback) {
    push<MissionRewardDialog>(missions, callback);
  }

  MissionRewardDialog(std::vector<Ptr<MissionData>> missions, const Later<void()>& callback);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;
  void fillPage();

  const std::vector<Ptr<MissionData>> missions_;
};

}  // namespace yolkmote
