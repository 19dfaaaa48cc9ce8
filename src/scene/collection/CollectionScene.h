#pragma once

#include "scene/collection/CollectionPages.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

class PageManager;

/// The book of all creatures: those that were cooked, the shapes of those that can be, and blank
/// frames for the rest.
class CollectionScene : public Screen {
 public:
  /// The one at which the guide points.
  static constexpr int32_t TUTORIAL_YOLKMOTE_ID = 6;

  CollectionScene() : Screen("CollectionLayout") {}

 private:
  using Line = CollectionPages::Line;

  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

  void addPageBar(Ptr<SpriteExtractor> button);
  void gatherCreatures();
  void offerTabs();
  void sortBy(int32_t tab);
  void changePage(int32_t page);
  void showEntry(Row& row, const Line& line);

  void setGuided(bool guided);
  /// Nothing unless the player can see and open it.
  GuidePlace placeOfTutorialCreature() const;

  std::vector<Ptr<YolkmoteDef>> numbered_, ofEvents_;  ///< of the events only those cooked
  CollectionPages sorted_;
  int32_t tab_ = -1;
  bool descending_ = false;
  bool onlyTutorialCreature_ = false;  ///< takes touches

  std::optional<TabBar> tabs_;
  Rows<Line> rows_;
  Ptr<PageManager> pageBar_;
};

}  // namespace yolkmote
