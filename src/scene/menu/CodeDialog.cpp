#include "scene/menu/CodeDialog.h"

#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "ui/kit/Inputs.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

void CodeDialog::layoutBuilt(const BuildResult&) {
  constexpr int32_t LONGEST_CODE = 13;
  input_ = setupInput(*this, "textInput", LONGEST_CODE);
  onTap("sendButton", [this] { send(); });
  backOnTap("btn_back");
}

void CodeDialog::shown() {
  input_->setFocus();
}

/// The answer is [result, new presents]; a negative result is the number of a refusal.
void CodeDialog::send() {
  if (input_->text().empty()) return;
  const Later<void(int32_t)> answered = guard(this, [this](int32_t result) { showResult(result); });
  HttpConnector::main().sendRequest(
      PacketUtil::createWithObject(TuvServletConstants::HOME_USE_CODE, input_->text()),
      always([answered](const Value& answer) {
        const int32_t result = answer.at(0).asInt();
        if (result >= 0) {
          player().addNumUnreadInfoAndPresents(answer.at(1).asInt());
          updateScenes();
        }
        answered(result);
      }));
}

void CodeDialog::showResult(int32_t result) {
  if (isClosing()) return;
  const bool isRefused = result < 0;
  if (!isRefused) input_->setText("");
  tell(uiText(isRefused ? "code.error." + std::to_string(-int64_t{result}) : "code.result.desc"),
       uiText(isRefused ? "code.result.title.error" : "code.result.title"));
}

}  // namespace yolkmote
