#include "scene/kitchen/book/CardPage.h"

#include <numeric>

#include "scene/kitchen/KitchenWords.h"
#include "ui/kit/SpriteExtractor.h"
#include "util/Chance.h"

namespace yolkmote {

Ptr<quorral::Sprite> CardPage::slot(size_t index) const {
  return std::static_pointer_cast<quorral::Sprite>(
      part<quorral::Sprite>("posGroup")->children().at(index));
}

void CardPage::clear() {
  for (size_t i = 0; i < cards.size(); ++i) {
    slot(i)->removeChildren();
    slot(i)->setVisible(false);
  }
  cards.clear();
}

std::vector<int32_t> CardPage::layOut(std::vector<int32_t> ids) {
  clear();
  const size_t slots = part<quorral::Sprite>("posGroup")->children().size();
  if (ids.size() > slots)
    Logger::warn("a page of {} slots can't show {} cards", int32_t(slots), int32_t(ids.size()));
  ids.resize(std::min(ids.size(), kitchen::inTutorial() ? 1 : slots));
  if (!ids.empty()) pose("posGroup", "pos" + std::to_string(ids.size() - 1));
  return ids;
}

Row& CardPage::addCard(const Ptr<SpriteExtractor>& kind) {
  auto [spare, end] = made_.equal_range(kind.get());
  while (spare != end && std::ranges::count(cards, &spare->second) > 0) ++spare;
  Row& card = (spare != end ? spare : made_.emplace(kind.get(), kind->duplicateAll()))->second;
  slot(cards.size())->addChild(card.part(""));
  return *cards.emplace_back(&card);
}

void CardPage::show() {
  constexpr double SECONDS_APART = 0.05;
  std::vector<size_t> order(cards.size());
  std::iota(order.begin(), order.end(), 0);
  for (size_t& place : order)
    std::swap(place, order[static_cast<size_t>(between(0, order.size()))]);
  for (size_t turn = 0; turn < order.size(); ++turn) {
    scene.after(SECONDS_APART * turn, [this, index = order[turn]] {
      slot(index)->setVisible(index < cards.size());
      TweenAnimator::startItself(slot(index), "show", true);
    });
  }
}

GuidePlace CardPage::placeOfFirstCard() const {
  return cards.empty() ? GuidePlace() : cards.front()->placeOf("button");
}

}  // namespace yolkmote
