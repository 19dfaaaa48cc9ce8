#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// Who has helped in the kitchen or left money.
class AssistNoticeDialog : public ModalScene {
 public:
  static constexpr int32_t TYPE_ASSIST = 0, TYPE_PRESENT = 1;

  /// Calls back at once when nobody has.
  static void show(Later<void()> callback = {});

  explicit AssistNoticeDialog(const Later<void()>& callback);

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;

  void showNotice(Row& row, const Value& notice);
  template <class Deed>
  void showDeed(Row& row, const Deed& deed, const std::string& what, int32_t secs);
  void openFriend(int32_t encodedUid);

  std::array<std::vector<Value>, 2> notices_;  ///< by tab, newest first
  std::optional<TabBar> tabs_;
  Rows<Value> rows_;
};

}  // namespace yolkmote
