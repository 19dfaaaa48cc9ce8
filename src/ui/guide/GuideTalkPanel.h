#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The tutorial's talk over a screen. Its screen comes later: until then nobody makes one.
class GuideTalkPanel : public BaseScene {
 public:
  static void showNoticeTutorial(int32_t noticeFlag,
                                 std::function<void()> noticeTutorialAction = {},
                                 GuideArrow arrowPosCallback = {},
                                 std::function<void()> showFinishFunc = {});
  /// Goes on after a sentence that interrupted the talk. Empty arguments keep the panel's own.
  void resumeGuideTalk(std::function<void()> callback, GuideArrow guideCallback);

 private:
  GuideTalkPanel() : BaseScene(TYPE_FREE) {}
};

}  // namespace yolkmote
