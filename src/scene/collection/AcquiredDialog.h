#pragma once

#include "engine/sound/SoundEffectConstants.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Presents what has become available to the player, a page for each, until no more waits.
template <class Def>
class AcquiredDialog : public ModalScene {
 public:
  void backButtonCallback() override {
    const Ptr<Def> next = takeNext_();
    if (!next) return close();
    acquired = next;
    options.sound.clear();
    turnPage([this] { fill(); });
  }

 protected:
  /// `takeNext` answers null when none waits.
  AcquiredDialog(std::string layout, Ptr<Def> first, Ptr<Def> (*takeNext)(),
                 const Later<void()>& closed)
      : ModalScene({.layout = std::move(layout), .sound = SoundEffectConstants::DIALOG_PRESENT},
                   closed),
        acquired(std::move(first)),
        takeNext_(takeNext) {}
  virtual void fill() = 0;

  Ptr<Def> acquired;  ///< of the page

 private:
  void layoutBuilt(const BuildResult&) override {
    turn("rotate");
    backOnTap("btn_back");
    fill();
  }

  Ptr<Def> (*const takeNext_)();
};

/// Tells of the kitchenware, and then of the recipe notes, that have opened since the last time.
void showAcquired(Later<void()> then = {});

}  // namespace yolkmote
