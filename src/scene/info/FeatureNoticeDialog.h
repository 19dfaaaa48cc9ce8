#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Presents a feature that has just opened, then resumes its talk.
class FeatureNoticeDialog : public ModalScene {
 public:
  static void show(int32_t type);

  explicit FeatureNoticeDialog(int32_t type);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t type_;
};

}  // namespace yolkmote
