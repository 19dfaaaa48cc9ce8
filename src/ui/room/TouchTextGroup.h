#pragma once

#include "platform/quorral/display/Sprite.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using runtime::Ptr;

class SpriteExtractor;
struct YolkmoteDef;

/// The little words that pop up around a creature that is tapped or rubbed. The group holds the
/// quads "quad", over which they are scattered, and "exclusive", which they keep clear of.
class TouchTextGroup {
 public:
  static constexpr double MARGIN = 100;  ///< of the area, above the creature

  explicit TouchTextGroup(Ptr<quorral::Sprite> group);
  void dispose();

  /// `extractor` copies the layout "_TouchText"; `rect` is the creature in the group's parent.
  void setup(const Ptr<vorel::TaskQueue>& queue, int32_t yolkmoteId, Ptr<SpriteExtractor> extractor,
             const quorral::Rectangle& rect);
  void updateRect(const quorral::Rectangle& rect);
  void show(bool isRub = false);
  bool isShow() const { return displayCount_ > 0; }

  const runtime::Life& life() const { return life_; }

 private:
  quorral::Point drawPlace() const;
  Ptr<quorral::Sprite> takeWord();

  Ptr<quorral::Sprite> group_;
  Ptr<quorral::DisplayObject> area_, exclusive_;
  Ptr<SpriteExtractor> extractor_;
  Ptr<const YolkmoteDef> creature_;
  std::vector<Ptr<quorral::Sprite>> words_;  ///< children of the group; the hidden ones are free
  int32_t displayCount_ = 0;
  runtime::Life life_;
};

}  // namespace yolkmote
