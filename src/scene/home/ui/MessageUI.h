#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

struct QuestionInfo;

/// What a friend has answered to the question of the player's room. It shows once, takes every
/// touch, and can be sent away when it has been up for a while.
class MessageUI : public HomePart {
 public:
  explicit MessageUI(HomeScene& home);
  /// Null, and an answer that the master data doesn't know, never show.
  void setup(const Ptr<QuestionInfo>& answer);
  void show();

 private:
  void arrange(const std::string& message);
  void touched(const Event& event);
  void hide();

  const Ptr<DisplayObject> fullScreenQuad_;
  Ptr<QuestionInfo> questionInfo_;
  std::string voicePath_;
  bool closable_ = false;
};

}  // namespace yolkmote
