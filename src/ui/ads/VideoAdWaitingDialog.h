#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Tells in how many hours a film can earn a reward again.
class VideoAdWaitingDialog : public ModalScene {
 public:
  static void show() { push<VideoAdWaitingDialog>(); }

  VideoAdWaitingDialog() : ModalScene({.layout = "VideoAdWaitingDialog"}) {}

 private:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
