#pragma once

#include "ui/kit/Screen.h"
#include "ui/share/SnsShareDialog.h"

namespace yolkmote {

/// A picture that fills the screen. The first tap hands it to the share dialog, and it goes when
/// that does.
class ShareCard : public Screen {
 public:
  void backButtonCallback() override;
  void dispose() override;

 protected:
  /// What the share dialog gets beside the picture.
  struct Sharing {
    int32_t type;  ///< a SHARE_ of YolkmoteConstants
    int32_t yolkmoteId = 0;
    std::optional<std::string> optionMessage;
  };

  ShareCard(std::string layout, Sharing sharing)
      : Screen(std::move(layout), TYPE_CAPTURED_COVER), sharing_(std::move(sharing)) {}

  void addedToContainer() override;
  /// The set-up waits for the model.
  void showCreature(const std::string& group, int32_t yolkmoteId);

 private:
  void ready() override;
  void share();

  const Sharing sharing_;
};

}  // namespace yolkmote
