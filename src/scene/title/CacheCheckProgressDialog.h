#pragma once

#include "engine/resources/RsrcManager.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Walks through the downloaded files, removes the broken ones and counts.
class CacheCheckProgressDialog : public ModalScene {
 public:
  static void show(bool fromTitle);

  explicit CacheCheckProgressDialog(bool fromTitle);
  bool isSkipUnchangedFrames() const override { return false; }
  /// Cancels the walk; closes only after it.
  void backButtonCallback() override { isDone_ ? close() : cancel(); }

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;

 private:
  void cancel();
  void checkingDone();
  void showButtons();

  const bool fromTitle_;
  const Ptr<RsrcManager::CacheCheck> check_ = std::make_shared<RsrcManager::CacheCheck>();
  int32_t numChecked_ = 0, numBroken_ = 0;
  bool isDone_ = false;
};

}  // namespace yolkmote
