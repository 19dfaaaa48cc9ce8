#pragma once

#include "ui/kit/ModalScene.h"
#include "ui/kit/Price.h"

/// The roulette's two offers for metal. They only ask, and answer YES or NO.
namespace yolkmote {

/// While the player has too little, the offer is off and the ways to more are shown.
class MetalOffer : public ModalScene {
 protected:
  MetalOffer(std::string layout, int32_t metal, Later<void(int32_t)> callback)
      : ModalScene({.layout = std::move(layout), .menu = VISIBLE_ON_WITHOUT_ROOM_BUTTON},
                   std::move(callback)),
        price(Price::metal(metal)) {}

  void wire(const std::string& accept, const std::string& decline);

  const Price price;
};

class CookingRepairDialog : public MetalOffer {
 public:
  static void show(int32_t metal, Later<void(int32_t)> callback) {
    push<CookingRepairDialog>(metal, callback);
  }
  CookingRepairDialog(int32_t metal, Later<void(int32_t)> callback)
      : MetalOffer("CookingRepairDialog", metal, std::move(callback)) {}

 protected:
  void layoutBuilt(const BuildResult&) override { wire("useButton", "btn_back"); }
};

class CookingRetryDialog : public MetalOffer {
 public:
  static void show(int32_t metal, Later<void(int32_t)> callback) {
    push<CookingRetryDialog>(metal, callback);
  }
  CookingRetryDialog(int32_t metal, Later<void(int32_t)> callback)
      : MetalOffer("CookingRetryDialog", metal, std::move(callback)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;
};

}  // namespace yolkmote
