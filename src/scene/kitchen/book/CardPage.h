#pragma once

#include "scene/kitchen/KitchenUI.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// A page of the recipe book that deals cards into the slots of its "posGroup". Each slot has a
/// state "posN" for a page of N + 1 cards. A card that was made once serves again.
class CardPage : public KitchenUI {
 public:
  using KitchenUI::KitchenUI;

  /// The cards appear one after the other, in any order.
  void show();
  /// Nothing for an empty page.
  GuidePlace placeOfFirstCard() const;

 protected:
  /// Clears the page for one card for each id, and answers those that it has room for. The tutorial
  /// has room for one.
  std::vector<int32_t> layOut(std::vector<int32_t> ids);
  /// A copy of the template, in the next slot.
  Row& addCard(const Ptr<SpriteExtractor>& kind);

  std::vector<Row*> cards;  ///< in the order of their slots

 private:
  void clear();
  Ptr<quorral::Sprite> slot(size_t index) const;

  std::multimap<const SpriteExtractor*, Row> made_;
};

}  // namespace yolkmote
