#pragma once

#include "ui/kit/ModalScene.h"
#include "ui/share/Sns.h"

namespace runtime {
class Bitmap;
}

namespace yolkmote {

/// Shares an announcement's picture for a present.
class PRShareDialog : public ModalScene {
 public:
  /// Present and picture may be missing. The callback comes when the dialog has gone.
  static void show(int32_t identifiedPresentId, const Ptr<runtime::Bitmap>& picture,
                   Later<void()> callback) {
    push<PRShareDialog>(identifiedPresentId, picture, callback);
  }

  PRShareDialog(int32_t identifiedPresentId, Ptr<runtime::Bitmap> picture,
                const Later<void()>& callback);

 private:
  void layoutBuilt(const BuildResult&) override;
  void focusGainedFinish() override;
  bool paysPresent() const;
  std::optional<std::string> message() const;
  void press(Sns sns);
  void complete();

  const int32_t presentId_;  ///< 0 for none
  const Ptr<runtime::Bitmap> picture_;
  Sns currentType_ = Sns::TWITTER;
  bool isHandedOver_ = false;  ///< on Android the share ends when the focus is back
};

}  // namespace yolkmote
