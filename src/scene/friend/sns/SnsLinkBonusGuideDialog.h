#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What linking a social network brings.
class SnsLinkBonusGuideDialog : public ModalScene {
 public:
  static void show(const Later<void()>& callback) { push<SnsLinkBonusGuideDialog>(callback); }
  explicit SnsLinkBonusGuideDialog(const Later<void()>& callback)
      : ModalScene({.layout = "SnsLinkBonusGuideDialog"}, callback) {}

 private:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
