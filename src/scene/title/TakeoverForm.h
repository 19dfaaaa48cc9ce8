#pragma once

#include "ui/kit/Inputs.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// A short message over the dialogs of the transfer.
void showTakeoverMessage(const std::string& key, Later<void(int32_t)> callback = {});

/// Two fields for letters and digits, the second a password, and an OK that waits until both are
/// right.
class TakeoverForm : public ModalScene {
 protected:
  TakeoverForm();

  void layoutBuilt(const BuildResult&) override;

  /// Whether the first text is as long as it must be.
  virtual bool isComplete(const std::string& first) const = 0;
  /// The key of what is wrong with two complete texts; empty for nothing.
  virtual std::string objection() const { return ""; }
  virtual void submit() = 0;

  static bool isPassword(const std::string& text);
  void showError(const std::string& key);
  /// Until what was submitted is answered, OK is off.
  void setWaiting(bool waits);

  Ptr<tolvane::TextInput> first_, password_;

 private:
  void judge();

  bool isWaiting_ = false;
};

}  // namespace yolkmote
