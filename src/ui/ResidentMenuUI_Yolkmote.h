#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The permanent menu bars above every screen: counters, back and room button, banner strip.
class ResidentMenuUI_Yolkmote : public BaseScene {
 public:
  static constexpr int32_t VISIBLE_NONE = 1, VISIBLE_ON_UPPER_SPRITE = 2,
                           VISIBLE_ON_LOWER_SPRITE = 4, BTN_BACK = 8, BTN_ROOM = 16,
                           VISIBLE_UPPER_ABILITY = 32, VISIBLE_LOWER_ABILITY = 64,
                           VISIBLE_ON_ALL = 94;

  static Ptr<ResidentMenuUI_Yolkmote> getInstance();  ///< null before the title made it
  static void clearInstance();
  static void show(int32_t visibleFlags);
  static void setVisibleState(int32_t visibleFlags);
  static void setBackButtonCallback(std::function<void()> callback);
  static void setRoomButtonCallback(std::function<void()> callback);
  static void setEnabledMetalButton(bool enabled);
  static void setEnabledMoneyButton(bool enabled);
  static void updateCounter();
  /// After new master data: the shop buttons and the house banners.
  static void update();

  // Change the player's balances, with or without a menu, and roll its counters to the new ones.
  static void addFreeMetal(int32_t amount, const std::string& animation = "start");
  static void addChargeMetal(int32_t amount, const std::string& animation = "start");
  static void consumeMetal(int32_t amount, const std::string& animation = "start");
  static void consumeChargeMetal(int32_t amount, const std::string& animation = "start");
  static void setFreeMoney(int32_t amount, const std::string& animation = "start");
  static void addFreeMoney(int32_t amount, const std::string& animation = "start");
  static void addChargeMoney(int32_t amount, const std::string& animation = "start");
  static void consumeMoney(int32_t amount, const std::string& animation = "start");
  static void consumeFreeMoney(int32_t amount, const std::string& animation = "start");
  static void consumeChargeMoney(int32_t amount, const std::string& animation = "start");

 private:
  ResidentMenuUI_Yolkmote() : BaseScene(TYPE_FREE) {}
};

}  // namespace yolkmote
