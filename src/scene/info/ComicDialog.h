#pragma once

#include "data/compati/FeatureDefs.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// The story and the rules of a ranking event, as comics.
class ComicDialog : public ModalScene {
 public:
  static constexpr int32_t TAB_STORY = 0, TAB_HOWTO = 1;

  /// Either comic may be null.
  static void show(int32_t rankingId, const Ptr<ComicDef>& storyDef, const Ptr<ComicDef>& howtoDef,
                   Later<void()> callback);

  ComicDialog(int32_t rankingId, Ptr<ComicDef> story, Ptr<ComicDef> howto,
              const Later<void()>& callback);

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void closing() override;

  void showComic(int32_t tab);
  void showPage(int32_t page);

  const std::array<Ptr<ComicDef>, 2> comics_;  ///< by tab
  std::optional<TabBar> tabs_;
  Rows<int32_t> pages_;
  int32_t page_ = 0;
};

}  // namespace yolkmote
