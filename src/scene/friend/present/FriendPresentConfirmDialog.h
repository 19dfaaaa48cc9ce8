#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// How a present is paid: with money, a film or metal. No button is ever grey; each says why not.
class FriendPresentConfirmDialog : public ModalScene {
 public:
  static constexpr int32_t RESULT_NEGATIVE = 0;
  /// `callback` gets the packet type of the payment.
  static void show(int32_t yolkmoteId, int32_t friendEncodeUid, int32_t deliverPoint,
                   Later<void(int32_t)> callback);
  FriendPresentConfirmDialog(int32_t yolkmoteId, int32_t friendEncodeUid, int32_t deliverPoint,
                             Later<void(int32_t)> callback);

 private:
  void addTasks() override;
  void ready() override;
  void chooseMetal();
  void chooseVideo();
  void chooseMoney();

  const int32_t yolkmoteId_, friendEncodeUid_, deliverPoint_;
  /// At 0 or below, the first two are minus the time to wait; the third is then no limit, but at 0.
  int32_t restYp_ = 0, restVideo_ = 0, restYpGlobal_ = -1;
};

}  // namespace yolkmote
