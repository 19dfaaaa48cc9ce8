#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The notices of the libraries and faces that the game is made with.
class LicenseDialog : public ModalScene {
 public:
  static void show() { push<LicenseDialog>(); }

  LicenseDialog() : ModalScene({.layout = "LicenseDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
