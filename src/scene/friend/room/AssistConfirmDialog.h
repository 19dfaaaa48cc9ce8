#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One item before it is used on a friend's cooking, with the way to the shop.
class AssistConfirmDialog : public ModalScene {
 public:
  /// `callback` runs only after "use".
  static void show(int32_t id, Later<void()> callback) {
    push<AssistConfirmDialog>(id, std::move(callback));
  }
  AssistConfirmDialog(int32_t id, Later<void()> callback)
      : ModalScene({.layout = "AssistConfirmDialog", .menu = VISIBLE_ON_LOWER_UI_ALL}),
        id_(id),
        callback_(std::move(callback)) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t id_;
  const Later<void()> callback_;
};

}  // namespace yolkmote
