#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct DecorationDef;

/// Sells a room, or tells when it will be for sale.
class DecorationPurchaseDialog : public ModalScene {
 public:
  /// `callback` runs only after a purchase, once the dialog and the notices behind it have closed.
  static void show(const Ptr<ItemParam>& item, Later<void()> callback) {
    push<DecorationPurchaseDialog>(item, std::move(callback));
  }

  DecorationPurchaseDialog(const Ptr<ItemParam>& item, Later<void()> bought);

 private:
  void layoutBuilt(const BuildResult&) override;
  void update();
  void showOffer();
  void showCondition();
  void buy();

  const Ptr<ItemParam> item_;
  const Ptr<DecorationDef> room_;
  const Later<void()> bought_;
};

}  // namespace yolkmote
