#pragma once

#include "scene/kitchen/roulette/Assistants.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// Chooses the boosters for a spin, beside those that friends have given.
class CookingUsefulDialog : public ModalScene {
 public:
  using Ids = std::vector<int32_t>;

  /// There is no cancel: every close answers the choice.
  static void show(const Ids& selected, bool existsHappening, const Assistants& assistants,
                   Later<void(const Ids&)> callback) {
    push<CookingUsefulDialog>(selected, existsHappening, assistants, callback);
  }

  CookingUsefulDialog(Ids selected, bool existsHappening, Assistants assistants,
                      Later<void(const Ids&)> callback);
  void backButtonCallback() override;

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void list(int32_t tab);
  void showRow(Row& row, const UsefulDef& item);
  void toggle(const UsefulDef& item);
  void markTabs();

  Ids selected_;
  const bool existsHappening_;
  const Assistants assistants_;
  const Later<void(const Ids&)> callback_;
  std::optional<TabBar> tabs_;
  Rows<Ptr<UsefulDef>> rows_;
};

}  // namespace yolkmote
