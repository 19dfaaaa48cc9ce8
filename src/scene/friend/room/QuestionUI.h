#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

class Screen;

/// What the friend's creature asks its visitor, once.
class QuestionUI : public UIBase {
 public:
  QuestionUI(Ptr<quorral::Sprite> group, Screen& room) : UIBase(std::move(group)), room_(room) {}
  /// The room's set-up waits for the voice. Without such a question it never shows.
  void setup(int32_t questionId);
  void show();

 private:
  void answer(int32_t choice);

  Screen& room_;
  bool isOpen_ = false;
  std::string voicePath_;
};

}  // namespace yolkmote
