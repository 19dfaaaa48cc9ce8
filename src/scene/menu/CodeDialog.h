#pragma once

#include "ui/kit/ModalScene.h"

namespace tolvane {
class TextInput;
}

namespace yolkmote {

/// Redeems a promotion code.
class CodeDialog : public ModalScene {
 public:
  static void show() { push<CodeDialog>(); }

  CodeDialog() : ModalScene({.layout = "CodeDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

 private:
  void send();
  void showResult(int32_t result);

  Ptr<tolvane::TextInput> input_;
};

}  // namespace yolkmote
