#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks for the player's name, which the server judges.
class NameInputDialog : public ModalScene {
 public:
  using Callback = Later<void(const std::string&)>;

  /// `name` is empty while he has none. `callback` runs only with an accepted new name. In the
  /// opening the name is only judged, and the menu bars stay as they are.
  static void show(const std::string& name, Callback callback, bool isOpening = false);

  NameInputDialog(std::string name, Callback callback, bool isOpening);

 protected:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

 private:
  void decide(const std::string& typed);
  void judged(int32_t code);

  const std::string oldName_;
  const Callback callback_;
  const bool isOpening_;
};

}  // namespace yolkmote
