#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// An announcement with a picture; a touch anywhere offers to share it.
class PublicRelationsDialog : public ModalScene {
 public:
  static void show(const std::string& message, const std::string& imagePath,
                   int32_t identifiedPresentId, Later<void()> callback);

  PublicRelationsDialog(std::string message, std::string imagePath, int32_t identifiedPresentId,
                        const Later<void()>& callback);
  void dispose() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void share();

  const std::string message_, imagePath_;
  const int32_t identifiedPresentId_;
};

}  // namespace yolkmote
