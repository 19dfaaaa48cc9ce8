#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// A page of advice before the title. It leaves by itself, or at a touch once it could be read.
class CautionScene : public BaseScene {
 public:
  explicit CautionScene(std::string layout = "CautionLayout");

 protected:
  void setupProgress(Later<void(double)> onProgress) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

  /// Runs as soon as the layout is there, before the scene opens.
  virtual void start() { showCaution(8); }
  void showCaution(double seconds);
  void play(const std::string& path, const std::string& twname, std::function<void()> then = {});
  void after(double seconds, std::function<void()> action);

 private:
  void takeTouches();
  void goTitle();

  const std::string layout_;
  bool isLeaving_ = false;
};

}  // namespace yolkmote
