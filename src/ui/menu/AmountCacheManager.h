#pragma once

#include <deque>

#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

/// The small amounts that float up from a counter when it changes. At most ten are on screen: an
/// eleventh takes over the oldest.
class AmountCacheManager {
 public:
  AmountCacheManager(Ptr<SpriteExtractor> extractor, Ptr<DisplayObjectContainer> group)
      : extractor_(std::move(extractor)), group_(std::move(group)) {}

  /// `animation` is a tween of the labels' layout.
  void show(int32_t amount, const std::string& animation);

  const runtime::Life& life() const { return life_; }

 private:
  Ptr<quorral::Sprite> takeLabel();
  void putBack(const Ptr<quorral::Sprite>& label);

  Ptr<SpriteExtractor> extractor_;
  Ptr<DisplayObjectContainer> group_;
  std::vector<Ptr<quorral::Sprite>> pool_;
  std::deque<Ptr<quorral::Sprite>> shown_;  ///< the oldest first
  runtime::Life life_;
};

}  // namespace yolkmote
