#pragma once

#include "ui/kit/ModalScene.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

/// The list of the game's languages.
class LanguageSelectDialog : public ModalScene {
 public:
  /// The callback gets the code of the chosen language, or an empty text when the player cancelled.
  static void show(Later<void(const std::string&)> callback, bool needCancel);

  /// Answers with an index of the languages.
  LanguageSelectDialog(Later<void(int32_t)> callback, bool needCancel);
  void backButtonCallback() override;

 protected:
  void addTasks() override;
  void layoutBuilt(const Engine::BuildResult& result) override;
  void ready() override;

 private:
  void confirm(int32_t index);

  const bool needCancel_;
  Ptr<SpriteExtractor> row_;
};

}  // namespace yolkmote
