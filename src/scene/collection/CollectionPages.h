#pragma once

#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

/// The creatures of one tab of the collection, sorted and cut into pages.
struct CollectionPages {
  enum Tab { NUMBER, CATEGORY, AREA, EVENT };
  static constexpr int32_t NUM_PER_PAGE = 100;

  /// A creature, or without one the header of those that follow.
  struct Line {
    Ptr<YolkmoteDef> creature;
    int32_t position = -1;  ///< among the viewable ones; -1 when its card can't be opened
    std::string title, label;
  };

  CollectionPages() = default;
  CollectionPages(std::vector<Ptr<YolkmoteDef>> creatures, Tab tab, bool descending);

  std::vector<std::vector<Line>> pages;
  std::vector<Ptr<YolkmoteDef>> viewable;  ///< of all pages, in their order
};

}  // namespace yolkmote
