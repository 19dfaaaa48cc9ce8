#pragma once

#include "engine/Engine.h"
#include "ui/menu/MenuConstants.h"

namespace yolkmote {

class BannerManager;
class LowerPart;
class SpriteExtractor;
class UpperPart;
class UserDataWrapper;

/// The permanent menu above every screen: counters above, back and room button below, the banner
/// strip at the foot. It outlives the screens, which choose what shows by flags. Every operation is
/// harmless while there is no menu, or only its banner strip.
class ResidentMenuUI_Yolkmote : public BaseScene, public MenuConstants {
 public:
  // ---- life: the strip comes with the title, the bars with the first home screen ------------
  static void createAndSetup(const Ptr<TaskQueue>& queue);
  static const Ptr<ResidentMenuUI_Yolkmote>& getInstance();  ///< null before the title made it
  static void clearInstance();
  void completeAdUI();
  void loadMenuUI(const Ptr<TaskQueue>& queue);
  void completeMenuUI();

  // ---- what shows --------------------------------------------------------------------------
  static void show(int32_t visibleFlags);  ///< and brings the menu on the stack
  static void setVisibleState(int32_t visibleFlags);
  /// What the two buttons do; screens set them through BaseScene.
  static void setBackButtonAction(Later<void()> action);
  static void setRoomButtonAction(Later<void()> action);
  static void setSceneFrameRate(double framesPerSecond);
  static void setSkipUnchangedFrames(bool skip);
  static void setEnabledMetalButton(bool enabled);
  static void setEnabledMoneyButton(bool enabled);
  static void setTouchableMetalButton(bool touchable);  ///< both counters
  static void update();                                 ///< after new master data
  static void updateUserInfo();                         ///< the level
  static void changeBannerBGLayout();
  static bool canShowTabbetBanner();
  static void visibleTabbetBanner(bool visible);
  static void startTabbetBanner();

  // ---- currencies: change the player's record and roll the counter ---------------------------
  static void initUpperPart();
  static void updateCounter();  ///< to the player's record, without a roll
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
  // For screens that changed the record themselves: roll to it, or in several steps.
  static void updateMetal(const std::string& animation = "start");
  static void updateMoney(const std::string& animation = "start");
  static void addMoneySeparately(int32_t amount, const std::string& animation = "start");
  static void addMoneyActual(int32_t amount);

  // ---- the server --------------------------------------------------------------------------
  /// Announces a screen; the callback, which opens it, comes with the answer.
  static void sendChangeState(int32_t state, Later<void()> callback, bool loadingMode = true,
                              bool beforeExtraResponse = false);
  bool isHomeState() const { return currentState_ == STATE_HOME; }
  /// Shows the rewards of missions that the server counts as cleared.
  static void checkClearedMission(Later<void()> callback = {});
  /// Credits purchases that were paid and never arrived.
  static void checkReceipt(Later<void()> callback = {});
  /// Credits bought amounts and the bonus that came with them, and rolls the counters.
  static void addPurchase(int32_t metal, int32_t bonusMetal, int32_t money, int32_t bonusMoney);
  /// Keeps account of what can be bought only so often: the whole table of set items, and the keys
  /// of further products.
  static void noteBought(const Value& setItems, const Value& purchaseKeys = {});
  static void showMetalShop(Later<void()> callback = {});
  static void showMoneyShop(Later<void()> callback = {});
  /// From now on the extras of every answer are applied to the player's record.
  static void setupExtraResponse();
  /// The rewards of the last answer that brought points of all players together, if one did.
  static void showRankingGlobalPointRewards(Later<void()> callback = {});

  ResidentMenuUI_Yolkmote();
  ~ResidentMenuUI_Yolkmote() override;
  void dispose() override;
  void advanceTime(double seconds) override;
  bool isSkipUnchangedFrames() const override { return skipUnchangedFrames_; }
  double getSceneFrameRate() override { return frameRate_; }

 private:
  static void change(void (UserDataWrapper::*operation)(int32_t), int32_t amount,
                     void (*roll)(const std::string&), const std::string& animation);
  static UpperPart* upper();  ///< null until the bars are built
  void loadStrip(const Ptr<TaskQueue>& queue);
  void updateVisibles(int32_t flags);
  void changeAdBGLayout();
  void reloadTabbetBanner();

  std::unique_ptr<UpperPart> upper_;
  std::unique_ptr<LowerPart> lower_;
  Ptr<quorral::Sprite> upperSprite_, lowerSprite_, strip_;
  Ptr<SpriteExtractor> amountTemplate_;
  std::unique_ptr<BannerManager> banner_;
  int32_t currentState_ = 0;
  bool skipUnchangedFrames_ = true, stripDone_ = false;
  double frameRate_ = Engine::REQUESTED_FRAMERATE;
};

}  // namespace yolkmote
