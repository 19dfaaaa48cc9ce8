#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One room, and the button that moves into it.
class DecorationDetailDialog : public ModalScene {
 public:
  static void show(int32_t id) { push<DecorationDetailDialog>(id); }

  explicit DecorationDetailDialog(int32_t id)
      : ModalScene({.layout = "DecorationDetailDialog"}), id_(id) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void apply();

  const int32_t id_;
};

}  // namespace yolkmote
