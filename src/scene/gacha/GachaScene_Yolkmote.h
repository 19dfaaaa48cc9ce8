#pragma once

#include "scene/gacha/GachaCarousel.h"
#include "scene/gacha/GachaDraw.h"
#include "scene/gacha/GachaPlayButtonUI.h"
#include "scene/gacha/GachaPrices.h"
#include "ui/kit/Screen.h"

namespace quorral {
class SwipeRecognizer;
}

namespace yolkmote {

/// The gacha machines: the player turns one to the front and draws from it.
class GachaScene_Yolkmote : public Screen {
 public:
  static constexpr double SWITCH_INTERVAL = GachaCarousel::SWITCH_INTERVAL;
  static constexpr auto getPrice = gacha::getPrice, getLastPrice = gacha::getLastPrice;
  static constexpr auto isLastPrice = gacha::isLastPrice;

  GachaScene_Yolkmote() : Screen("GachaLayout_Yolkmote") {}

  void advanceTime(double seconds) override;
  bool isBusy() const override { return awaitsOffer_ || Screen::isBusy(); }

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void takeMachines(const Value& answer);

  // The carousel and its panel.
  void turnMachines(int32_t step);
  void setResting(bool resting);
  void setupInfo();

  // Drawing.
  void confirmPlay(int32_t id, int32_t priceIndex);
  void playFree(int32_t id);
  /// Sends a request that answers a GachaResult, and gives the player what he drew.
  void draw(Ptr<Packet> packet, std::function<void(GachaDraws, bool onceMore)> show);
  void drawAndShow(int32_t id, Ptr<Packet> packet);
  void offerOnceMore(int32_t id);
  void offerVideoDraw(int32_t id, int32_t requestType);
  void drawShown();

  std::vector<Ptr<GachaDef>> machines_;
  int32_t entryGachaId_ = 0;
  Ptr<SpriteExtractor> machineTemplate_;
  GachaCarousel carousel_;
  GachaPlayButtons playButtons_;
  Ptr<quorral::SwipeRecognizer> swipe_;
  bool isResting_ = false;    ///< a machine stands in front, and its panel shows
  bool awaitsOffer_ = false;  ///< the pop of the last prize takes the overlay away too early
};

}  // namespace yolkmote
