#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct YolkmoteDef;

/// The card of a creature of which the player has too few.
class YolkmoteShortageDialog : public ModalScene {
 public:
  static void show(int32_t yolkmoteId) { push<YolkmoteShortageDialog>(yolkmoteId); }

  explicit YolkmoteShortageDialog(int32_t yolkmoteId);

 private:
  void layoutBuilt(const BuildResult&) override;
  void setupWantButton();
  void setupCookButton();

  const Ptr<YolkmoteDef> creature_;
};

}  // namespace yolkmote
