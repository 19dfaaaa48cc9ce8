#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

/// A row of tabs of which one is selected. In the layout, tab N is the part "btn_tabN" of the bar:
/// a button, or a group with the button "toggle_btn". It has the states "on" and "off", and may
/// have a badge "noticeGroup" with the text "num".
class TabBar : public UIBase {
 public:
  /// `chosen` hears of every select(), and of a tap on another tab; with `repeats` also of a tap on
  /// the selected one. At first no tab is selected.
  TabBar(Ptr<quorral::Sprite> bar, std::function<void(int32_t)> chosen, bool repeats = false);

  int32_t count() const { return count_; }
  int32_t selected() const { return selected_; }
  /// The path of a tab, for the words of Parts.
  static std::string tab(int32_t index) { return "btn_tab" + std::to_string(index); }

  /// Shows only these tabs, in this order, with equal gaps between them and at both ends of the
  /// bar. Fewer than all take their state "wide".
  void spread(const std::vector<int32_t>& indexes);

  void select(int32_t index);
  /// The same without telling anybody.
  void mark(int32_t index);
  /// The badge shows for a number above 0.
  void setBadge(int32_t index, int32_t number);

 private:
  std::string buttonOf(int32_t index) const;

  const std::function<void(int32_t)> chosen_;
  int32_t count_ = 0, selected_ = -1;
};

}  // namespace yolkmote
