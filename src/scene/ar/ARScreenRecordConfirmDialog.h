#pragma once

#include "engine/Engine.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Explains a screen recording before it starts.
class ARScreenRecordConfirmDialog : public ModalScene {
 public:
  static void show(Later<void(bool record)> callback) {
    Engine::pushScene(std::make_shared<ARScreenRecordConfirmDialog>(
        always([callback](int32_t answer) { callback(answer == YES); })));
  }

  explicit ARScreenRecordConfirmDialog(Later<void(int32_t)> answer)
      : ModalScene({.layout = "ScreenRecordConfirmDialogLayout", .menu = std::nullopt},
                   std::move(answer)) {}

 private:
  void layoutBuilt(const BuildResult&) override {
    setPicture("messageImage", "dialog-002");
    closeOnTap("btn0", YES);
    closeOnTap("btn1", NO);
  }
};

}  // namespace yolkmote
