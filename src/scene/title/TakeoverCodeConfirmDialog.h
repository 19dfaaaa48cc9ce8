#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Shows the player's transfer code.
class TakeoverCodeConfirmDialog : public ModalScene {
 public:
  /// `needResetPw` offers to set another password.
  static void show(const std::string& code, bool needResetPw);

  TakeoverCodeConfirmDialog(std::string code, bool needResetPw);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  const std::string code_;
  const bool needResetPw_;
};

}  // namespace yolkmote
