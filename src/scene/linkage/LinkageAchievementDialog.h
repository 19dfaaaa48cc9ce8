#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct LinkageDef;

/// Tells of the campaigns that the player has unlocked, a page for each, and each of them once.
class LinkageAchievementDialog : public ModalScene {
 public:
  /// Calls back at once when none is new.
  static void show(Later<void()> callback);

  LinkageAchievementDialog(std::vector<Ptr<LinkageDef>> pages, const Later<void()>& callback)
      : ModalScene({.layout = "LinkageAchievementDialog"}, callback), pages_(std::move(pages)) {}
  /// On to the next page.
  void backButtonCallback() override;

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void fillPage();

  const std::vector<Ptr<LinkageDef>> pages_;
};

}  // namespace yolkmote
