#include "scene/gacha/GachaMultiResultDialog.h"

#include "common/YolkmoteUtil.h"
#include "engine/resources/TextureCollector.h"
#include "platform/quorral/display/FrameClip.h"
#include "scene/gacha/GachaResultDialog.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// The place of one egg, with the halo behind it.
class GachaMultiResultDialog::ResultEggUI : public UIBase {
 public:
  ResultEggUI(GachaMultiResultDialog& dialog, int32_t index)
      : UIBase(dialog.part<quorral::Sprite>("eggs.egg" + std::to_string(index))),
        dialog_(dialog),
        halo_("rotates.rotate" + std::to_string(index)),
        hollow_("hollows.hollow" + std::to_string(index)),
        egg_(std::make_shared<quorral::FrameClip>(std::vector<Ptr<quorral::Texture>>(FRAMES),
                                                  FRAMES_A_SECOND)) {
    part<quorral::Sprite>("egg")->addChild(egg_);
    egg_->setLoop(false);
    egg_->addEventListener(Event::COMPLETE, guard(this, [this] {
                             stop();
                             dialog_.showPrize();
                           }));
  }

  /// Null leaves the place empty.
  void setup(const GachaDraw* draw) {
    draw_ = draw;
    setVisible(draw);
    dialog_.setShown(hollow_, draw);
    dialog_.setShown(halo_, false);
    if (!draw) return;
    setShown("icon", false);
    setShown("duplicate", false);
    setShown("egg", true);
    setItem(draw->item, "icon", "", "");
    if (draw->convertedItem) setItem(*draw->convertedItem, "duplicate", "", "");
    egg_->stop();
    for (int32_t frame = 0; frame < egg_->numFrames(); ++frame) {
      TextureCollector::loadTextureForTask(
          loads(), StringUtil::format("gacha1@egg_%1_%2", draw->rarity, frame),
          guard(this, [this, frame](const Ptr<quorral::Texture>& texture) {
            egg_->setFrameTexture(frame, texture);
          }));
    }
  }

  void hatch() {
    egg_->play();
    dialog_.juggler->add(egg_);
  }
  void stop() {
    egg_->pause();
    dialog_.juggler->remove(egg_);
  }
  void showIcon() {
    if (!draw_) return;
    stop();
    dialog_.setShown(halo_, draw_->isWorth);
    if (draw_->isWorth && !std::exchange(haloTurns_, true)) dialog_.turn(halo_);
    setShown("icon", true);
    setShown("duplicate", draw_->convertedItem.has_value());
    setShown("egg", false);
  }

 private:
  static constexpr int32_t FRAMES = 4, FRAMES_A_SECOND = 10;

  Ptr<TaskQueue> loads() const override { return dialog_.tasks(); }

  GachaMultiResultDialog& dialog_;
  const std::string halo_, hollow_;  ///< parts of the dialog
  const Ptr<quorral::FrameClip> egg_;
  const GachaDraw* draw_ = nullptr;
  bool haloTurns_ = false;
};

GachaMultiResultDialog::GachaMultiResultDialog(GachaDraws draws, const Later<void()>& callback)
    : ModalScene({.layout = "GachaMultiResultDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .type = TYPE_CAPTURED_COVER,
                  .answering = BEFORE_HIDE},
                 callback),
      draws_(std::move(draws)) {}

void GachaMultiResultDialog::layoutBuilt(const BuildResult&) {
  for (int32_t i = 0; i < part<quorral::Sprite>("eggs")->numChildren(); ++i)
    resultEggs_.push_back(std::make_shared<ResultEggUI>(*this, i));
  onTap("skipButton", [this] { skip(); });
  onTap("btn_back", [this] {
    if (roundEnd() == draws_.size()) return close();
    turnPage([this] { fillRound(); });
  });
  fillRound();
}

void GachaMultiResultDialog::fillRound() {
  roundStart_ = currentIndex_;
  for (size_t i = 0; i < resultEggs_.size(); ++i)
    resultEggs_[i]->setup(roundStart_ + i < draws_.size() ? &draws_[roundStart_ + i] : nullptr);
  // The board is as high as the rows that are filled.
  pose("prizes", "last" + std::to_string(std::max<size_t>(roundEnd() - roundStart_, 1) - 1));
  setText("btn_back.text",
          uiText(roundEnd() == draws_.size() ? "%dialog.button.close" : "gachaResult.button.next"));
  setFinished(false);
}

void GachaMultiResultDialog::hatchNext() {
  if (currentIndex_ == roundEnd()) return setFinished(true);
  resultEggs_[currentIndex_ - roundStart_]->hatch();
}

void GachaMultiResultDialog::showPrize() {
  const auto goOn = guard(this, [this, index = currentIndex_] {
    if (index != currentIndex_) return;
    resultEggs_[currentIndex_++ - roundStart_]->showIcon();
    hatchNext();
  });
  GachaResultDialog::show(draws_[currentIndex_], goOn, guard(this, [this] { skip(); }));
}

void GachaMultiResultDialog::skip() {
  for (const auto& egg : resultEggs_) egg->showIcon();
  currentIndex_ = roundEnd();
  setFinished(true);
}

void GachaMultiResultDialog::setFinished(bool finished) {
  setShown("btn_back", finished);
  setShown("skipButton", !finished);
}

void GachaMultiResultDialog::closing() {
  for (const auto& egg : resultEggs_) egg->stop();
}

}  // namespace yolkmote
