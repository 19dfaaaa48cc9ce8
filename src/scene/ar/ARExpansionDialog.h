#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// How many creatures may stand in the camera, or stamps lie on a photo.
struct Capacity {
  int32_t type;  ///< of ARExpansionGoodsDef

  bool isForStamps() const;
  int16_t& steps() const;  ///< that the player has bought
  int32_t after(int32_t steps) const;
  int32_t maximum() const { return after(steps()); }
  bool canGrow() const;
  /// "yolkmote" or "stamp", in the names of its texts and pictures.
  std::string word() const { return isForStamps() ? "stamp" : "yolkmote"; }
  std::string text(const std::string& key) const { return uiText("ar." + word() + "." + key); }
};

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
