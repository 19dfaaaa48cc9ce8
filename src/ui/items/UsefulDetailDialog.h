#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct UsefulDef;

/// One useful item, from which it can be used or bought.
class UsefulDetailDialog : public ModalScene {
 public:
  /// The callback comes only when the dialog is closed without a use.
  static void show(int32_t id, Later<void()> callback = {});

  UsefulDetailDialog(Ptr<UsefulDef> useful, const Later<void()>& closed)
      : ModalScene({.layout = "UsefulDetailDialog"}, closed), useful_(std::move(useful)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void askToUse();
  void use();

  const Ptr<UsefulDef> useful_;
};

}  // namespace yolkmote
