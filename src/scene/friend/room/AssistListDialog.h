#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct KitchenwareData;

/// The player's items that can help one cooking of a friend. It stays open while he helps.
class AssistListDialog : public ModalScene {
 public:
  /// `callback` gets the item of each tap.
  static Ptr<AssistListDialog> show(Ptr<KitchenwareData> kitchenwareData,
                                    Later<void(int32_t)> callback) {
    return push<AssistListDialog>(std::move(kitchenwareData), std::move(callback));
  }
  AssistListDialog(Ptr<KitchenwareData> kitchenwareData, Later<void(int32_t)> callback);

  void updateKitchenwareData(Ptr<KitchenwareData> kitchenwareData);

 private:
  void layoutBuilt(const BuildResult&) override;
  void bind(Row& row, int32_t usefulId);

  Ptr<KitchenwareData> kitchenwareData_;  ///< null once the friend has no such slot
  const Later<void(int32_t)> callback_;
  Rows<int32_t> items_;
};

}  // namespace yolkmote
