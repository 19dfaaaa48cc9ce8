#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Fetches in one go what the opening and the first visits home need; without it everything is
/// fetched when it is first shown.
class DownloadFirstRsrcDialog : public ModalScene {
 public:
  /// `isTutorial`: the first login is still to come. The callback runs when the dialog has gone.
  static void show(bool isTutorial, Later<void()> callback);

  DownloadFirstRsrcDialog(bool isTutorial, const Later<void()>& closed);

 protected:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

 private:
  void queueLoads();
  void queueTutorialLoads();
  void loadTexture(const std::string& name);
  void loadLayoutOnly(const std::string& name);
  void loadSpine(const std::string& name);
  void loadYolkmoteRsrc(const std::vector<int32_t>& ids);
  void showProgress(double progress);

  const bool isTutorial_;
};

}  // namespace yolkmote
