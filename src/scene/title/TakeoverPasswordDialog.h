#pragma once

#include "scene/title/TakeoverForm.h"

namespace yolkmote {

/// Sets the password that protects the player's transfer code.
class TakeoverPasswordDialog : public TakeoverForm {
 public:
  /// The callback gets the code, or an empty text when the player has cancelled.
  static void show(Later<void(const std::string&)> callback);

  explicit TakeoverPasswordDialog(Later<void(const std::string&)> callback)
      : callback_(std::move(callback)) {}
  void backButtonCallback() override { answer(""); }

 protected:
  void layoutBuilt(const BuildResult& result) override;
  bool isComplete(const std::string& first) const override { return isPassword(first); }
  std::string objection() const override;
  void submit() override;

 private:
  void answer(const std::string& code);

  const Later<void(const std::string&)> callback_;
};

}  // namespace yolkmote
