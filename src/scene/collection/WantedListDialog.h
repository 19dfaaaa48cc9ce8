#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct YolkmoteDef;

/// Picks a creature to wish for.
class WantedListDialog : public ModalScene {
 public:
  using Chosen = Later<void(const Ptr<YolkmoteDef>&)>;

  /// `callback` runs only after a choice; null is the empty one.
  static void show(Chosen callback) { push<WantedListDialog>(std::move(callback)); }

  explicit WantedListDialog(Chosen chosen)
      : ModalScene({.layout = "WantedListDialog"}), chosen_(std::move(chosen)) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void chooseOnTap(Row& row, const Ptr<YolkmoteDef>& creature);

  const Chosen chosen_;
  Rows<Ptr<YolkmoteDef>> rows_;
};

}  // namespace yolkmote
