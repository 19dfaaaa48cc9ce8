#pragma once

#include "scene/ranking/RankingTabs.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One list under the tabs "btnTab0", "btnTab1", … of a ranking. It asks and changes nothing.
class RankingListDialog : public ModalScene {
 public:
  using View = Ptr<RankingInfoWrapper>;

 protected:
  struct Tab {
    RankingTab content;
    double left;  ///< the indent of its rows
  };

  RankingListDialog(const std::string& layout, int32_t menu, View view, std::vector<Tab> tabs,
                    int32_t firstTab);

  /// Fills the head and adds the kinds of rows.
  virtual void fill() = 0;
  /// Gives the dialog the look of the tab.
  virtual void mark(int32_t tab);

  template <class Info>
  void addRows(const std::string& layout, std::function<void(Row&, const Info&)> bind);
  size_t rowCount() const { return rows_.records().size(); }

  const View view;

 private:
  void layoutBuilt(const BuildResult&) override;
  void ready() override { changeTabType(firstTab_); }
  void changeTabType(int32_t type);

  const std::vector<Tab> tabs_;
  const int32_t firstTab_;
  int32_t tabType_ = -1;
  Rows<RankingRow> rows_;
};

/// The records of a team ranking, and its rewards by place and by points.
class RankingRecordAndRewardDialog : public RankingListDialog {
 public:
  static constexpr int32_t TAB_RANKING = 0, TAB_RANK_REWARD = 1, TAB_PTS_REWARD = 2, TAB_NUM = 3;

  static void show(const View& info, int32_t tab = TAB_RANKING) {
    push<RankingRecordAndRewardDialog>(info, tab);
  }
  RankingRecordAndRewardDialog(const View& info, int32_t tab);

 private:
  void fill() override;
  void mark(int32_t tab) override;
};

/// The records of a single ranking, and its rewards by place.
class RankingRecordDialog : public RankingListDialog {
 public:
  static constexpr int32_t TAB_RANKING = 0, TAB_REWARD = 1;

  static void show(const View& info, int32_t tab = TAB_RANKING) {
    push<RankingRecordDialog>(info, tab);
  }
  RankingRecordDialog(const View& info, int32_t tab);

 private:
  void fill() override;
  void mark(int32_t tab) override;
};

/// The rewards of a single ranking by everybody's level and by the player's points.
class RankingRewardDialog : public RankingListDialog {
 public:
  static constexpr int32_t TAB_LEVEL = 0, TAB_POINT = 1;

  static void show(const View& info, int32_t tab = TAB_LEVEL) {
    push<RankingRewardDialog>(info, tab);
  }
  RankingRewardDialog(const View& info, int32_t tab);

 private:
  void fill() override;
};

}  // namespace yolkmote
