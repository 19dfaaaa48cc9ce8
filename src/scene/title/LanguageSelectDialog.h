#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The languages that the game offers. A choice is confirmed before it counts.
class LanguageSelectDialog : public ModalScene {
 public:
  /// The callback gets the language, or an empty text when the player has cancelled.
  static void show(Later<void(const std::string&)> callback, bool needCancel);

  LanguageSelectDialog(Later<void(const std::string&)> callback, bool needCancel);
  void backButtonCallback() override;

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void confirm(const std::string& language);
  void answer(const std::string& language);

  const Later<void(const std::string&)> callback_;
  const bool needCancel_;
  Rows<std::string> languages_;
};

}  // namespace yolkmote
