#pragma once

#include <deque>

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

class SpriteExtractor;

/// The shower: the creature shoots items over the floor, where a finger sweeps them up until the
/// time is over. They rise behind the creature and fall in front of it.
class HeavenUI : public HomePart {
 public:
  static constexpr double SHOOT_INTERVAL = 0.035;

  explicit HeavenUI(HomeScene& home);
  /// `extractor` copies the layout "_HeavenItem".
  void setup(Ptr<SpriteExtractor> extractor);
  void setScrollPageIndex(int32_t pageIndex);

  /// From now on the floor takes the touches.
  void prepare();
  /// `landed` is called when the last item lies still.
  void generate(int32_t num, Later<void()> landed);
  /// True once, when a shower is over.
  bool advanceTime();

 private:
  enum Phase { POOLED, FLYING, LYING, TAKEN };
  struct Item {
    Ptr<quorral::Sprite> sprite;
    Phase phase = POOLED;
  };

  Item& fromPool();
  void toPool(Item& item);
  void launch(bool last, const Later<void()>& landed);
  void startCountdown();
  /// Some buttons keep their touches to themselves, and a sweep may begin on them, too.
  void hearButtons(const quorral::DisplayObjectContainer& holder);
  void touched(const Event& event);
  void sweep(const quorral::Touch& touch);
  void takeAt(const quorral::Point& point);
  void updateShield();

  const Ptr<quorral::Sprite> back_, backItems_, frontItems_;
  const Ptr<DisplayObject> area_;
  const Ptr<DisplayObject> shield_;  ///< over the area and all that lies on it, in the room alone
  quorral::Listener sweeps_;         ///< hears of each finger, wherever it came down
  Ptr<SpriteExtractor> extractor_;
  std::deque<Item> items_;
  double itemWidth_ = 0, itemHeight_ = 0;
  int32_t left_ = 0;  ///< of this shower's items, launched or not
  std::optional<uint32_t> endTime_;
  bool prepared_ = false, inRoom_ = false;
};

}  // namespace yolkmote
