#include "ui/dialogs/SmallMessageDialog.h"

#include "engine/motion/TweenAnimator.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

void SmallMessageDialog::show(const std::string& title, Later<void(int32_t)> callback,
                              const std::string& message) {
  Engine::pushScene(std::make_shared<SmallMessageDialog>(title, message, std::move(callback)),
                    Engine::TRANSITION_NONE, false);
}

SmallMessageDialog::SmallMessageDialog(std::string title, std::string message,
                                       Later<void(int32_t)> callback)
    : ModalScene("SmallMessageDialog", ResidentMenuUI_Yolkmote::VISIBLE_ON_ALL,
                 std::move(callback)),
      title_(std::move(title)),
      message_(std::move(message)) {}

void SmallMessageDialog::layoutBuilt(const Engine::BuildResult&) {
  part<vorel::ColorTextField>("dialogSprite.title")->setText(title_);
  if (!message_.empty()) part<vorel::ColorTextField>("dialogSprite.message")->setText(message_);
  TweenAnimator::startItself(displaySprite, message_.empty() ? "pos0" : "pos1");
  TweenAnimator::finishItself(displaySprite);
  for (int32_t i = 0; i < 2; ++i) {
    const std::string button = "dialogSprite.btn" + std::to_string(i);
    TweenAnimator::startItself(part(button), "ios");
    onTap(button, [this, i] { close(i); });
  }
}

}  // namespace yolkmote
