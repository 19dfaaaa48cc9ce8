#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The ways to the help page and to the contact form.
class InquiryDialog : public ModalScene {
 public:
  static void show() { push<InquiryDialog>(); }

  InquiryDialog() : ModalScene({.layout = "InquiryDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
