/*
 * Sorts the creatures of one tab, cuts them into pages and puts header lines between the groups.
 * Alongside the pages it gathers the creatures whose cards can be opened, and each line keeps its
 * position in that list.
 */
#include "scene/collection/CollectionPages.h"

#include "data/player/UserDataWrapper.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

namespace {

using Creatures = std::vector<Ptr<YolkmoteDef>>;
using Tab = CollectionPages::Tab;
constexpr int32_t PER_PAGE = CollectionPages::NUM_PER_PAGE;

/// What the creatures under one header have in common.
int32_t groupOf(const YolkmoteDef& creature, Tab tab) {
  return tab == Tab::CATEGORY ? creature.category : tab == Tab::AREA ? creature.area : 0;
}

void sort(Creatures& creatures, Tab tab, bool descending) {
  // By number and event the group is 0 throughout, so byNumber alone decides. Reversing afterwards
  // turns round the groups as well as the numbers within them.
  std::ranges::sort(creatures, [tab](const auto& a, const auto& b) {
    const int32_t first = groupOf(*a, tab), second = groupOf(*b, tab);
    return first != second ? first < second : byNumber(a, b);
  });
  if (descending) std::ranges::reverse(creatures);
}

std::string rangeFrom(int32_t start, const Creatures& sorted, bool descending) {
  // With numbers 1 to 250, ascending from 201 would end at 300, so the last number is used: 201 to
  // 250. Descending from 50 would end at -49 and becomes 50 to 1.
  const int32_t end = descending ? start - (PER_PAGE - 1) : start + (PER_PAGE - 1);
  const bool isLast = descending ? end < 1 : end > std::ssize(sorted);
  return uiText("common.from.to", start, isLast ? sorted.back()->number : end);
}

std::string groupName(int32_t group, Tab tab) {
  return uiText((tab == Tab::CATEGORY ? "yolkmote.category." : "profile.area.") +
                std::to_string(group));
}

}  // namespace

CollectionPages::CollectionPages(Creatures creatures, Tab tab, bool descending) {
  sort(creatures, tab, descending);
  for (size_t i = 0; i < creatures.size(); ++i) {
    const Ptr<YolkmoteDef>& creature = creatures[i];
    const int32_t group = groupOf(*creature, tab);
    // Pages of numbers are cut by number, so gaps make them shorter.
    const bool beginsPage = tab == NUMBER
                                ? creature->number % PER_PAGE == creatures[0]->number % PER_PAGE
                                : i % PER_PAGE == 0;
    // The first creature always begins a page, so pages.back() is valid below and creatures[i - 1]
    // is never read for i = 0.
    if (beginsPage) pages.emplace_back();
    if (tab != EVENT && (beginsPage || group != groupOf(*creatures[i - 1], tab))) {
      pages.back().push_back({.title = uiText("%collection.yolkmote.sort." + std::to_string(tab)),
                              .label = tab == NUMBER
                                           ? rangeFrom(creature->number, creatures, descending)
                                           : groupName(group, tab)});
    }
    const bool opens = tab == EVENT || player().isScreenableInCollection(creature->id);
    // The position is the size of viewable before the creature is added, which is its index there.
    pages.back().push_back({creature, opens ? static_cast<int32_t>(viewable.size()) : -1});
    if (opens) viewable.push_back(creature);
  }
}

}  // namespace yolkmote
