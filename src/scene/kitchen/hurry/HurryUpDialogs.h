#pragma once

#include "data/HurrySteps.h"
#include "ui/kit/ModalScene.h"

/// The three dialogs by which a cooking is shortened.
namespace yolkmote {

struct Hurry {
  int32_t kitchenwareType;
  Later<void()> refreshFunc;  ///< after a hurry, before its dialog closes
};

class HurryUpDialog : public ModalScene {
 protected:
  HurryUpDialog(std::string layout, Hurry chosen)
      : ModalScene({.layout = std::move(layout)}), hurry(std::move(chosen)) {}

  /// Asks for the hurry with `choice`, and closes unless it is refused. `settle` gets what the
  /// answer says was spent.
  void send(int32_t packetType, int32_t choice, void (*settle)(const Value& spent));
  /// For buttons whose look never changes.
  void bake(std::initializer_list<const char*> buttons);

  const Hurry hurry;
};

/// Metal, or one of the two items?
class HurryUpSelectDialog : public HurryUpDialog {
 public:
  static void show(const Hurry& hurry) { push<HurryUpSelectDialog>(hurry); }
  explicit HurryUpSelectDialog(Hurry chosen)
      : HurryUpDialog("HurryUpSelectDialog_1", std::move(chosen)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

/// Its steps are those of the moment when it opens.
class HurryUpMetalDialog : public HurryUpDialog {
 public:
  static void show(const Hurry& hurry) { push<HurryUpMetalDialog>(hurry); }
  explicit HurryUpMetalDialog(Hurry chosen);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void showStep(int32_t step);
  void use();

  const HurrySteps steps_;
  int32_t step_ = 0;
};

class HurryUpItemDialog : public HurryUpDialog {
 public:
  static void show(const Hurry& hurry, int32_t usefulId) {
    push<HurryUpItemDialog>(hurry, usefulId);
  }
  HurryUpItemDialog(Hurry chosen, int32_t usefulId)
      : HurryUpDialog("HurryUpItemDialog", std::move(chosen)), usefulId_(usefulId) {}

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  const int32_t usefulId_;
};

}  // namespace yolkmote
