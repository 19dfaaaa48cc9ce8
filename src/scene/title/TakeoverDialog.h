#pragma once

#include "scene/title/TakeoverForm.h"

namespace yolkmote {

/// Takes the code and the password of another device's account, and goes home as that player.
class TakeoverDialog : public TakeoverForm {
 public:
  using Login = Later<void(Later<void()>)>;

  static void show(Login login);

  explicit TakeoverDialog(Login login) : login_(std::move(login)) {}

 protected:
  void layoutBuilt(const BuildResult& result) override;
  bool isComplete(const std::string& code) const override;
  void submit() override;

 private:
  void send();

  const Login login_;
};

}  // namespace yolkmote
