#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Which kinds of notices the server may send. Only the close button offers to keep a change; the
/// back key drops it.
class PushSettingDialog : public ModalScene {
 public:
  static void show() { push<PushSettingDialog>(); }

  PushSettingDialog();

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  struct Kind {
    int32_t bit;
    const char* text;
  };

  void bind(Row& row, const Kind& kind);
  void changePushBit(int32_t bit, bool on);
  void confirm();
  void send();

  const int32_t orgPushFlags_;
  int32_t currentBit_;
  Rows<Kind> kinds_;
};

}  // namespace yolkmote
