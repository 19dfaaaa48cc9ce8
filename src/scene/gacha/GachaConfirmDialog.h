#pragma once

#include "scene/gacha/GachaPlayButtonUI.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks before a paid play, and offers several at once where the tier allows it.
class GachaConfirmDialog : public ModalScene {
 public:
  using Confirmed = Later<void(bool playAll)>;

  /// The callback comes after a press, when the dialog is gone; a plain close answers nothing.
  static void show(int32_t id, int32_t index, Confirmed callback);

  GachaConfirmDialog(Ptr<GachaDef> def, int32_t index, Confirmed callback);

 private:
  void layoutBuilt(const BuildResult&) override;
  /// Each answers how many buttons there are.
  int32_t fillFree();
  int32_t fillPaid();

  const Ptr<GachaDef> def_;
  const int32_t index_;
  const Confirmed callback_;
  GachaPlayButtons buttons_;
};

}  // namespace yolkmote
