#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Sells the next step of a capacity.
class ARExpansionDialog : public ModalScene {
 public:
  /// The callback hears whether it was bought before the dialog has gone.
  static void show(int32_t type, Later<void(bool success)> callback);

  ARExpansionDialog(Ptr<ARExpansionGoodsDef> goods, Later<void(int32_t)> answer);

 private:
  void layoutBuilt(const BuildResult&) override;
  void showMeans();
  void exchange();

  const Ptr<ARExpansionGoodsDef> goods_;
};

}  // namespace yolkmote
