#pragma once

#include "data/compati/Mails.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// The box of news and presents. It keeps the badges of home up to date.
class InfoListDialog : public ModalScene {
 public:
  static constexpr int32_t TYPE_INFORMATION = 0, TYPE_PRESENT = 1;

  /// An icon id above 0 opens the first mail that bears it.
  static void show(Later<void()> callback, int32_t noticeIconId = 0);

  InfoListDialog(const Later<void()>& callback, int32_t noticeIconId);

 private:
  using Mail = Ptr<SystemMailData>;

  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void shown() override;
  void closing() override { updateScenes(); }

  void list(const Value& mails);
  /// Tells the player's record and the tabs what still waits.
  void count();
  void showTab(int32_t type);
  std::vector<Mail> newestFirst(int32_t type) const;
  Mail findNavigated() const;

  void open(const Mail& mail);
  void read(const Mail& mail);
  void wasRead(const Mail& mail, bool isReceived);
  void take(const Mail& present);
  void triggeredBulkButtonCallback();
  void triggeredUpdateButtonCallback();

  const int32_t noticeIconId_;
  std::array<std::vector<Mail>, 2> mails_;  ///< by tab, oldest first
  std::optional<TabBar> tabs_;
  Rows<Mail> rows_;
};

}  // namespace yolkmote
