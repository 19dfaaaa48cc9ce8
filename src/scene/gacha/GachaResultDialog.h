#pragma once

#include "scene/gacha/GachaDraw.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Presents one prize, and what a duplicate has turned into.
class GachaResultDialog : public ModalScene {
 public:
  /// One of the two callbacks comes as soon as the dialog is closed. Without `skipFunc` there is no
  /// skip button.
  static void show(const GachaDraw& draw, const Later<void()>& callback,
                   Later<void()> skipFunc = {}) {
    push<GachaResultDialog>(draw, callback, std::move(skipFunc));
  }

  GachaResultDialog(const GachaDraw& draw, const Later<void()>& callback, Later<void()> skipFunc);

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;
  void fillConversion();

  const GachaDraw draw_;
  const Later<void()> skipFunc_;
};

}  // namespace yolkmote
