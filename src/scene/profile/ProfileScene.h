#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The player's own page: his card, the creatures that he wants, and the presents that he got.
class ProfileScene : public Screen {
 public:
  ProfileScene() : Screen("ProfileLayout") {}

  /// Its dialogs close without waiting for their answers: the page waits in their place.
  bool isBusy() const override;

 private:
  struct LogLine {
    enum Kind { TOP, ITEM, MORE } kind;
    Ptr<PresentLogData> log = nullptr;
  };

  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;

  void wireCard();
  /// Until the player can have friends, the button only tells when it opens.
  void onUnlockedTap(std::string_view path, const std::string& lockedText,
                     std::function<void()> action);
  void showLocks();
  void showCard();
  void showPicture();
  void showWanted();
  void chooseWanted(int32_t slot);
  void showLog();

  Rows<LogLine> log_;
};

}  // namespace yolkmote
