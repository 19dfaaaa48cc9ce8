#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct YolkmoteDef;

/// The card of a creature that comes out by accident.
class HappeningDetailDialog : public ModalScene {
 public:
  static void show(int32_t yolkmoteId) { push<HappeningDetailDialog>(yolkmoteId); }

  explicit HappeningDetailDialog(int32_t yolkmoteId);

 private:
  void layoutBuilt(const BuildResult&) override;
  void setupWantButton();

  const Ptr<YolkmoteDef> creature_;
};

}  // namespace yolkmote
