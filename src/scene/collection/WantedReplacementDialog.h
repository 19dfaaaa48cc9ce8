#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks which of the wanted creatures makes room for another.
class WantedReplacementDialog : public ModalScene {
 public:
  /// `callback` runs only after a slot was written and its message closed.
  static void show(int32_t yolkmoteId, Later<void()> callback = {}) {
    push<WantedReplacementDialog>(yolkmoteId, std::move(callback));
  }

  WantedReplacementDialog(int32_t yolkmoteId, Later<void()> written)
      : ModalScene({.layout = "WantedReplacementDialog"}),
        id_(yolkmoteId),
        written_(std::move(written)) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void replace(int32_t slot);

  const int32_t id_;
  const Later<void()> written_;
};

}  // namespace yolkmote
