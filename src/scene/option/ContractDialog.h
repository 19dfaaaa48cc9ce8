#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The legal pages. The third is asked for by Japanese law alone.
class ContractDialog : public ModalScene {
 public:
  static void show() { push<ContractDialog>(); }

  ContractDialog() : ModalScene({.layout = "ContractDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
