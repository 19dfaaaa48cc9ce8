#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The main menu: a picture button for each entry that the server or the master data names.
class MenuDialog : public ModalScene {
 public:
  static void show() { push<MenuDialog>(); }

  MenuDialog() : ModalScene({.layout = "MenuDialog"}) {}

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  Rows<int32_t> entries_;
};

}  // namespace yolkmote
