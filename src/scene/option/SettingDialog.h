#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The volumes. Every change is heard and saved at once.
class SettingDialog : public ModalScene {
 public:
  static void show() { push<SettingDialog>(); }

  SettingDialog() : ModalScene({.layout = "SettingDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
