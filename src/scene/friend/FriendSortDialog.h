#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Chooses one of the orders of FriendSortUtil.
class FriendSortDialog : public ModalScene {
 public:
  /// The way back drops the callback.
  static void show(int32_t currentType, Later<void(int32_t)> callback);
  FriendSortDialog(int32_t currentType, Later<void(int32_t)> callback);
  void backButtonCallback() override { closeThen({}); }

 private:
  void layoutBuilt(const BuildResult&) override;
  void mark(std::string_view marker, int32_t type);

  const int32_t currentType_;
  int32_t selectSort_ = 0;
};

}  // namespace yolkmote
