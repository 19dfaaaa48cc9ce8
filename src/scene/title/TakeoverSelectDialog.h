#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Moves the player's account to another device, or one from there to this.
class TakeoverSelectDialog : public ModalScene {
 public:
  /// Logs in, and calls back with the loading overlay still up.
  using Login = Later<void(Later<void()>)>;

  static void show(Login login);

  explicit TakeoverSelectDialog(Login login);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void generate();
  void askForCode();
  void showCode(const std::string& code, bool needResetPw);

  const Login login_;
};

}  // namespace yolkmote
