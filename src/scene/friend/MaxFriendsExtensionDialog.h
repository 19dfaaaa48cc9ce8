#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Sells the next step of the friend limit.
class MaxFriendsExtensionDialog : public ModalScene {
 public:
  /// A step is left, and it has a price.
  static bool isOnSale();
  /// Calls back whenever it closes, bought or not.
  static void show(const Later<void()>& callback) { push<MaxFriendsExtensionDialog>(callback); }
  explicit MaxFriendsExtensionDialog(const Later<void()>& callback)
      : ModalScene({.layout = "MaxFriendsExtensionDialog"}, callback) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void fill();
  void buy();
};

}  // namespace yolkmote
