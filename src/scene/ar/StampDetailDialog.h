#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One stamp, and the ways to the shop and the camera.
class StampDetailDialog : public ModalScene {
 public:
  static void show(int32_t id);

  explicit StampDetailDialog(Ptr<StampDef> stamp)
      : ModalScene({.layout = "StampDetailDialog"}), stamp_(std::move(stamp)) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const Ptr<StampDef> stamp_;
};

}  // namespace yolkmote
