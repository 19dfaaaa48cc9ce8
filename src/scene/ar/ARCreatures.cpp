// The creatures in the camera's picture. The palette counts each of them unless it is parked.
#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "scene/ar/ARScene.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

bool ARScene::isPlaceableYolkmote() const {
  return !camera_.isRecognizing || tracking_->isPlaceableYolkmote();
}

void ARScene::createYolkmote(int32_t yolkmoteId, Later<void()> placed, bool visibleTargetMark) {
  const auto copy = yolkmoteTemplate_->duplicateAll()->self<quorral::Sprite>();
  const auto button = models_->addChild(copy->child<vorel::ManuallySpineButton>("yolkmoteButton"));
  YolkmoteView& view =
      views_.emplace_back(camera_, button, yolkmoteId,
                          [this](YolkmoteView& touched) { setSelectedYolkmote(&touched); });
  palette_->notifyAdded(yolkmoteId);
  updateButtons();
  view.load(*this, touchWordTemplate_, guard(&view, [this, &view, placed, visibleTargetMark] {
    view.enter(camera_.isRecognizing ? tracking_->getTargetPosition() : camera_.middle());
    placed();
    tracking_->setVisibleTargetMarker(visibleTargetMark && camera_.isRecognizing);
    if (!view.isParked()) setSelectedYolkmote(&view);
  }));
}

/// Null selects nobody.
void ARScene::setSelectedYolkmote(YolkmoteView* view) {
  if (view == selected_ || (view && camera_.isRecording)) return;
  selected_ = view;
  if (!view) return editUI_->setVisible(false);
  if (!camera_.isRecognizing) models_->addChild(view->button());
}

void ARScene::removeYolkmote(YolkmoteView& view) {
  if (&view == selected_) setSelectedYolkmote(nullptr);
  if (!view.isParked()) palette_->notifyRemoved(view.getYolkmoteID());
  view.removeTarget();
  views_.remove_if([&](const YolkmoteView& each) { return &each == &view; });
  updateButtons();
}

void ARScene::resetPlacedYolkmote() {
  while (!views_.empty()) removeYolkmote(views_.front());
}

void ARScene::updateYolkmotes(const ARParam& frame) {
  for (YolkmoteView& view : views_) view.update(frame);
  if (selected_) selected_->updateFrame(*editUI_);
  tracking_->update(frame);
  if (awaitsFirstDrop_ && isPlaceableYolkmote()) {
    awaitsFirstDrop_ = false;
    const int32_t id = player().getPlacedYolkmoteId();
    if (GameSetting::getYolkmote(id)) createYolkmote(id, {}, true);
  }
}

const YolkmoteView* ARScene::viewOf(const DisplayObject& button) const {
  const auto view = std::ranges::find_if(
      views_, [&](const YolkmoteView& each) { return each.button().get() == &button; });
  return &*view;
}

void ARScene::sortByDepth() {
  if (!camera_.isRecognizing) return;
  models_->sortChildren([this](const DisplayObject& first, const DisplayObject& second) {
    return viewOf(first)->cameraDistance() > viewOf(second)->cameraDistance();
  });
}

void ARScene::autoResetRecognizer() {
  setSelectedYolkmote(nullptr);
  for (YolkmoteView& view : views_) {
    if (!view.isParked()) palette_->notifyRemoved(view.getYolkmoteID());
    view.park();
  }
  tracking_->reset();
  camera_.ar.resetRecognizer();
  tracking_->setup();
}

void ARScene::bringBackParked() {
  for (YolkmoteView& view : views_) {
    if (!view.isParked()) continue;
    view.unpark();
    palette_->notifyAdded(view.getYolkmoteID());
  }
}

}  // namespace yolkmote
