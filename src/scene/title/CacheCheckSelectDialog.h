#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Offers to check or to delete the downloaded files.
class CacheCheckSelectDialog : public ModalScene {
 public:
  static void show(bool fromTitle);

  explicit CacheCheckSelectDialog(bool fromTitle);
  bool isSkipUnchangedFrames() const override { return false; }

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void confirmDelete();
  void deleteFiles();

  const bool fromTitle_;
};

}  // namespace yolkmote
