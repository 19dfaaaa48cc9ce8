#pragma once

#include "scene/gacha/GachaDraw.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The eggs of a play of several draws, which hatch one after the other. More eggs than the layout
/// has places for come in rounds.
class GachaMultiResultDialog : public ModalScene {
 public:
  /// The callback comes as soon as the dialog is closed.
  static void show(GachaDraws draws, const Later<void()>& callback) {
    push<GachaMultiResultDialog>(std::move(draws), callback);
  }

  GachaMultiResultDialog(GachaDraws draws, const Later<void()>& callback);

 private:
  class ResultEggUI;

  void layoutBuilt(const BuildResult&) override;
  void shown() override { hatchNext(); }
  void closing() override;

  size_t roundEnd() const { return std::min(roundStart_ + resultEggs_.size(), draws_.size()); }
  void fillRound();
  void hatchNext();
  void showPrize();
  void skip();
  void setFinished(bool finished);

  const GachaDraws draws_;
  std::vector<Ptr<ResultEggUI>> resultEggs_;
  size_t roundStart_ = 0, currentIndex_ = 0;  ///< of the draws
};

}  // namespace yolkmote
