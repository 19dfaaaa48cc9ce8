#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// A page of advice before the title. It leaves by itself, or at a touch once it could be read.
class CautionScene : public Screen {
 public:
  explicit CautionScene(std::string layout = "CautionLayout");

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

  /// Runs as soon as the layout is there, before the scene opens.
  virtual void start() { showCaution(8); }
  void showCaution(double seconds);
  /// By the display's clock, which runs during the fade too.
  void after(double seconds, std::function<void()> action);

 private:
  void takeTouches();
  void goTitle();

  bool isLeaving_ = false;
};

}  // namespace yolkmote
